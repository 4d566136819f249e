#pragma once

#include "server/Endpoints.h"

/// Answers what the game asks the maker's servers. It remembers nothing of one request for the next.
class StandInServer
{
public:
    /// Asked on the threads that answer.
    using TimeSource = std::function<std::chrono::system_clock::time_point()>;

    /// The folder is one like `assets/server`. Throws when its settings can't be read.
    StandInServer(const std::filesystem::path& folder, TimeSource now);

    /// May be called from many threads at once. Trouble with the content is logged and answered with 500.
    HttpAnswer Answer(const HttpRequest& request) const;

private:
    const ServerContent content;
    const TimeSource now;
};

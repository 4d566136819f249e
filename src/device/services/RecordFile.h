#pragma once

#include <atomic>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <mutex>

#include "device/services/RecordSink.h"
#include "engine/files/Worker.h"

/// Adds every call to a file that a developer reads, one JSON object a line:
///
///     {"time":"2026-03-14T09:00:07.050Z","service":"Flurry","call":"LogEvent","name":"Start","values":{"Games":"0"}}
///
/// It writes on a thread of its own, so a slow disk holds up neither a frame nor a save.
class RecordFile : public RecordSink
{
public:
    /// Throws when the file can't be opened.
    explicit RecordFile(const std::filesystem::path& path);

    bool Take(ServiceCall call) override;

private:
    struct Entry
    {
        std::chrono::system_clock::time_point time;
        ServiceCall call;
    };

    void WriteWhatWaits();

    std::filesystem::path path;
    std::ofstream file;
    std::atomic<bool> isBroken = false;
    std::mutex mutex;
    std::vector<Entry> waiting;
    /// Last, so that it has written everything before the file closes.
    Worker writer;
};

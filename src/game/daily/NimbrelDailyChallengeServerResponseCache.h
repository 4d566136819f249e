#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/daily/NimbrelDailyChallengeServerResponse.h"

/// A handful of the server's records by key, and the file that keeps them from run to run.
///
/// They stand in slots: a new one takes the slot that was vacated last. Eviction goes by that order.
class NimbrelDailyChallengeServerResponseCache
{
public:
    using Response = NimbrelDailyChallengeServerResponse;

    /// Null when there is none. Valid until the cache changes.
    const Response* Find(const std::string& key) const;
    void Set(const std::string& key, Response response);
    void Remove(const std::string& key);
    std::vector<std::string> Keys() const;
    /// The file goes too.
    void Clear();

    /// As much as can be read of it.
    static std::vector<Response> ReadFile();
    /// Leaves the writing to the file worker. Nothing happens when nothing has changed.
    void WriteFile();

private:
    struct Entry
    {
        std::string key;
        Response response;
    };

    std::optional<std::size_t> FindSlot(const std::string& key) const;

    std::vector<std::optional<Entry>> slots;
    std::vector<std::size_t> vacatedSlots;
    bool hasChanged = false;
};

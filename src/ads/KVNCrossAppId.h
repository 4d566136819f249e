#pragma once

#include <memory>
#include <string>

#include "core/flow/KVNEvent.h"
#include "engine/scene/Ref.h"

class KVNTimerBase;

/// The id by which the maker knows a player across its apps. The ad library may come by it late, so whoever asks in
/// vain has it asked again for ten seconds.
class KVNCrossAppId : public Referable
{
public:
    /// The event tells the id, or no text when those seconds have passed in vain.
    explicit KVNCrossAppId(KVNEvent<std::string>& onCached) : onCached(onCached) {}

    /// Empty while the library has none.
    const std::string& Get();
    /// Whether the event has come at least once.
    bool hasReported() const { return _hasReported; }

private:
    void TryCache();
    void Report();

    KVNEvent<std::string>& onCached;
    std::string cachedId;
    bool _hasReported = false;
    std::shared_ptr<KVNTimerBase> timer;
    float secondsWaited = 0;
};

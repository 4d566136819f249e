#pragma once

#include <memory>
#include <vector>

#include "presentation/tweens/KVNTweenerBase.h"

/// Watches tweeners and tells, once in its life, when all of them have finished. It can start and stop them together.
class KVNTweenTracker
{
public:
    using TweenerPtr = std::shared_ptr<KVNTweenerBase>;

    KVNTweenTracker() = default;
    explicit KVNTweenTracker(const std::vector<TweenerPtr>& tweeners);
    KVNTweenTracker(const KVNTweenTracker&) = delete;

    void TrackTweener(const TweenerPtr& tweener);
    bool HasActiveTweeners() const { return !activeTweeners.empty(); }

    void StartAllTweens();
    void StopAllTweens(
        bool callOnAllTweensComplete = false, bool tweenValuesToEnd = true, bool callTweenersOnComplete = false);

    Event<> onAllTweensComplete;

private:
    struct Tracked
    {
        TweenerPtr tweener;
        Subscription completion;
    };

    void Complete();

    std::vector<Tracked> activeTweeners;
    bool hasCompleted = false;
};

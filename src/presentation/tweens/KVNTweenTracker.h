#pragma once

#include <memory>
#include <vector>

#include "presentation/tweens/KVNTweenerBase.h"

/// Watches tweeners, and trackers of others, and tells, once in its life, when all of them have finished. It can start
/// and stop them together.
class KVNTweenTracker
{
public:
    using TweenerPtr = std::shared_ptr<KVNTweenerBase>;

    KVNTweenTracker() = default;
    explicit KVNTweenTracker(const std::vector<TweenerPtr>& tweeners) { TrackTweeners(tweeners); }
    KVNTweenTracker(const KVNTweenTracker&) = delete;

    void TrackTweener(const TweenerPtr& tweener);
    void TrackTweeners(const std::vector<TweenerPtr>& tweeners);
    /// One that has no tweeners of its own is ignored.
    void TrackOtherTracker(const std::shared_ptr<KVNTweenTracker>& other);
    // Those of other trackers don't count here.
    bool HasActiveTweeners() const { return !activeTweeners.empty(); }
    bool AreAllTweensComplete() const;

    void StartAllTweens(bool startNestedTrackers = false);
    /// Those of other trackers too.
    void StopAllTweens(
        bool callOnAllTweensComplete = false, bool tweenValuesToEnd = true, bool callTweenersOnComplete = false);

    Event<> onAllTweensComplete;

private:
    template <class Item>
    struct Tracked
    {
        std::shared_ptr<Item> item;
        Subscription completion;
    };
    template <class Item>
    void Track(std::vector<Tracked<Item>>& list, const std::shared_ptr<Item>& item, Event<>& completed);
    void Complete();

    std::vector<Tracked<KVNTweenerBase>> activeTweeners;
    std::vector<Tracked<KVNTweenTracker>> nestedTweenTrackers;
    bool hasCompleted = false;
};

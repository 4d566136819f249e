/*
 * Watches a set of tweeners and nested trackers and announces their common end once. Each entry
 * pairs an item with its subscription; when the item completes, its entry leaves, and the one that
 * empties both lists sets off Complete. Stopping drops the subscriptions first and then ends the
 * items. After that the tracker stays silent, whether its end was announced or not.
 */
#include "presentation/tweens/KVNTweenTracker.h"

#include <algorithm>
#include <utility>

template <class Item>
void KVNTweenTracker::Track(std::vector<Tracked<Item>>& list, const std::shared_ptr<Item>& item, Event<>& completed)
{
    auto completion = completed.Subscribe(
        [this, &list, finished = item.get()]
        {
            std::erase_if(list, [&](const Tracked<Item>& tracked) { return tracked.item.get() == finished; });
            if (activeTweeners.empty() && nestedTweenTrackers.empty())
                Complete();
        });
    list.push_back({item, std::move(completion)});
}

void KVNTweenTracker::TrackTweener(const TweenerPtr& tweener)
{
    // A completed one wouldn't tell again in this run and would keep the list from emptying.
    if (tweener && !tweener->tweenCompleted())
        Track(activeTweeners, tweener, tweener->onTweenCompleted);
}

void KVNTweenTracker::TrackTweeners(const std::vector<TweenerPtr>& tweeners)
{
    for (const TweenerPtr& tweener : tweeners)
        TrackTweener(tweener);
}

void KVNTweenTracker::TrackOtherTracker(const std::shared_ptr<KVNTweenTracker>& other)
{
    if (other && other->HasActiveTweeners())
        Track(nestedTweenTrackers, other, other->onAllTweensComplete);
}

bool KVNTweenTracker::AreAllTweensComplete() const
{
    // Looks at each one and not at the list's size, because a tweener ended without its callbacks
    // stays in the list. An empty list counts as complete.
    return std::ranges::all_of(activeTweeners, [](const auto& tracked) { return tracked.item->tweenCompleted(); });
}

void KVNTweenTracker::Complete()
{
    if (!std::exchange(hasCompleted, true))
        onAllTweensComplete.Trigger();  // last of all: whoever is told may let go of us
}

void KVNTweenTracker::StartAllTweens(bool startNestedTrackers)
{
    // Indexed, with the size read anew each round, since a list that grows during a start would
    // invalidate iterators.
    for (std::size_t index = 0; index < activeTweeners.size(); ++index)
        activeTweeners[index].item->Start();
    for (std::size_t index = 0; startNestedTrackers && index < nestedTweenTrackers.size(); ++index)
        nestedTweenTrackers[index].item->StartAllTweens(/*startNestedTrackers*/ true);
}

void KVNTweenTracker::StopAllTweens(bool callOnAllTweensComplete, bool tweenValuesToEnd, bool callTweenersOnComplete)
{
    // From here on nobody's end is ours.
    const auto letGo = [](auto& list)
    {
        // Without extra parentheses, decltype gives the member's declared type, a shared_ptr and
        // not a reference, so one lambda serves both lists.
        std::vector<decltype(list.front().item)> items;
        for (auto& tracked : std::exchange(list, {}))
            items.push_back(std::move(tracked.item));
        return items;
    };
    const auto stopped = letGo(activeTweeners);
    const auto stoppedTrackers = letGo(nestedTweenTrackers);
    for (const TweenerPtr& tweener : stopped)
        tweener->Remove(tweenValuesToEnd, callTweenersOnComplete);
    for (const auto& tracker : stoppedTrackers)
        tracker->StopAllTweens(callOnAllTweensComplete, tweenValuesToEnd, callTweenersOnComplete);
    if (callOnAllTweensComplete)
        Complete();
    else
        hasCompleted = true;
}

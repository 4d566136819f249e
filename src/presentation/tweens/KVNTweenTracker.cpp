#include "presentation/tweens/KVNTweenTracker.h"

#include <utility>

KVNTweenTracker::KVNTweenTracker(const std::vector<TweenerPtr>& tweeners)
{
    for (const TweenerPtr& tweener : tweeners)
        TrackTweener(tweener);
}

void KVNTweenTracker::TrackTweener(const TweenerPtr& tweener)
{
    if (!tweener || tweener->tweenCompleted())
        return;
    auto completion = tweener->onTweenCompleted.Subscribe(
        [this, finished = tweener.get()]
        {
            std::erase_if(activeTweeners, [&](const Tracked& tracked) { return tracked.tweener.get() == finished; });
            if (activeTweeners.empty())
                Complete();
        });
    activeTweeners.push_back({tweener, std::move(completion)});
}

void KVNTweenTracker::Complete()
{
    if (!std::exchange(hasCompleted, true))
        onAllTweensComplete.Trigger();  // last of all: whoever is told may let go of us
}

void KVNTweenTracker::StartAllTweens()
{
    for (std::size_t index = 0; index < activeTweeners.size(); ++index)
        activeTweeners[index].tweener->Start();
}

void KVNTweenTracker::StopAllTweens(bool callOnAllTweensComplete, bool tweenValuesToEnd, bool callTweenersOnComplete)
{
    std::vector<TweenerPtr> stopped;
    for (Tracked& tracked : std::exchange(activeTweeners, {}))
        stopped.push_back(std::move(tracked.tweener));
    for (const TweenerPtr& tweener : stopped)
        tweener->Remove(tweenValuesToEnd, callTweenersOnComplete);
    if (callOnAllTweensComplete)
        Complete();
    else
        hasCompleted = true;
}

/*
 * Steers tweeners through three collections: those waiting to start, those being updated and those
 * about to leave. Starting, removing and resetting change only the first and the last, so
 * callbacks may do so while the managed ones are being gone through. Each update adopts, then
 * drops, then advances; a tweener that completes is therefore dropped one update later.
 */
#include "presentation/tweens/KVNTweenManager.h"

#include <utility>

#include "engine/scene/ComponentClass.h"
#include "presentation/tweens/KVNTweenerBase.h"

REGISTER_COMPONENT(KVNTweenManager);

void KVNTweenManager::StartTween(const TweenerPtr& tweener)
{
    if (!tweener)
        return KVNLogger::LogError("Attempting to add a null tweener");

    // A tweener started again after its removal would otherwise be dropped by the next update.
    tweenersToRemove.Remove(tweener);
    if (!tweenersToAdd.Add(tweener) || tweener->delay > 0)
        return;
    // Counts at once, since the flag is otherwise worked out only from the managed tweeners during
    // an update.
    blockFrameRateTweenerActive |= tweener->blockFrameRateLimiter;
    // Shows the first value right away instead of leaving the old look until the next update. A
    // delayed tweener has returned above and leaves its target alone for now.
    tweener->SampleTween(0, /*isFinished*/ false);
}

bool KVNTweenManager::IsTweenerWaitingToStart(const std::shared_ptr<const KVNTweenerBase>& tweener) const
{
    if (!tweener)
        KVNLogger::LogError("Attempting to check if a null tweener has started");
    return tweenersToAdd.Contains(std::const_pointer_cast<KVNTweenerBase>(tweener));
}

void KVNTweenManager::RemoveTweener(const TweenerPtr& tweener, bool tweenValueToEnd, bool callOnComplete)
{
    if (!tweener)
        return KVNLogger::LogError("Attempting to remove a null tweener");
    // It has been ended already; going on would end it a second time.
    if (tweenersToRemove.Contains(tweener))
        return;

    tweener->EndTween(tweenValueToEnd, callOnComplete);
    // A managed tweener stays listed until the next update drops it and tells it so. One that
    // isn't managed never gets that call, so its listeners are let go here.
    if (managedTweeners.Contains(tweener))
        tweenersToRemove.Add(tweener);
    else
        tweener->ForgetListeners();
    tweenersToAdd.Remove(tweener);
}

void KVNTweenManager::ResetTweener(const TweenerPtr& tweener)
{
    if (!tweener)
        return KVNLogger::LogError("Attempting to reset a null tweener");

    // A finished tweener that hasn't been dropped yet stays managed this way. One that has already
    // left is only reset and needs StartTween to run again.
    tweenersToRemove.Remove(tweener);
    tweener->Reset();
}

std::vector<KVNTweenManager::TweenerPtr> KVNTweenManager::GetTweenersForTarget(const Referable& target) const
{
    std::vector<TweenerPtr> found;
    // A managed tweener that was started again is in both collections until the next update, and
    // is then found twice.
    for (const auto* tweeners : {&managedTweeners, &tweenersToAdd})
        for (const TweenerPtr& tweener : *tweeners)
            if (tweener->targetObject() == &target)
                found.push_back(tweener);
    return found;
}

void KVNTweenManager::RemoveTweenersForTarget(const Referable& target, bool tweenValueToEnd, bool callOnComplete)
{
    // Goes over a list of its own, so the removals can change the collections meanwhile.
    for (const TweenerPtr& tweener : GetTweenersForTarget(target))
        RemoveTweener(tweener, tweenValueToEnd, callOnComplete);
}

void KVNTweenManager::DoUpdate(KVNTimeVals timeVals)
{
    AdoptStartedTweeners();
    DropRemovedTweeners();
    UpdateManagedTweeners(timeVals);
}

void KVNTweenManager::AdoptStartedTweeners()
{
    for (const TweenerPtr& tweener : tweenersToAdd)
        managedTweeners.Add(tweener);
    tweenersToAdd.Clear();
}

void KVNTweenManager::DropRemovedTweeners()
{
    if (tweenersToRemove.Count() == 0)
        return;
    // Those who are told may remove others: they go with the next update.
    for (const TweenerPtr& tweener : std::exchange(tweenersToRemove, {}))
    {
        managedTweeners.Remove(tweener);
        tweener->TweenRemovedFromManager();
    }
}

void KVNTweenManager::UpdateManagedTweeners(KVNTimeVals timeVals)
{
    // Built up afresh each time, so the flag falls once no managed tweener asks for it.
    blockFrameRateTweenerActive = false;
    for (const TweenerPtr& tweener : managedTweeners)
    {
        // One broken animation must not freeze the others.
        Guarded("KVNTweenManager : Exception during tween's DoUpdate function", [&] { tweener->DoUpdate(timeVals); });
        blockFrameRateTweenerActive |= tweener->blockFrameRateLimiter;
        if (tweener->tweenCompleted())
            tweenersToRemove.Add(tweener);
    }
}

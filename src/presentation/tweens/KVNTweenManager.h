#pragma once

#include <memory>
#include <vector>

#include "core/app/KVNSingletonBehaviour.h"
#include "core/collections/KVNOrderedSet.h"

class KVNTweenerBase;

/// Moves every running tweener forward once a frame and lets go of the finished ones.
///
/// Tweeners may be started and removed at any time, also by those who are told of another one's end.
class KVNTweenManager : public KVNSingletonManagerBehaviour<KVNTweenManager>
{
public:
    using TweenerPtr = std::shared_ptr<KVNTweenerBase>;

    /// Without a delay its first value shows at once.
    void StartTween(const TweenerPtr& tweener);
    bool IsTweenerWaitingToStart(const std::shared_ptr<const KVNTweenerBase>& tweener) const;
    /// The tweener ends at once and leaves with the next update.
    void RemoveTweener(const TweenerPtr& tweener, bool tweenValueToEnd = true, bool callOnComplete = true);
    void ResetTweener(const TweenerPtr& tweener);

    // What moves an object. Tweeners of interface rectangles count as their object's.
    std::vector<TweenerPtr> GetTweenersForTarget(const Referable& target) const;
    bool HasTweenersForTarget(const Referable& target) const { return !GetTweenersForTarget(target).empty(); }
    void RemoveTweenersForTarget(const Referable& target, bool tweenValueToEnd = true, bool callOnComplete = true);

    /// Whether something moves that must not stutter.
    bool AreBlockFrameRateTweenersActive() const { return blockFrameRateTweenerActive; }

    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals timeVals) override;

private:
    void AdoptStartedTweeners();
    void DropRemovedTweeners();
    void UpdateManagedTweeners(KVNTimeVals timeVals);

    KVNOrderedSet<std::shared_ptr<KVNTweenerBase>> managedTweeners, tweenersToAdd, tweenersToRemove;
    bool blockFrameRateTweenerActive = false;
};

#pragma once

#include "engine/interface/Image.h"
#include "events/objectives/VYKObjectiveHeaderAnimations.h"
#include "events/objectives/VYKObjectiveHeaderDisplays.h"

/// Where one variant of the header shows what an event's deal asks for.
class VYKObjectiveHeaderElements : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// Shows the part that suits the goal. Throws when the goal doesn't say how it wants to be shown.
    void ConfigureObjectiveDisplay(const VYKObjectiveGoal& goal, bool isAchieved);
    void UpdateObjectiveProgressDisplay(const VYKObjectiveGoal& goal);
    void SetObjectiveDisplayAchievedState(bool isAchieved);
    /// Null hides that side.
    void SetObjectiveDecorationImages(const SpritePtr& left, const SpritePtr& right);
    void SetObjectiveContainerVisibility(bool visible);
    void ResetObjectiveContainerState() { animations->ResetToRestState(); }

    // The dimmer may be missing. A tap on it hurries the animation along.
    void PrepareForObjectiveIntroAnimation();
    void PlayObjectiveIntroAnimation(const Ref<KVNBackgroundDimmer>& backgroundDimmer);
    /// Calls back once, also when it is cancelled.
    void PlayObjectiveCompleteAnimation(
        const Ref<KVNBackgroundDimmer>& backgroundDimmer, std::function<void()> onComplete);
    void CleanUpObjectiveAnimationSequence(bool isUndoCancel, bool callOnComplete);
    bool IsTweenSequencePlaying() const { return tweenSequence && tweenSequence->isPlaying(); }
    void HandleScreenSizeChanged();

    void DoCreate() override;

private:
    VYKIObjectiveHeader* FindDisplayFor(const VYKObjectiveGoal& goal) const;
    void FastForwardOnTap(const Ref<KVNBackgroundDimmer>& backgroundDimmer);
    void BeginSequence();

    VYKObjectiveHeaderAnimations::Parts parts;
    Ref<Image> objectiveLeftDecoration, objectiveRightDecoration;
    std::shared_ptr<const VYKObjectiveHeaderAnimations> objectiveHeaderAnimations;

    std::shared_ptr<VYKObjectiveHeaderAnimations> animations;
    std::vector<Ref<VYKIObjectiveHeader>> objectiveHeaders;
    Ref<VYKIObjectiveHeader> activeObjectiveHeader;
    std::shared_ptr<KVNTweenSequenceController> tweenSequence;
};

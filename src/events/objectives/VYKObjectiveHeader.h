#pragma once

#include "core/app/KVNSingletonBehaviour.h"
#include "events/objectives/VYKObjectiveHeaderElements.h"
#include "presentation/layouts/KVNLayout.h"

/// Lets the header tell what an event's deal asks for. It lies on the header's screen, whose variants have an area for
/// it; one without that shows nothing.
class VYKObjectiveHeader : public KVNSingletonBehaviour<VYKObjectiveHeader>
{
public:
    static void DeclareFields(FieldList& fields);

    // In all variants
    void ConfigureObjectiveDisplay(const VYKObjectiveGoal& goal, bool isAchieved);
    void UpdateObjectiveProgressDisplay(const VYKObjectiveGoal& goal);
    void SetObjectiveDisplayAchievedState(bool isAchieved);
    void SetObjectiveDecorationImages(const SpritePtr& left, const SpritePtr& right);
    void ResetObjectiveContainerState();
    void SetObjectiveContainerVisibility(bool visible);
    void CleanUpObjectiveCompleteAnimation();

    // In the one on show
    void PrepareForObjectiveIntroAnimation();
    void PlayObjectiveIntroAnimation();
    /// Calls back once: at once where there is nothing to play.
    void PlayObjectiveCompleteAnimation(std::function<void()> onComplete);
    bool IsObjectiveHeaderAnimationPlaying() const;

    void DoStart() override;

private:
    void ForEachArea(const std::function<void(VYKObjectiveHeaderElements&)>& change) const;
    /// Null when the variant on show has none.
    VYKObjectiveHeaderElements* FindShownArea() const;
    void HandleLayoutChanged(const KVNLayout& layout);

    /// Darkens the board behind the animations. May be missing.
    Ref<KVNBackgroundDimmer> dimmer;
};

/*
 * Hands calls about an event's objective on to the areas found below its object. Changes of state
 * go to hidden areas too, so that a variant switched to later already shows the right thing.
 * Animations go to a single active area, and their completion callback is passed along with them.
 * Nothing about the objective is kept here, so a caller has to send each change itself.
 */
#include "events/objectives/VYKObjectiveHeader.h"

#include "presentation/screens/KVNBackgroundDimmer.h"
#include "presentation/screens/KVNUIManager.h"

REGISTER_COMPONENT(VYKObjectiveHeader);

void VYKObjectiveHeader::DeclareFields(FieldList& fields)
{
    fields.Add("dimmer", &VYKObjectiveHeader::dimmer);
}

void VYKObjectiveHeader::DoStart()
{
    // Without a UI manager nothing is subscribed, and the areas don't hear of layout changes.
    if (const auto ui = KVNUIManager::instance())
        ui->onLayoutChanged.Subscribe(this, &VYKObjectiveHeader::HandleLayoutChanged);
}

void VYKObjectiveHeader::ForEachArea(const std::function<void(VYKObjectiveHeaderElements&)>& change) const
{
    // The areas are looked up anew at each call, so none has to be registered.
    for (auto* area : object().GetComponentsInChildren<VYKObjectiveHeaderElements>(/*includeInactive*/ true))
        change(*area);
}

VYKObjectiveHeaderElements* VYKObjectiveHeader::FindShownArea() const
{
    // Inactive areas are left out here, unlike in `ForEachArea`. Should several be active, the
    // first one found is taken.
    const auto shown = object().GetComponentsInChildren<VYKObjectiveHeaderElements>();
    return shown.empty() ? nullptr : shown.front();
}

void VYKObjectiveHeader::ConfigureObjectiveDisplay(const VYKObjectiveGoal& goal, bool isAchieved)
{
    ForEachArea([&](VYKObjectiveHeaderElements& area) { area.ConfigureObjectiveDisplay(goal, isAchieved); });
}

void VYKObjectiveHeader::UpdateObjectiveProgressDisplay(const VYKObjectiveGoal& goal)
{
    ForEachArea([&](VYKObjectiveHeaderElements& area) { area.UpdateObjectiveProgressDisplay(goal); });
}

void VYKObjectiveHeader::SetObjectiveDisplayAchievedState(bool isAchieved)
{
    ForEachArea([&](VYKObjectiveHeaderElements& area) { area.SetObjectiveDisplayAchievedState(isAchieved); });
}

void VYKObjectiveHeader::SetObjectiveDecorationImages(const SpritePtr& left, const SpritePtr& right)
{
    ForEachArea([&](VYKObjectiveHeaderElements& area) { area.SetObjectiveDecorationImages(left, right); });
}

void VYKObjectiveHeader::ResetObjectiveContainerState()
{
    ForEachArea([](VYKObjectiveHeaderElements& area) { area.ResetObjectiveContainerState(); });
}

void VYKObjectiveHeader::SetObjectiveContainerVisibility(bool visible)
{
    ForEachArea([&](VYKObjectiveHeaderElements& area) { area.SetObjectiveContainerVisibility(visible); });
}

// Goes to hidden areas as well, since the variant may have changed after the animation began. It
// asks for no completion callback, so nobody should wait for one after this.
void VYKObjectiveHeader::CleanUpObjectiveCompleteAnimation()
{
    ForEachArea([](VYKObjectiveHeaderElements& area)
        { area.CleanUpObjectiveAnimationSequence(/*isUndoCancel*/ false, /*callOnComplete*/ false); });
}

void VYKObjectiveHeader::PrepareForObjectiveIntroAnimation()
{
    if (auto* area = FindShownArea())
        area->PrepareForObjectiveIntroAnimation();
}

void VYKObjectiveHeader::PlayObjectiveIntroAnimation()
{
    if (auto* area = FindShownArea())
        area->PlayObjectiveIntroAnimation(dimmer);
}

void VYKObjectiveHeader::PlayObjectiveCompleteAnimation(std::function<void()> onComplete)
{
    // The area takes over the callback. With no area on show it runs before this method returns,
    // so that a caller waiting for the end still goes on; an empty one is skipped, as calling it
    // would throw.
    if (auto* area = FindShownArea())
        area->PlayObjectiveCompleteAnimation(dimmer, std::move(onComplete));
    else if (onComplete)
        onComplete();
}

bool VYKObjectiveHeader::IsObjectiveHeaderAnimationPlaying() const
{
    // With no area on show the answer is no.
    const auto* area = FindShownArea();
    return area && area->IsTweenSequencePlaying();
}

void VYKObjectiveHeader::HandleLayoutChanged(const KVNLayout&)
{
    ForEachArea([](VYKObjectiveHeaderElements& area) { area.HandleScreenSizeChanged(); });
}

/*
 * Passes width, position and animation calls on to the toast element of the layout on show.
 * Shown() gives null when that element is missing or of another type, and the call then has no
 * effect. The sound plays as the toast starts to come in, the badge animation starts once it is
 * in, and a layout change or dismissal cleans that animation up.
 */
#include "events/goals/screens/VYKNewGoalToastController.h"

#include "events/goals/VYKGoalsManager.h"

REGISTER_COMPONENT(VYKNewGoalToastController);

VYKNewGoalToastElement* VYKNewGoalToastController::Shown() const
{
    return dynamic_cast<VYKNewGoalToastElement*>(currentlyDisplayedElement().get());
}

void VYKNewGoalToastController::SetDesiredWidth(float width)
{
    if (VYKNewGoalToastElement* shown = Shown())
        shown->SetDesiredWidth(width);
}

void VYKNewGoalToastController::SetYPos(float y)
{
    if (VYKNewGoalToastElement* shown = Shown())
        shown->SetYPos(y);
}

void VYKNewGoalToastController::SetXPos(float x)
{
    if (VYKNewGoalToastElement* shown = Shown())
        shown->SetXPos(x);
}

void VYKNewGoalToastController::DoFirstUpdate()
{
    // The base update goes first, so the toast is placed on top of what that leaves.
    VYKToastController::DoFirstUpdate();
    if (VYKNewGoalToastElement* shown = Shown())
        shown->PlaceAboveToolbar();
}

void VYKNewGoalToastController::AnimateIn()
{
    Goals().audioHooks.newGoalsNotify.Play();
    VYKToastController::AnimateIn();
}

void VYKNewGoalToastController::OnAnimatedIn()
{
    if (VYKNewGoalToastElement* shown = Shown())
        shown->StartBadgeAnimation();
}

void VYKNewGoalToastController::HandleLayoutChanged(const KVNLayout& currentLayout)
{
    VYKToastController::HandleLayoutChanged(currentLayout);
    // Goes through every instanced layout, as the animation may have been started on one that is
    // no longer on show.
    for (const auto& layout : GetInstancedLayouts())
        if (auto* element = dynamic_cast<VYKNewGoalToastElement*>(layout.get()))
            element->CleanUpAnimation();
}

void VYKNewGoalToastController::OnToastViewDismissed()
{
    VYKToastController::OnToastViewDismissed();
    if (VYKNewGoalToastElement* shown = Shown())
        shown->CleanUpAnimation();
}

/*
 * Runs the sample animation of whichever tutorial layout is on show. It starts once the view is
 * shown, stops when the view is dismissed, and is stopped and started again around a change of
 * layout. The visible flag gates the start but not the stop, so a layout change while the view is
 * hidden leaves the sample at rest.
 */
#include "events/goals/screens/VYKGoalsTutorialController.h"

#include "events/goals/VYKGoalsManager.h"

REGISTER_COMPONENT(VYKGoalsTutorialController);

VYKGoalsTutorialElements* VYKGoalsTutorialController::currentGoalsTutorialElement() const
{
    return dynamic_cast<VYKGoalsTutorialElements*>(currentlyDisplayedElement().get());
}

void VYKGoalsTutorialController::ViewWasShown()
{
    VYKPaginatedPopupController::ViewWasShown();
    isVisible = true;
    if (const auto goals = VYKGoalsManager::instance())
        goals->OnGoalsTutorialWasShown();
    StartTutorialAnimation();
}

void VYKGoalsTutorialController::ViewWasDismissed()
{
    isVisible = false;
    StopTutorialAnimation();
    VYKPaginatedPopupController::ViewWasDismissed();
}

void VYKGoalsTutorialController::HandleLayoutChanged(const KVNLayout& currentLayout)
{
    // Has to come before the base call: afterwards another element may be on show, and the old one
    // would keep its timers running.
    StopTutorialAnimation();
    VYKPaginatedPopupController::HandleLayoutChanged(currentLayout);
    StartTutorialAnimation();
}

void VYKGoalsTutorialController::StartTutorialAnimation()
{
    if (VYKGoalsTutorialElements* elements = currentGoalsTutorialElement(); elements && isVisible)
        elements->StartAnimation();
}

void VYKGoalsTutorialController::StopTutorialAnimation()
{
    if (VYKGoalsTutorialElements* elements = currentGoalsTutorialElement())
        elements->StopAnimation();
}

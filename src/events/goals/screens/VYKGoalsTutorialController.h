#pragma once

#include "events/goals/screens/VYKGoalsTutorialElements.h"
#include "standard/help/VYKPaginatedPopupController.h"

/// Explains the daily goals. Once it has been shown, the goals screen doesn't ask for it any more.
class VYKGoalsTutorialController : public VYKPaginatedPopupController
{
public:
    /// Null when the layout on show has no sample.
    VYKGoalsTutorialElements* currentGoalsTutorialElement() const;

    void ViewWasShown() override;
    void ViewWasDismissed() override;
    void HandleLayoutChanged(const KVNLayout& currentLayout) override;

private:
    void StartTutorialAnimation();
    void StopTutorialAnimation();

    bool isVisible = false;
};

#pragma once

#include "events/goals/screens/VYKGoalToastElements.h"
#include "standard/toasts/VYKToastController.h"

/// Shows that there are new goals, and where.
class VYKNewGoalToastController : public VYKToastController
{
public:
    // For the layout on show
    void SetDesiredWidth(float width);
    void SetYPos(float y);
    void SetXPos(float x);

    void DoFirstUpdate() override;
    void AnimateIn() override;
    void HandleLayoutChanged(const KVNLayout& currentLayout) override;
    void OnToastViewDismissed() override;

protected:
    void OnAnimatedIn() override;

private:
    VYKNewGoalToastElement* Shown() const;
};

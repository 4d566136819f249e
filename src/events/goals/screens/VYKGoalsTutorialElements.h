#pragma once

#include <vector>

#include "events/goals/screens/GoalMark.h"
#include "standard/help/VYKPaginatedPopupElements.h"

class KVNTimerBase;
class VYKGoalView;

/// The tutorial in one layout: besides its pages it has a sample of a goal and of the bar, on which a goal is reached
/// again and again.
class VYKGoalsTutorialElements : public VYKPaginatedPopupElements
{
public:
    static void DeclareFields(FieldList& fields);

    void Init(const Action& onClose, Action onNext, Action onPrevious) override;

    void StartAnimation();
    /// The sample is open again.
    void StopAnimation();

private:
    void AnimateReset();
    void RestartAnimation();
    void FinishTweeners();
    bool CanAnimate() const { return animatedGoalIndex >= 0 && animatedGoalIndex < std::ssize(cells); }
    GoalMark& AnimatedCell() { return cells[animatedGoalIndex]; }

    Ref<VYKGoalView> goalView;
    std::vector<GoalMark> cells;
    /// Which of the cells.
    int animatedGoalIndex = 0;
    std::shared_ptr<KVNTimerBase> resetDelayTimer, restartDelayTimer;
};

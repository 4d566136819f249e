/*
 * Plays an endless loop on a sample goal and one cell. StartAnimation() marks both as reached, a
 * timer then leads to AnimateReset(), which opens them again, and RestartAnimation() sets the
 * timer that leads back to the start. StopAnimation() breaks the loop by dropping callbacks and
 * timers.
 */
#include "events/goals/screens/VYKGoalsTutorialElements.h"

#include "events/goals/screens/VYKGoalView.h"
#include "presentation/timers/KVNTimers.h"

REGISTER_COMPONENT(VYKGoalsTutorialElements);

namespace
{
constexpr float RESTART_DELAY_TIME = 1, RESET_DELAY_TIME = 1.5f;
constexpr float CHECKMARK_FADE_DURATION = 0.33f, CHECKMARK_SCALEUP_DELAY = 0.33f;

void Stop(std::shared_ptr<KVNTimerBase>& timer)
{
    // The member is emptied before Stop() runs, so a second call finds null and does nothing.
    if (const auto running = std::exchange(timer, nullptr))
        running->Stop();
}
}  // namespace

void VYKGoalsTutorialElements::DeclareFields(FieldList& fields)
{
    VYKPaginatedPopupElements::DeclareFields(fields);
    fields.Need("goalView", &VYKGoalsTutorialElements::goalView);
    fields.Add("cells", &VYKGoalsTutorialElements::cells);
    fields.Add("animatedGoalIndex", &VYKGoalsTutorialElements::animatedGoalIndex);
}

void VYKGoalsTutorialElements::Init(const Action& onClose, Action onNext, Action onPrevious)
{
    VYKPaginatedPopupElements::Init(onClose, std::move(onNext), std::move(onPrevious));
    goalView->SetIsMuted(true);
}

void VYKGoalsTutorialElements::StartAnimation()
{
    if (!CanAnimate())
        return;
    // Drops a fade or timer left from an earlier round, which would otherwise carry on beside this
    // one.
    FinishTweeners();
    goalView->SetViewChecked(false);
    AnimatedCell().FadeTo(/*achieved*/ true, CHECKMARK_FADE_DURATION, {});
    AnimatedCell().PopCheckmark(CHECKMARK_SCALEUP_DELAY);
    // The reset timer is made only when the goal view calls back, so the 1.5 seconds don't count
    // from here.
    goalView->AnimateGoalCompletion(WhileAlive(this,
        [this]
        {
            resetDelayTimer = std::make_shared<KVNCountdownTimer>(
                RESET_DELAY_TIME, WhileAlive(this, &VYKGoalsTutorialElements::AnimateReset));
            resetDelayTimer->Start();
        }));
}

void VYKGoalsTutorialElements::AnimateReset()
{
    // An inactive object ends the loop: no further timer is set until StartAnimation() is called
    // again.
    if (!object().isActive())
        return;
    FinishTweeners();
    // Only the cell's fade carries the loop on; the goal view gets an empty callback, so the
    // restart isn't set twice.
    AnimatedCell().FadeTo(
        /*achieved*/ false, CHECKMARK_FADE_DURATION, WhileAlive(this, &VYKGoalsTutorialElements::RestartAnimation));
    goalView->AnimateModelToNew(nullptr, {});
}

void VYKGoalsTutorialElements::RestartAnimation()
{
    restartDelayTimer = std::make_shared<KVNCountdownTimer>(
        RESTART_DELAY_TIME, WhileAlive(this, &VYKGoalsTutorialElements::StartAnimation));
    restartDelayTimer->Start();
}

void VYKGoalsTutorialElements::StopAnimation()
{
    if (!CanAnimate())
        return;
    // With its callback, the cancelled completion would set a new reset timer.
    goalView->CancelAnimateGoalCompletion(/*performCallback*/ false);
    FinishTweeners();
    AnimatedCell().SetChecked(false);
    goalView->SetViewChecked(false);
}

void VYKGoalsTutorialElements::FinishTweeners()
{
    // Needs a valid index. Start and stop check CanAnimate() first, and AnimateReset() is reached
    // only through a start that did.
    AnimatedCell().FinishAnimation(/*performCallback*/ false);
    Stop(resetDelayTimer);
    Stop(restartDelayTimer);
}

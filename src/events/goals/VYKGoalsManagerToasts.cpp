// VYKGoalsManager's chapter on toasts and the badge of the goals button.

#include <algorithm>

#include "content/LocKey.h"
#include "core/app/KVNAppManager.h"
#include "events/goals/VYKGoalToastConfigs.h"
#include "events/goals/VYKGoalsManager.h"
#include "presentation/timers/KVNTimers.h"
#include "standard/toasts/VYKToastSystem.h"
#include "standard/ui/VYKStandardUIManager.h"

namespace
{
constexpr float TOAST_SHOW_DURATION = 4;
/// On the very first start there is more to look at.
constexpr float FIRST_NEW_GOALS_TOAST_DELAY = 1.5f, NEW_GOALS_TOAST_DELAY = 0.1f;
}  // namespace

void VYKGoalsManager::SetGoalAnimationsEnabled(bool enabled)
{
    // Set first, because the badge is worked out from it. The listeners are told last, when badge
    // and toasts already fit the new setting.
    _goalAnimationsEnabled = enabled;
    UpdateGoalsButtonBadgeIfNeeded();
    if (!enabled)
        DismissGoalToasts();
    animationsToggled.Trigger(enabled);
}

// A queued toast holds the badge back. With animations on, no old goals, a tutorial not yet shown
// and nothing queued, the badge is on; the same state with a queued toast leaves it off.
void VYKGoalsManager::UpdateGoalsButtonBadgeIfNeeded()
{
    SetGoalsButtonBadged(
        _goalAnimationsEnabled && (hasOldGoals() || !_hasEverShownGoalsTutorial) && !isNewGoalsToastQueued);
}

// Only stops later announcements. A countdown that is running or a toast that is waiting goes on
// until DismissNewGoalsToast.
void VYKGoalsManager::PreventNewGoalsToast()
{
    onNewGoalsReady.Unsubscribe(this, &VYKGoalsManager::AttemptToShowNewGoalsToast);
}

void VYKGoalsManager::EnableNewGoalsToast()
{
    onNewGoalsReady.Subscribe(this, &VYKGoalsManager::AttemptToShowNewGoalsToast);
}

void VYKGoalsManager::AttemptToShowNewGoalsToast()
{
    if (!_goalAnimationsEnabled)
        return;
    const auto app = KVNAppManager::instance();
    const bool isFirstRun = app && app->sessionInfo().isFreshInstall;
    // Set before the countdown, not when the toast is enqueued, so that the badge is held back
    // during the delay too.
    isNewGoalsToastQueued = true;
    // Kept in a member so that DismissNewGoalsToast can stop it.
    newGoalsToastDelay =
        std::make_shared<KVNCountdownTimer>(isFirstRun ? FIRST_NEW_GOALS_TOAST_DELAY : NEW_GOALS_TOAST_DELAY,
            WhileAlive(this, &VYKGoalsManager::EnqueueNewGoalsToast));
    newGoalsToastDelay->Start();
}

void VYKGoalsManager::EnqueueNewGoalsToast()
{
    const auto ui = VYKStandardUIManager::vykInstance();
    auto toast = std::make_unique<VYKNewGoalsToastConfig>(
        LocKey::VYK_NEW_GOALS_TOAST, uiCheckmarkCallback ? uiCheckmarkCallback() : nullptr, TOAST_SHOW_DURATION);
    toast->tappedCallback = WhileAlive(this, [this] { onToastTapped.Trigger(); });
    toast->dismissedCallback = WhileAlive(this, &VYKGoalsManager::OnNewGoalsToastDismissed);
    toast->showingCallback = WhileAlive(this, [this] { isNewGoalsToastQueued = false; });
    toast->canBeDismissedEarly = false;
    // Without a UI, or when the toast system turns the toast down, the flag goes off, since no
    // showing callback would come to clear it.
    isNewGoalsToastQueued = ui && ui->GetToastSystem().EnqueueToast(std::move(toast));
}

void VYKGoalsManager::ShowGoalProgressToast(VYKGoal& goal)
{
    const auto ui = VYKStandardUIManager::vykInstance();
    if (goal.onlyEvaluateOnGameOver || !_goalAnimationsEnabled || !ui)
        return;
    // Compared by address, so a goal that has been replaced in the current list gets no toast,
    // even if a similar one took its place.
    const auto found = std::find_if(
        currentGoals.begin(), currentGoals.end(), [&](const GoalPtr& current) { return current.get() == &goal; });
    if (found == currentGoals.end())
        return;

    // The text is looked up from 0, but the player sees numbers from 1: the first goal has slot 0
    // and shows as 1.
    const int slot = static_cast<int>(found - currentGoals.begin());
    auto toast = std::make_unique<VYKGoalsProgressToastConfig>(
        GetGoalProgressToastTextForIndex(slot), slot + 1, *found, TOAST_SHOW_DURATION);
    toast->tappedCallback = WhileAlive(this, [this] { onToastTapped.Trigger(); });
    // Holds a copy of the sound and not the manager, so it needs no WhileAlive.
    toast->showingCallback = [sound = audioHooks.progressToast] { sound.Play(); };
    toast->canBeDismissedEarly = false;
    ui->GetToastSystem().EnqueueToast(std::move(toast));
}

// The toast may still be counting down or already be with the toast system, so both are dealt
// with. The countdown stops first, or it could enqueue a toast after the dismissal. A toast
// stopped that early has no callback to clear the flag, hence the last line.
void VYKGoalsManager::DismissNewGoalsToast()
{
    if (newGoalsToastDelay)
        newGoalsToastDelay->Stop();
    if (const auto ui = VYKStandardUIManager::vykInstance())
        ui->GetToastSystem().DismissToastsOfType<VYKNewGoalsToastConfig>();
    isNewGoalsToastQueued = false;
}

void VYKGoalsManager::DismissGoalToasts()
{
    DismissNewGoalsToast();
    if (const auto ui = VYKStandardUIManager::vykInstance())
        ui->GetToastSystem().DismissToastsOfType<VYKGoalsProgressToastConfig>();
}

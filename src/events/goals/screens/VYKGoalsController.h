#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "core/flow/KVNEvent.h"
#include "core/flow/KVNSequenceQueue.h"
#include "events/goals/screens/VYKGoalsElements.h"
#include "presentation/layouts/KVNMultiLayoutPopup.h"
#include "progression/levels/VYKProgressionDelta.h"

enum class LocKey : std::int32_t;

/// The popup with the day's goals: how far the player is, what each brings, and how long they stay. From here one plays
/// for a goal or skips it.
///
/// When it opens it first shows what has happened since the last time, step by step: the awards, and yesterday's goals
/// turning into today's. Meanwhile the buttons rest. Each showing has a screen of its own, which then destroys itself.
class VYKGoalsController : public KVNMultiLayoutPopup<VYKGoalsElements>
{
public:
    using Callback = std::function<void()>;

    static constexpr float FAILSAFE_BUTTON_INTERACTABLE_TIMEOUT_AWARD = 15;
    static constexpr float FAILSAFE_BUTTON_INTERACTABLE_TIMEOUT_DEFAULT = 6;

    static void DeclareFields(FieldList& fields);

    /// The screen leaves because the player wants to play for a goal.
    KVNEvent<> onCloseToDealGoalGame;
    /// Whoever opens the screen shows the tutorial, and calls back once it has gone.
    KVNEvent<Callback> onTutorialRequested;
    /// Done has closed the screen.
    void SetDoneButtonCallback(Callback callback) { delOnDoneButtonPressed = std::move(callback); }
    /// It has gone, however it was closed.
    KVNEvent<> onDismissed;

    /// Before the time that is left.
    void SetTimeLeftLabelString(Phrase label);
    void SetButtonsInteractable(bool interactable);
    void SetPlayButtonsVisible(bool visible);
    void SetSkipButtonsVisible(bool visible);

    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KVNLayout& currentLayout) override;
    void DoUpdate(KVNTimeVals timeVals) override;
    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;
    bool onlyDimTablet() const override { return _onlyDimTablet; }
    bool clickingDimmerDismissesView() const override { return false; }
    void ViewDismissedByClickingDimmer() override {}

protected:
    /// Every row shows one of today's goals now.
    virtual void OnFlipToNextGoalsCompleted() {}
    virtual void HandleSkipButtonClicked(int slot);
    virtual void ShowSkipInfoPrompt(int slot);
    virtual void ShowSkipInProgressGoalPrompt(int slot);
    virtual void AddGoalAwardAnimationToSequences(bool isAwardingOldGoals);

private:
    using GoalPtr = std::shared_ptr<VYKGoal>;

    // What the buttons do
    void HandleDoneButtonClicked();
    void HandleInfoButtonClicked();
    void HandlePlayButtonClicked(int slot);
    void DealGoalGame(const GoalPtr& goal);
    void ShowSkipPrompt(LocKey title, const std::string& image, LocKey text, LocKey confirmation, int slot);
    void SkipGoal(int slot);

    // Steps. A cleanup runs however its step ends, and hears whether it was cut short.
    void Enqueue(std::function<void(Callback onComplete)> action, std::function<void(bool wasSkipped)> cleanup = {},
        bool canBeSkipped = true);
    void BeginSequences();
    void OnNewGoalsReady();
    void RequestTutorial(const Callback& onClosed);
    void ScrollToNextRelevantGoal(const Callback& onComplete);
    void FlipToNextGoals(const Callback& onComplete);
    void FlipRow(int slot, const Callback& onFlipped);

    // Steps of the awards
    void EnqueueStartOfAwards(std::vector<int> otherSlots);
    void EnqueueScroll(int slot);
    void EnqueueCheck(int slot);
    void EnqueueExperience(
        int slot, const GoalPtr& goal, bool isAwardingOldGoals, const std::optional<VYKProgressionDelta>& grant);
    void EnqueueBonus(const std::optional<VYKProgressionDelta>& grant);
    void EnqueueNotificationPrompt();
    void EnqueueEndOfAwards();

    void FitPopupOnScreen();
    void UpdateTimeLeft(KVNTimeVals timeVals);
    void UpdateFailsafe(KVNTimeVals timeVals);

    Callback delOnDoneButtonPressed;
    Phrase timeLeftLabel;
    std::string timeLeftText;
    Subscription languageChange;
    std::optional<int> prevTimeLeftSeconds;
    float secondsSinceLastTimeSync, approxSecondsToRefreshTime;

    /// The game shows what goals bring.
    bool shouldAwardGoalsIfNeeded = false;
    bool _onlyDimTablet = false;
    bool awardSequenceRunning = false;
    /// Kept here and not by its step, which it would keep in turn.
    std::shared_ptr<KVNTimerBase> bonusDelay;
    /// Empty when the buttons work again.
    std::optional<float> timeSinceShown;
    float timeToFailsafeRefresh = FAILSAFE_BUTTON_INTERACTABLE_TIMEOUT_DEFAULT;
    KVNSequenceQueue sequencesQueue;
};

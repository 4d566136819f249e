#pragma once

#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/app/KVNSingletonBehaviour.h"
#include "core/flow/KVNEvent.h"
#include "core/save/KVNICloudSaveable.h"
#include "core/time/KVNDateTime.h"
#include "events/goals/VYKGoalAudioHooks.h"
#include "events/goals/VYKGoalLibrary.h"
#include "progression/levels/VYKProgressionDelta.h"

class KVNCountdownTimer;
class UIRect;
class VYKDailyGoalsNotificationPrompt;

/// Gives the player three goals a day: an easy, a medium and a hard one. New ones come at midnight, and at once for one
/// that is skipped. Those that are reached bring experience points, and all three of a day a bonus.
///
/// A game that wants goals derives its own manager, tells it what happens by `EvaluateGoals`, and awards what has been
/// reached by `ProcessCompletedGoals`. Without such a manager all that has to do with goals stays away.
class VYKGoalsManager : public KVNSingletonManagerBehaviour<VYKGoalsManager>, public KVNICloudSaveable
{
public:
    using GoalPtr = std::shared_ptr<VYKGoal>;

    static constexpr int numGoalSlots = 3;
    static constexpr int MAX_NUM_RECORDED_GOALS_SKIPPED = 3;
    static constexpr int DAILY_GOAL_REFRESH_HOUR = 0;
    static constexpr const char* NOTIFICATION_FLAG = "isNewGoalsReminder";
    static constexpr const char* NOTIFICATION_CHANNEL_ID = "GoalsNotificationChannelID";
    static constexpr const char* NOTIFICATION_PROMPT_KEY_PREFIX = "VYKDailyGoalsNotificationPrompt";

    static void DeclareFields(FieldList& fields);
    VYKGoalsManager();
    ~VYKGoalsManager() override;

    /// There is a manager, and the game wants goals now.
    static bool IsGoalsEnabled();

    // The goals of today, and those of yesterday until the player has seen them go. Slots count from 0; null for an
    // empty slot.
    GoalPtr GetActiveGoalAtIndex(int index) const;
    GoalPtr GetOldGoalAtIndex(int index) const;
    bool hasOldGoals() const;
    void ClearOldGoals();
    /// New goals, when their time has come.
    void RefreshGoalsIfNeeded(bool forceRefreshGoals);
    KVNDateTime nextGoalRefreshTime() const { return _nextGoalRefreshTime; }
    void SkipGoalAtIndex(int index);

    // Reaching them
    /// To be called when a game was dealt, won or lost, and without a trigger whenever else something has changed.
    virtual void EvaluateGoals(const VYKGoalTrigger* trigger);
    /// Gives the player what the goals that are reached are worth. The goals screen then shows it.
    void ProcessCompletedGoals();
    /// What was awarded and not shown yet, oldest first.
    std::vector<VYKProgressionDelta> goalsProgressionDeltas;
    /// They have been shown, or never will be.
    void ForgetOldestDeltas(int count);
    // Awarded, but not seen yet.
    bool IsAnyCurrentGoalAwarded() const;
    bool IsAnyOldGoalAwarded() const;
    bool IsAnyGoalAwarded() const { return IsAnyCurrentGoalAwarded() || IsAnyOldGoalAwarded(); }
    void MarkAllAwardedGoalsAsShown();

    // Games that a goal needs
    bool IsCurrentGameValidForGoal(const VYKGoal* goal);
    bool IsSpecificDealRequiredForGoal(const VYKGoal* goal) const;
    void DealGameForGoal(const VYKGoal* goal);
    virtual bool IsGameInProgress() = 0;

    // Toasts and the badge of the game's goals button
    void SetGoalAnimationsEnabled(bool enabled);
    virtual void UpdateGoalsButtonBadgeIfNeeded();
    virtual void SetGoalsButtonBadged(bool isBadged) = 0;
    /// While the goals screen is open nobody has to be told of new goals.
    void PreventNewGoalsToast();
    void EnableNewGoalsToast();
    // Also those that are still to come.
    void DismissNewGoalsToast();
    void DismissGoalToasts();
    void SetGoalsProgressToastText(Phrase text) { goalsProgressToastText = std::move(text); }
    /// The checkmark on the game's goals button, to which the toast flies.
    std::function<Ref<UIRect>()> uiCheckmarkCallback;

    VYKGoalAudioHooks audioHooks;

    // Reminders for players who stay away
    void SetGoalNotificationsEnabled(bool enabled);
    /// Answers whether notifications are allowed now. Unless it shall ask for the permission, they count as allowed.
    void EnableDailyGoalNotifications(std::function<void(bool)> onRequestProcessed, bool onlyEnableIfPermissionGranted);
    void RefreshNotifications();
    void ScheduleLocalNotificationsIfNeeded();
    VYKDailyGoalsNotificationPrompt& notificationPrompt() const { return *_notificationPrompt; }

    void OnGoalsTutorialWasShown() { _hasEverShownGoalsTutorial = true; }

    int bonusExperience() const { return _bonusExperience; }
    const VYKGoalLibrary& goalLibrary() const { return *_goalLibrary; }
    bool goalAnimationsEnabled() const { return _goalAnimationsEnabled; }
    bool goalNotificationsEnabled() const { return _goalNotificationsEnabled; }
    bool hasEverSkippedGoal() const { return _hasEverSkippedGoal; }
    bool hasEverShownGoalsTutorial() const { return _hasEverShownGoalsTutorial; }
    /// Since the last new goals.
    int numTotalGoalsSkipped() const { return numEasyGoalsSkipped + numMediumGoalsSkipped + numHardGoalsSkipped; }
    // Ever
    int numEasyGoalsWon() const { return _numEasyGoalsWon; }
    int numMediumGoalsWon() const { return _numMediumGoalsWon; }
    int numHardGoalsWon() const { return _numHardGoalsWon; }
    int numTotalGoalsWon() const { return _numEasyGoalsWon + _numMediumGoalsWon + _numHardGoalsWon; }
    int numTimesBonusEarned() const { return _numTimesBonusEarned; }
    int totalXPEarnedFromGoals() const { return _totalXPEarnedFromGoals; }

    KVNEvent<bool> animationsToggled;
    KVNEvent<> onNewGoalsReady, onOldGoalsCleared;
    KVNEvent<VYKGoal&> onGoalWasAchieved, onGoalAssigned, onGoalReplaced;
    KVNEvent<GoalDifficulty> onGoalEased;
    KVNEvent<> onBonusCompleted;
    /// How many of yesterday's goals had been awarded.
    KVNEvent<int> onGoalsReset;
    /// Raised by the goals screen when it deals a goal's game.
    KVNEvent<VYKGoal&> onGameStartedFromGoal;
    KVNEvent<> onToastTapped;

    void DoCreate() override;
    void DoFirstUpdate() override;
    void DoUpdate(KVNTimeVals timeVals) override;
    void OnAppResume() override;
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;
    void MergeNewDataFromCloud(KVNIStorageReader& newDataFromCloud, KVNIStorageReader& prevDataFromCloud) override;

protected:
    // What the game says
    virtual bool AreGoalsAvailable() const { return true; }
    /// Of the reminders: at least five codes that nobody else uses.
    virtual std::vector<int> GetNotificationRequestCodes() const = 0;
    // Null stands for any deal.
    virtual bool IsCurrentGameValidForDealDescription(const VYKDealDescription* description) = 0;
    virtual void DealGameForDealDescription(const VYKDealDescription* description) = 0;
    virtual int GetNumberOfGamesWon() const = 0;

    virtual std::unique_ptr<VYKDailyGoalsNotificationPrompt> CreateDailyGoalsNotificationPromptObject();
    virtual void OnNewGoalsToastDismissed() {}
    virtual Phrase GetGoalProgressToastTextForIndex(int /*slot*/) const { return goalsProgressToastText; }

private:
    using GoalSlots = std::array<GoalPtr, numGoalSlots>;

    // Choosing goals
    static KVNDateTime GetNextRefreshDate();
    void PutGoalsAside();
    void ResetSkipTracking();
    /// Null when the library has none that suits.
    GoalPtr RollGoalForIndex(int index);
    GoalDifficulty EaseDifficultyIfAppropriate(GoalDifficulty difficulty);
    std::vector<int> GetExcludedGoalsList() const;
    void Assign(int index, GoalPtr goal);
    int* SkipCounter(int index);
    void OnGoalStateChanged(VYKGoal& goal);

    // Awarding them
    void Award(VYKGoal& goal);
    void GrantBonus();
    void GrantExperience(int experience);

    // Saving them
    void SaveGoals(KVNIStorageWriter& writer, const GoalSlots& goals, const std::string& prefix);
    GoalPtr LoadGoal(KVNIStorageReader& reader, const std::string& prefix);

    // Toasts
    void AttemptToShowNewGoalsToast();
    void EnqueueNewGoalsToast();
    void ShowGoalProgressToast(VYKGoal& goal);

    // Reminders
    void RegisterNotificationChannel();
    void VerifyNotificationEligibility();
    void TurnNotificationsOn();
    void ShowNotificationSettingsPrompt();

    int _bonusExperience = 300;
    std::shared_ptr<const VYKGoalLibrary> _goalLibrary;
    int notificationHour = 20;
    Phrase goalsProgressToastText;

    GoalSlots currentGoals, oldGoals;
    std::optional<VYKStarterGoalsController> starterGoals;
    /// The ids of the last goals that were skipped today; 0 where there is none.
    std::array<int, MAX_NUM_RECORDED_GOALS_SKIPPED> skippedGoals{};
    int numEasyGoalsSkipped = 0, numMediumGoalsSkipped = 0, numHardGoalsSkipped = 0;

    KVNDateTime _nextGoalRefreshTime;
    float secondsSinceLastTimeSync, approxSecondsToRefreshTime;

    bool _goalAnimationsEnabled = true, _goalNotificationsEnabled = false;
    std::unique_ptr<VYKDailyGoalsNotificationPrompt> _notificationPrompt;
    bool _hasEverSkippedGoal = false, _hasEverShownGoalsTutorial = false;
    int _numEasyGoalsWon = 0, _numMediumGoalsWon = 0, _numHardGoalsWon = 0;
    int _numTimesBonusEarned = 0, _totalXPEarnedFromGoals = 0;

    /// Waits to be shown; until then it is the toast that leads to the button.
    bool isNewGoalsToastQueued = false;
    std::shared_ptr<KVNCountdownTimer> newGoalsToastDelay;
};

/// For what exists only in a game that has them.
inline VYKGoalsManager& Goals()
{
    return *VYKGoalsManager::instance();
}

/*
 * Runs the daily goal cycle: rolls a goal for each slot, hands game triggers to them, pays out
 * experience and saves the result. A goal goes from InProgress through Achieved to Awarded and
 * AwardedAndSeen, and ProcessCompletedGoals makes the step to Awarded that brings the experience.
 * Payouts leave entries in goalsProgressionDeltas, which are forgotten in the order they came. At
 * a refresh the current goals become the old ones and new ones take their slots. DoCreate has to
 * come before loading or saving, since it creates the starter goals and the prompt that both
 * dereference.
 */
#include "events/goals/VYKGoalsManager.h"

#include <algorithm>
#include <limits>

#include "analytics/VYKConversionValueAnalytics.h"
#include "content/LocKey.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "events/goals/VYKDailyGoalsNotificationPrompt.h"
#include "events/goals/VYKDealDescription.h"
#include "presentation/timers/KVNTimers.h"
#include "progression/levels/VYKProgressionManager.h"

namespace
{
constexpr float SECONDS_BETWEEN_TIME_SYNCS = 10;

constexpr const char* GOAL_NOTIFICATIONS_ENABLED_KEY = "VYKGoalsManager.GoalNotificationsEnabled";
constexpr const char* GOAL_ANIMATIONS_ENABLED_KEY = "VYKGoalsManager.GoalAnimationsEnabled";
constexpr const char* HAS_EVER_SKIPPED_GOAL_KEY = "VYKGoalsManager.HasEverSkippedGoal";
constexpr const char* NUM_EASY_GOALS_SKIPPED_KEY = "numEasyGoalsSkipped";
constexpr const char* NUM_MEDIUM_GOALS_SKIPPED_KEY = "numMediumGoalsSkipped";
constexpr const char* NUM_HARD_GOALS_SKIPPED_KEY = "numHardGoalsSkipped";
constexpr const char* NUM_EASY_GOALS_WON_KEY = "numEasyGoalsWon";
constexpr const char* NUM_MEDIUM_GOALS_WON_KEY = "numMediumGoalsWon";
constexpr const char* NUM_HARD_GOALS_WON_KEY = "numHardGoalsWon";
constexpr const char* NUM_TIMES_BONUS_EARNED_KEY = "numTimesBonusEarned";
constexpr const char* TOTAL_XP_EARNED_KEY = "totalXPEarnedFromGoals";
constexpr const char* HAS_EVER_SHOWN_TUTORIAL_KEY = "HasEverShownGoalsTutorial";
constexpr const char* REFRESH_DATE_KEY = "VYKGoalsManager.RefreshDate";
constexpr const char* STARTER_GOALS_PREFIX = "VYKGoalsManager.StarterGoals.";
constexpr const char* CURRENT_GOALS_PREFIX = "VYKGoalsManager.CurrentGoals.Slot{0}.";
constexpr const char* HAS_OLD_GOALS_KEY = "VYKGoalsManager.HasOldGoals";
constexpr const char* OLD_GOALS_PREFIX = "VYKGoalsManager.OldGoals.Slot{0}.";
constexpr const char* SKIPPED_GOAL_KEY = "VYKGoalsManager.SkippedGoals.Skip{0}";
constexpr const char* TYPE_ID_KEY = "TypeID";

bool IsIn(GoalState state, const std::shared_ptr<VYKGoal>& goal)
{
    return goal && goal->currentGoalState() == state;
}

template <class Goals>
int CountIn(GoalState state, const Goals& goals)
{
    return static_cast<int>(
        std::count_if(goals.begin(), goals.end(), [&](const auto& goal) { return IsIn(state, goal); }));
}

/// A damaged save may hold any number, but the sum of three must still be one.
int GetCount(KVNIStorageReader& reader, const char* key)
{
    return std::clamp(reader.GetInt(key, 0), 0, std::numeric_limits<int>::max() / 4);
}
}  // namespace

void VYKGoalsManager::DeclareFields(FieldList& fields)
{
    fields.Add("bonusExperience", &VYKGoalsManager::_bonusExperience);
    fields.Need("goalLibrary", &VYKGoalsManager::_goalLibrary);
    fields.Add("notificationHour", &VYKGoalsManager::notificationHour);
    fields.Add("goalsProgressToastText", &VYKGoalsManager::goalsProgressToastText);
    fields.Add("audioHooks", &VYKGoalsManager::audioHooks);
}

VYKGoalsManager::VYKGoalsManager() = default;
VYKGoalsManager::~VYKGoalsManager() = default;

bool VYKGoalsManager::IsGoalsEnabled()
{
    return instance() && instance()->AreGoalsAvailable();
}

// ---- The day's goals

VYKGoalsManager::GoalPtr VYKGoalsManager::GetActiveGoalAtIndex(int index) const
{
    return index >= 0 && index < numGoalSlots ? currentGoals[index] : nullptr;
}

VYKGoalsManager::GoalPtr VYKGoalsManager::GetOldGoalAtIndex(int index) const
{
    return index >= 0 && index < numGoalSlots ? oldGoals[index] : nullptr;
}

bool VYKGoalsManager::hasOldGoals() const
{
    return std::any_of(oldGoals.begin(), oldGoals.end(), [](const GoalPtr& goal) { return goal != nullptr; });
}

void VYKGoalsManager::ClearOldGoals()
{
    // Counted before the slots are emptied, as the states decide how many deltas belong to these
    // goals. With two goals Awarded and one AwardedAndSeen, two deltas are unseen plus one for the
    // bonus, so three are dropped. With one Awarded and two InProgress there was no bonus, and one
    // is dropped.
    const int numUnseen = CountIn(GoalState::Awarded, oldGoals);
    const bool isBonusUnseen =
        numUnseen > 0 && numUnseen + CountIn(GoalState::AwardedAndSeen, oldGoals) == numGoalSlots;
    ForgetOldestDeltas(numUnseen + isBonusUnseen);
    oldGoals = {};
    onOldGoalsCleared.Trigger();
}

/// The coming midnight.
KVNDateTime VYKGoalsManager::GetNextRefreshDate()
{
    // At 15:00 on a Monday, today is Monday 00:00, which has passed, so the result is Tuesday
    // 00:00. At midnight sharp the comparison is false too, and the next refresh is a full day
    // away.
    const KVNDateTime now = KVNDateTime::Now();
    const KVNDateTime today = now.Date() + std::chrono::hours(DAILY_GOAL_REFRESH_HOUR);
    return now < today ? today : today + std::chrono::days(1);
}

void VYKGoalsManager::RefreshGoalsIfNeeded(bool forceRefreshGoals)
{
    if (!IsGoalsEnabled())
        return;
    // One that lies beyond the next midnight was written down before the clock was set back.
    const KVNDateTime nextRefreshDate = GetNextRefreshDate();
    // A stored time of Wednesday 00:00 seen on a Monday is later than the coming Tuesday 00:00, so
    // new goals are due although the stored time hasn't come.
    if (!forceRefreshGoals && _nextGoalRefreshTime <= nextRefreshDate && KVNDateTime::Now() < _nextGoalRefreshTime)
        return;

    DismissGoalToasts();
    PutGoalsAside();
    // Has to come before the rolls, or yesterday's skips would still ease today's difficulties and
    // exclude their goals.
    ResetSkipTracking();
    // While a slot is filled it still holds yesterday's goal, which so doesn't come again.
    for (int index = 0; index < numGoalSlots; ++index)
        currentGoals[index] = RollGoalForIndex(index);
    // A second loop, so that listeners of onGoalAssigned find the three slots rolled already. A
    // slot for which nothing was found stays null and raises no event.
    for (int index = 0; index < numGoalSlots; ++index)
        if (currentGoals[index])
        {
            Assign(index, currentGoals[index]);
            onGoalAssigned.Trigger(*currentGoals[index]);
        }
    _nextGoalRefreshTime = nextRefreshDate;
    onNewGoalsReady.Trigger();
}

void VYKGoalsManager::PutGoalsAside()
{
    // Old goals are awarded no more, and this one may have been reached a minute before midnight.
    ProcessCompletedGoals();
    if (hasOldGoals())
        ClearOldGoals();
    oldGoals = currentGoals;
    onGoalsReset.Trigger(CountIn(GoalState::Awarded, oldGoals) + CountIn(GoalState::AwardedAndSeen, oldGoals));
}

void VYKGoalsManager::ResetSkipTracking()
{
    numEasyGoalsSkipped = numMediumGoalsSkipped = numHardGoalsSkipped = 0;
    skippedGoals = {};
}

VYKGoalsManager::GoalPtr VYKGoalsManager::RollGoalForIndex(int index)
{
    // The slot number is the difficulty, so the order of GoalDifficulty has to match that of the
    // slots and of SkipCounter. Starter goals go first and aren't eased; a null starter falls
    // through to a random pick.
    const auto difficulty = static_cast<GoalDifficulty>(std::min(index, numGoalSlots - 1));
    if (starterGoals->HasMoreGoalsAvailableForDifficulty(difficulty))
        if (GoalPtr starter = starterGoals->GetNextGoal(difficulty))
            return starter;

    const GoalDifficulty easedDifficulty = EaseDifficultyIfAppropriate(difficulty);
    const std::uint64_t playerExp =
        VYKProgressionManager::IsProgressionEnabled() ? VYKProgressionManager::instance()->GetTotalPlayerExp() : 0;
    GoalPtr goal =
        _goalLibrary->CreateRandomGoal(easedDifficulty, GetNumberOfGamesWon(), playerExp, GetExcludedGoalsList());
    if (goal)
        goal->isEased = easedDifficulty != difficulty;
    else
        KVNLogger::LogErrorFormat("There is no goal of difficulty {0} for this player", easedDifficulty);
    return goal;
}

// Depends on the skip counters, which SkipGoalAtIndex has already raised when it rolls. Hard
// becomes Medium after 1 to 3 skips and Easy from the 4th on; Medium becomes Easy from the 3rd on;
// Easy stays. onGoalEased is raised before it is known whether the library has a goal that suits.
GoalDifficulty VYKGoalsManager::EaseDifficultyIfAppropriate(GoalDifficulty difficulty)
{
    GoalDifficulty eased = difficulty;
    if (difficulty == GoalDifficulty::Hard && numHardGoalsSkipped > 0)
        eased = numHardGoalsSkipped <= 3 ? GoalDifficulty::Medium : GoalDifficulty::Easy;
    else if (difficulty == GoalDifficulty::Medium && numMediumGoalsSkipped > 2)
        eased = GoalDifficulty::Easy;
    if (eased != difficulty)
        onGoalEased.Trigger(eased);
    return eased;
}

std::vector<int> VYKGoalsManager::GetExcludedGoalsList() const
{
    std::vector<int> ids;
    std::copy_if(skippedGoals.begin(), skippedGoals.end(), std::back_inserter(ids), [](int id) { return id != 0; });
    for (const GoalPtr& goal : currentGoals)
        if (goal)
            ids.push_back(goal->goalID);
    return ids;
}

// The goal must not be null, as it is dereferenced right away. Taking it by value lets a caller
// pass the slot itself, as RefreshGoalsIfNeeded does: the copy keeps the goal while the slot is
// overwritten.
void VYKGoalsManager::Assign(int index, GoalPtr goal)
{
    currentGoals[index] = std::move(goal);
    currentGoals[index]->SetCurrentGoalState(GoalState::InProgress);
    currentGoals[index]->onGoalStateChanged.Subscribe(this, &VYKGoalsManager::OnGoalStateChanged);
}

void VYKGoalsManager::SkipGoalAtIndex(int index)
{
    int* const skipCounter = SkipCounter(index);
    if (!skipCounter)
        return KVNLogger::LogError("Index out of Range for HandleGoalWasSkipped(int).");

    _hasEverSkippedGoal = true;
    // Raised before the roll, so this skip already counts: the first skip of a hard goal can bring
    // a medium one. If nothing is found the count goes back and the old goal stays. That goal is
    // still in its slot during the roll, which excludes it from the random pick.
    ++*skipCounter;
    GoalPtr replacement = RollGoalForIndex(index);
    if (!replacement)
    {
        --*skipCounter;
        return;
    }

    // It may still be on a screen, whose rows keep it.
    if (const GoalPtr skipped = currentGoals[index])
        skippedGoals[(numTotalGoalsSkipped() - 1) % MAX_NUM_RECORDED_GOALS_SKIPPED] = skipped->goalID;
    Assign(index, replacement);
    // Something the running game has already done may count for it. Assign comes first, so that a
    // change to Achieved here finds the manager subscribed.
    replacement->Evaluate(nullptr);
    onGoalReplaced.Trigger(*replacement);
}

int* VYKGoalsManager::SkipCounter(int index)
{
    int* const counters[numGoalSlots] = {&numEasyGoalsSkipped, &numMediumGoalsSkipped, &numHardGoalsSkipped};
    return index >= 0 && index < numGoalSlots ? counters[index] : nullptr;
}

// ---- Reaching them

void VYKGoalsManager::EvaluateGoals(const VYKGoalTrigger* trigger)
{
    if (!AreGoalsAvailable())
        return;
    // Runs over a copy, since a goal that becomes Achieved raises events, and a listener may
    // replace a slot meanwhile. The copied pointers also keep each goal alive until its call
    // returns.
    for (const GoalPtr& goal : GoalSlots(currentGoals))
        if (goal)
            goal->Evaluate(trigger);
}

void VYKGoalsManager::OnGoalStateChanged(VYKGoal& goal)
{
    if (goal.currentGoalState() == GoalState::Achieved)
        onGoalWasAchieved.Trigger(goal);
}

void VYKGoalsManager::ProcessCompletedGoals()
{
    int numNewlyAwarded = 0;
    for (const GoalPtr& goal : GoalSlots(currentGoals))
        if (IsIn(GoalState::Achieved, goal))
        {
            Award(*goal);
            ++numNewlyAwarded;
        }

    const int numAwarded = CountIn(GoalState::Awarded, currentGoals) + CountIn(GoalState::AwardedAndSeen, currentGoals);
    // Both conditions are needed. Two goals awarded earlier and a third now make 1 and 3, which
    // grants the bonus; on the next call nothing is newly awarded, so it isn't granted twice. With
    // an empty slot the count stays below 3 and there is no bonus.
    if (numNewlyAwarded > 0 && numAwarded >= numGoalSlots)
        GrantBonus();
}

void VYKGoalsManager::Award(VYKGoal& goal)
{
    // The state changes before anything is paid, so a nested ProcessCompletedGoals finds the goal
    // no longer Achieved and doesn't pay again.
    goal.SetCurrentGoalState(GoalState::Awarded);
    GrantExperience(goal.xpAwarded);
    if (goal.difficulty == GoalDifficulty::Easy)
        ++_numEasyGoalsWon;
    else if (goal.difficulty == GoalDifficulty::Medium)
        ++_numMediumGoalsWon;
    else if (goal.difficulty == GoalDifficulty::Hard)
        ++_numHardGoalsWon;
    LogConversion(VYKConversionEventType::GoalCompleted, numTotalGoalsWon());
}

void VYKGoalsManager::GrantBonus()
{
    GrantExperience(_bonusExperience);
    ++_numTimesBonusEarned;
    onBonusCompleted.Trigger();
    LogConversion(VYKConversionEventType::BonusCompleted, _numTimesBonusEarned);
}

void VYKGoalsManager::GrantExperience(int experience)
{
    // A negative amount becomes 0, yet still adds a delta. ClearOldGoals relies on that one entry
    // per goal and per bonus when it works out how many to drop. Without progression there are no
    // deltas, but the total still grows.
    experience = std::max(0, experience);
    if (VYKProgressionManager::IsProgressionEnabled())
        goalsProgressionDeltas.push_back(
            VYKProgressionManager::instance()->AddExpToPlayer(experience, /*doQueueDelta*/ true));
    _totalXPEarnedFromGoals += experience;
}

void VYKGoalsManager::ForgetOldestDeltas(int count)
{
    // A caller may ask for more than there are, as ClearOldGoals can when progression is off; the
    // count is then cut to the size of the list. It must not be negative.
    const auto end =
        goalsProgressionDeltas.begin() + std::min<std::ptrdiff_t>(count, std::ssize(goalsProgressionDeltas));
    if (VYKProgressionManager::IsProgressionEnabled())
        std::for_each(goalsProgressionDeltas.begin(), end,
            [](const VYKProgressionDelta& delta)
            { VYKProgressionManager::instance()->RemoveFromProgressionDeltaQueue(delta); });
    goalsProgressionDeltas.erase(goalsProgressionDeltas.begin(), end);
}

bool VYKGoalsManager::IsAnyCurrentGoalAwarded() const
{
    return CountIn(GoalState::Awarded, currentGoals) > 0;
}

bool VYKGoalsManager::IsAnyOldGoalAwarded() const
{
    return CountIn(GoalState::Awarded, oldGoals) > 0;
}

void VYKGoalsManager::MarkAllAwardedGoalsAsShown()
{
    for (const GoalSlots* goals : {&currentGoals, &oldGoals})
        for (const GoalPtr& goal : *goals)
            if (IsIn(GoalState::Awarded, goal))
                goal->SetCurrentGoalState(GoalState::AwardedAndSeen);
    ForgetOldestDeltas(static_cast<int>(goalsProgressionDeltas.size()));
}

// ---- Games that a goal needs

bool VYKGoalsManager::IsCurrentGameValidForGoal(const VYKGoal* goal)
{
    return goal && goal->currentGoalState() == GoalState::InProgress &&
           IsCurrentGameValidForDealDescription(goal->GetRequiredDealDescription().get());
}

bool VYKGoalsManager::IsSpecificDealRequiredForGoal(const VYKGoal* goal) const
{
    return goal && goal->currentGoalState() == GoalState::InProgress && goal->GetRequiredDealDescription();
}

void VYKGoalsManager::DealGameForGoal(const VYKGoal* goal)
{
    DealGameForDealDescription(goal ? goal->GetRequiredDealDescription().get() : nullptr);
}

// ---- What drives the manager

void VYKGoalsManager::DoCreate()
{
    KVNSingletonManagerBehaviour::DoCreate();
    // With the countdown at its maximum no refresh is due before the first sync, and with the
    // other timer far above 10 seconds that sync comes in the first DoUpdate.
    secondsSinceLastTimeSync = approxSecondsToRefreshTime = std::numeric_limits<float>::max();
    starterGoals.emplace(_goalLibrary->starterGoals);
    _notificationPrompt = CreateDailyGoalsNotificationPromptObject();
    EnableNewGoalsToast();
    onGoalWasAchieved.Subscribe(this, &VYKGoalsManager::ShowGoalProgressToast);
    if (goalsProgressToastText.empty())
        goalsProgressToastText = LocKey::VYK_GOALS_PROGRESS_TOAST;
}

void VYKGoalsManager::DoFirstUpdate()
{
    if (IsGoalsEnabled())
    {
        RefreshGoalsIfNeeded(/*forceRefreshGoals*/ false);
        EvaluateGoals(nullptr);
        UpdateGoalsButtonBadgeIfNeeded();
    }
    RegisterNotificationChannel();
    VerifyNotificationEligibility();
    RefreshNotifications();
    // Comes last: awards from an earlier run, and those the refresh has just made, count as seen
    // from here on.
    MarkAllAwardedGoalsAsShown();
}

void VYKGoalsManager::DoUpdate(KVNTimeVals timeVals)
{
    approxSecondsToRefreshTime -= timeVals.deltaRealTime;
    secondsSinceLastTimeSync += timeVals.deltaRealTime;
    // The countdown is an estimate from frame times, so it merely prompts the check;
    // RefreshGoalsIfNeeded reads the clock itself and does nothing if it is early. The sync comes
    // after, to measure the distance to the new refresh time.
    if (approxSecondsToRefreshTime <= 0)
        RefreshGoalsIfNeeded(/*forceRefreshGoals*/ false);
    if (approxSecondsToRefreshTime <= 0 || secondsSinceLastTimeSync > SECONDS_BETWEEN_TIME_SYNCS)
    {
        approxSecondsToRefreshTime = std::chrono::duration<float>(_nextGoalRefreshTime - KVNDateTime::Now()).count();
        secondsSinceLastTimeSync = 0;
    }
}

void VYKGoalsManager::OnAppResume()
{
    RefreshGoalsIfNeeded(/*forceRefreshGoals*/ false);
    VerifyNotificationEligibility();
}

// ---- The save

void VYKGoalsManager::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetBool(GOAL_NOTIFICATIONS_ENABLED_KEY, _goalNotificationsEnabled);
    writer.SetBool(GOAL_ANIMATIONS_ENABLED_KEY, _goalAnimationsEnabled);
    writer.SetBool(HAS_EVER_SKIPPED_GOAL_KEY, _hasEverSkippedGoal);
    writer.SetInt(NUM_EASY_GOALS_SKIPPED_KEY, numEasyGoalsSkipped);
    writer.SetInt(NUM_MEDIUM_GOALS_SKIPPED_KEY, numMediumGoalsSkipped);
    writer.SetInt(NUM_HARD_GOALS_SKIPPED_KEY, numHardGoalsSkipped);
    writer.SetInt(NUM_EASY_GOALS_WON_KEY, _numEasyGoalsWon);
    writer.SetInt(NUM_MEDIUM_GOALS_WON_KEY, _numMediumGoalsWon);
    writer.SetInt(NUM_HARD_GOALS_WON_KEY, _numHardGoalsWon);
    writer.SetInt(NUM_TIMES_BONUS_EARNED_KEY, _numTimesBonusEarned);
    writer.SetInt(TOTAL_XP_EARNED_KEY, _totalXPEarnedFromGoals);
    writer.SetBool(HAS_EVER_SHOWN_TUTORIAL_KEY, _hasEverShownGoalsTutorial);
    writer.SetLong(REFRESH_DATE_KEY, _nextGoalRefreshTime.ticks().count());
    writer.SaveMyDataWithPrefix(*starterGoals, STARTER_GOALS_PREFIX);
    writer.SaveMyDataWithPrefix(*_notificationPrompt, NOTIFICATION_PROMPT_KEY_PREFIX);

    SaveGoals(writer, currentGoals, CURRENT_GOALS_PREFIX);
    writer.SetBool(HAS_OLD_GOALS_KEY, hasOldGoals());
    if (hasOldGoals())
        SaveGoals(writer, oldGoals, OLD_GOALS_PREFIX);
    if (numTotalGoalsSkipped() > 0)
        for (std::size_t index = 0; index < skippedGoals.size(); ++index)
            writer.SetInt(FormatText(SKIPPED_GOAL_KEY, index), skippedGoals[index]);
}

void VYKGoalsManager::LoadMyData(KVNIStorageReader& reader)
{
    _goalNotificationsEnabled = reader.GetBool(GOAL_NOTIFICATIONS_ENABLED_KEY, false);
    _goalAnimationsEnabled = reader.GetBool(GOAL_ANIMATIONS_ENABLED_KEY, true);
    _hasEverSkippedGoal = reader.GetBool(HAS_EVER_SKIPPED_GOAL_KEY, false);
    numEasyGoalsSkipped = GetCount(reader, NUM_EASY_GOALS_SKIPPED_KEY);
    numMediumGoalsSkipped = GetCount(reader, NUM_MEDIUM_GOALS_SKIPPED_KEY);
    numHardGoalsSkipped = GetCount(reader, NUM_HARD_GOALS_SKIPPED_KEY);
    _numEasyGoalsWon = GetCount(reader, NUM_EASY_GOALS_WON_KEY);
    _numMediumGoalsWon = GetCount(reader, NUM_MEDIUM_GOALS_WON_KEY);
    _numHardGoalsWon = GetCount(reader, NUM_HARD_GOALS_WON_KEY);
    _numTimesBonusEarned = GetCount(reader, NUM_TIMES_BONUS_EARNED_KEY);
    _totalXPEarnedFromGoals = GetCount(reader, TOTAL_XP_EARNED_KEY);
    _hasEverShownGoalsTutorial = reader.GetBool(HAS_EVER_SHOWN_TUTORIAL_KEY, false);
    reader.LoadMyDataWithPrefix(*starterGoals, STARTER_GOALS_PREFIX);
    _notificationPrompt = CreateDailyGoalsNotificationPromptObject();
    reader.LoadMyDataWithPrefix(*_notificationPrompt, NOTIFICATION_PROMPT_KEY_PREFIX);

    // Without a saved date the refresh time becomes now, and the current slots stay empty.
    // DoFirstUpdate then finds the time reached and gives out the first goals if they are enabled.
    // An unreadable date also turns into now, but there the saved goals are loaded first.
    const bool isFirstTime = !reader.HasKey(REFRESH_DATE_KEY);
    const KVNDateTime now = KVNDateTime::Now();
    _nextGoalRefreshTime = KVNDateTime::FromBinary(reader.GetLong(REFRESH_DATE_KEY, now.ticks().count())).value_or(now);

    // Also while the game wants no goals, or the next save would be without them.
    currentGoals = oldGoals = {};
    skippedGoals = {};
    if (numTotalGoalsSkipped() > 0)
        for (std::size_t index = 0; index < skippedGoals.size(); ++index)
            skippedGoals[index] = reader.GetInt(FormatText(SKIPPED_GOAL_KEY, index), 0);
    if (reader.GetBool(HAS_OLD_GOALS_KEY, false))
        for (int index = 0; index < numGoalSlots; ++index)
            oldGoals[index] = LoadGoal(reader, FormatText(OLD_GOALS_PREFIX, index));
    if (isFirstTime)
        return;
    for (int index = 0; index < numGoalSlots; ++index)
    {
        currentGoals[index] = LoadGoal(reader, FormatText(CURRENT_GOALS_PREFIX, index));
        // A slot may have been saved empty or hold a goal the library doesn't know any more. The
        // roll relies on the skip counters and starter goals read above. Just the new one is set
        // to InProgress; a loaded one keeps its saved state.
        if (!currentGoals[index] && IsGoalsEnabled())
            if ((currentGoals[index] = RollGoalForIndex(index)))
                currentGoals[index]->SetCurrentGoalState(GoalState::InProgress);
        if (currentGoals[index])
            currentGoals[index]->onGoalStateChanged.Subscribe(this, &VYKGoalsManager::OnGoalStateChanged);
    }
}

void VYKGoalsManager::SaveGoals(KVNIStorageWriter& writer, const GoalSlots& goals, const std::string& prefix)
{
    for (int index = 0; index < numGoalSlots; ++index)
        if (goals[index])
        {
            // Index 1 of the current goals gives VYKGoalsManager.CurrentGoals.Slot1.TypeID for the
            // name, which LoadGoal reads first, as the goal has to be created before its own data
            // can be loaded into it.
            const std::string slotPrefix = FormatText(prefix, index);
            writer.SetString(slotPrefix + TYPE_ID_KEY, goals[index]->name);
            writer.SaveMyDataWithPrefix(*goals[index], slotPrefix);
        }
}

/// Null when the library doesn't know it any more.
VYKGoalsManager::GoalPtr VYKGoalsManager::LoadGoal(KVNIStorageReader& reader, const std::string& prefix)
{
    GoalPtr goal = _goalLibrary->CreateGoalInstanceForName(reader.GetString(prefix + TYPE_ID_KEY, ""));
    if (goal)
        reader.LoadMyDataWithPrefix(*goal, prefix);
    return goal;
}

void VYKGoalsManager::MergeNewDataFromCloud(KVNIStorageReader& newDataFromCloud, KVNIStorageReader&)
{
    // Merged one way: a true from the cloud sets the flag, a false leaves it, and goals and
    // counters stay those of this device.
    if (newDataFromCloud.GetBool(HAS_EVER_SHOWN_TUTORIAL_KEY, false))
        _hasEverShownGoalsTutorial = true;
}

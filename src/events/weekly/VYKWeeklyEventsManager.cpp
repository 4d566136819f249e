/*
 * Runs the weekly schedule: it tracks the latest time seen, starts a new event when the refresh
 * time is reached, and formats the countdown. DoFirstUpdate brings the event up to date; after
 * that DoUpdate counts down and then corrects the count from the tracked time. BeginNextEvent
 * reads the old week's progress before it clears the counters, then has the next objective
 * assigned. The methods at the end are defaults for a game to override: they log and, where an
 * answer is due, return false.
 */
#include "events/weekly/VYKWeeklyEventsManager.h"

#include <cmath>

#include "ads/KVNAdManager.h"
#include "content/LocKey.h"
#include "core/app/KVNAppManager.h"
#include "core/time/KVNCalendar.h"
#include "engine/data/Fields.h"
#include "events/map/VYKSagaMapWorldSpaceController.h"
#include "events/weekly/VYKWeeklyEventsRewardedAdEventHandler.h"

namespace
{
constexpr int SECONDS_A_MINUTE = 60, SECONDS_AN_HOUR = 3600, SECONDS_A_DAY = 86400;
constexpr float MAX_SECONDS_SHOWN = 1e9f;
constexpr std::chrono::days DELAY_ON_FRESH_INSTALL(2);

// Expects a time of 0 or more. 183723 seconds split into 2 days, 3 hours, 2 minutes and 3 seconds.
std::string FormatTime(int time, bool isShort)
{
    const int days = time / SECONDS_A_DAY, hours = time % SECONDS_A_DAY / SECONDS_AN_HOUR;
    const int minutes = time % SECONDS_AN_HOUR / SECONDS_A_MINUTE, seconds = time % SECONDS_A_MINUTE;
    constexpr const char* NO_BREAK_SPACE = "\u00A0";
    if (!isShort)
        return Format(LocKey::VYK_EVENT_TIMER_FORMAT_DAYS_HOURS, days, hours) + NO_BREAK_SPACE +
               Format(LocKey::VYK_EVENT_TIMER_FORMAT_MINUTES_SECONDS, minutes, seconds);
    // The short form shows at most two neighbouring units: 59 gives seconds alone, 3599 gives 59
    // minutes 59 seconds, 86399 gives 23 hours 59 minutes, and 86400 gives 1 day 0 hours.
    if (time < SECONDS_A_MINUTE)
        return Format(LocKey::VYK_EVENT_TIMER_FORMAT_SECONDS, time);
    if (time < SECONDS_AN_HOUR)
        return Format(LocKey::VYK_EVENT_TIMER_FORMAT_MINUTES_SECONDS, minutes, seconds);
    if (days == 0)
        return Format(LocKey::VYK_EVENT_TIMER_FORMAT_HOURS_MINUTES, hours, minutes);
    return Format(LocKey::VYK_EVENT_TIMER_FORMAT_DAYS_HOURS, days, hours);
}

/// Japanese and Chinese need no space to end a line, but keep letters together that have a word joiner between them.
std::string KeepOnOneLine(const std::string& text)
{
    constexpr const char* WORD_JOINER = "\u2060";
    std::string joined;
    bool isAfterIdeograph = false;
    for (const char byte : text)
    {
        // In UTF-8 the bytes after the first of a letter have the form 10xxxxxx. A joiner put
        // before one of those would tear the letter apart.
        if ((byte & 0xC0) != 0x80)  // a letter begins
        {
            // Lead bytes from 0xE3 up start at U+3000, which takes in kana and Chinese characters.
            // The cast matters where char is signed, as such bytes would compare as negative. In
            // "2日3" a joiner goes before 日 and another before 3.
            const bool isIdeograph = static_cast<unsigned char>(byte) >= 0xE3;
            if (isIdeograph || isAfterIdeograph)
                joined += WORD_JOINER;
            isAfterIdeograph = isIdeograph;
        }
        joined += byte;
    }
    return joined;
}
}  // namespace

void VYKWeeklyEventsManager::DeclareFields(FieldList& fields)
{
    using Manager = VYKWeeklyEventsManager;
    // The definition lookups and DoFirstUpdate dereference this one without a null check.
    fields.Need("weeklyEventsData", &Manager::weeklyEventsData);
    fields.Add("defaultHeaderTheme", &Manager::defaultHeaderTheme);
    fields.Add("sagaMapDefinitions", &Manager::sagaMapDefinitions);
    fields.Add("sagaMapWorldSpaceController", &Manager::_sagaMapController);
    fields.Add("defaultNumDealObjectivesPerWeek", &Manager::defaultNumDealObjectivesPerWeek);
    fields.Add("minNumDealObjectivesPerWeek", &Manager::minNumDealObjectivesPerWeek);
    fields.Add("maxNumDealObjectivesPerWeek", &Manager::maxNumDealObjectivesPerWeek);
    fields.Add("endingSoonPopupSecondsLeft", &Manager::endingSoonPopupSecondsLeft);
    fields.Add("tutorialType", &Manager::tutorialType);
    fields.Add("useOldEventLockout", &Manager::useOldEventLockout);
    fields.Add("dealsToBadgeStatus", &Manager::dealsToBadgeStatus);
    fields.Add("dealsToDecorationNodeStatus", &Manager::dealsToDecorationNodeStatus);
}

bool VYKWeeklyEventsManager::IsFeatureAvailable()
{
    return instance() && instance()->IsFeatureEnabled();
}

void VYKWeeklyEventsManager::DoCreate()
{
    KVNSingletonManagerBehaviour::DoCreate();
    _current = instance().get();
    LoadDealObjectives();  // the save needs them
}

void VYKWeeklyEventsManager::DoFirstUpdate()
{
    weeklyEventsData->LoadDealMetadata();
    // Must come before the refresh, which compares the schedule with this time.
    UpdateLatestDateTimeEver();
    RefreshEventIfNeeded(/*forceRefreshEvent*/ false);
    if (KVNAppManager::instance() && KVNAppManager::instance()->sessionInfo().isFreshInstall)
        DelayWeeklyEventsOnFreshInstall();
    if (CurrentDealIsWeeklyEventsDeal())
    {
        InitializeUIForCurrentDealObjective();
        EvaluateDealObjective(nullptr);
    }
    if (const auto ads = KVNAdManager::instance())
        ads->SetAdEventHandler(std::make_shared<VYKWeeklyEventsRewardedAdEventHandler>());
    SetUpScreens();
}

void VYKWeeklyEventsManager::DoUpdate(KVNTimeVals timeVals)
{
    if (!IsFeatureAvailable())
        return;
    SetUpScreens();

    // A stat that runs out of time may end the deal, and its objective with it.
    const auto objective = currentDealObjective();
    // A current goal implies an objective, so the loop needs no null check of its own. It runs on
    // the local copy of the pointer, which keeps the objective alive if the series lets go of it
    // meanwhile.
    if (currentGoal() && IsGameInProgress() && CurrentDealIsWeeklyEventsDeal())
        for (const auto& stat : objective->backingGoal()->stats)
            AttemptToEvaluateTimerObjective(*stat);

    _approxSecondsToRefreshTime -= timeVals.deltaRealTime;
    // During a winning sequence the count stays at or below 0, so the refresh is tried again with
    // each update until the sequence is over.
    if (_approxSecondsToRefreshTime <= 0 && !IsDoingWinningSequence())
        RefreshEventWhenNothingIsShown();

    // The order counts: the time left is measured from the latest time, so that is moved on first.
    // This also replaces the count kept by subtraction above, so its rounding errors don't add up.
    UpdateLatestDateTimeEver();
    UpdateApproxSecondsToRefreshTime();
    UpdateToolbar();
    UpdateMap(timeVals);
}

// The schedule

void VYKWeeklyEventsManager::UpdateLatestDateTimeEver()
{
    // The calendar must have room for the events that follow.
    static const KVNDateTime lastSensible(9999, 1, 1);
    // The inner max keeps the time from running backwards: a clock set from Friday back to Monday
    // leaves Friday in place. The outer min caps a clock set absurdly far ahead.
    _latestDateTimeEver = std::min(std::max(_latestDateTimeEver, KVNDateTime::Now()), lastSensible);
}

KVNDateTime VYKWeeklyEventsManager::GetNextRefreshDate(KVNDateTime date) const
{
    // The time of day is dropped first. With Sunday as the refresh day, any hour of a Wednesday
    // gives the coming Sunday at 0:00, and a Sunday gives the one a week later.
    return FindNextDayAfterDate(date.Date(), WEEKLY_EVENT_REFRESH_DAY_OF_WEEK()) +
           std::chrono::hours(WEEKLY_EVENT_REFRESH_HOUR);
}

int VYKWeeklyEventsManager::GetWeekIndexForDate(KVNDateTime date)
{
    constexpr auto RULE = CalendarWeekRule::FirstFullWeek;
    // Weeks count from 1, the index from 0. The remainder keeps it within the year: week 53 in a
    // year with a total of 52 gives 52 % 52 = 0.
    return (GetWeekOfYear(date, RULE, std::chrono::Sunday) - 1) %
           GetTotalNumberOfWeeksInYear(date.year(), RULE, std::chrono::Sunday);
}

void VYKWeeklyEventsManager::RefreshEventIfNeeded(bool forceRefreshEvent)
{
    // No event may end later than the first refresh after the latest time. If that is this Sunday
    // but the schedule says the Sunday after, a new event begins at once. Even a forced refresh
    // does nothing while the feature is off.
    const bool isScheduleTooFarAhead = _nextEventRefreshTime > GetNextRefreshDate();
    const bool isEventOver = _latestDateTimeEver >= _nextEventRefreshTime;
    if (IsFeatureEnabled() && (isScheduleTooFarAhead || isEventOver || forceRefreshEvent))
        BeginNextEvent();
}

void VYKWeeklyEventsManager::BeginNextEvent()
{
    // Started but unfinished, say 7 deals of 10, leads to the popup for the ended event; otherwise
    // the one for the new event is due. Before any event there are 0 deals of 0, which counts as
    // completed, so no pace is recorded below.
    const bool hasBrokenOff = _eventStarted && !eventCompleted();
    shouldShowEndEventPopupForCurrEvent = hasBrokenOff;
    shouldShowNewEventPopupForCurrEvent = !hasBrokenOff;
    hasShownEndingSoonPopupForCurrentEvent = false;
    sessionStartDate = _latestDateTimeEver;

    if (!eventCompleted())  // else it was recorded when it was completed
        RecordPaceOfCurrentEvent();
    _isTutorialActive = IsTutorialActive(/*dealIndex*/ 0);
    // Comes after the pace is recorded, since the length of an event follows from how far the
    // player came before.
    _dealsInCurrentEvent = GetNumDealsForNextEvent();
    dealsToBadgeStatus = GetBadgeLevelsForNextEvent();
    dealsToDecorationNodeStatus = GetDecorationLevelsForNextEvent();

    _eventStarted = false;
    _dealsCompleted = 0;
    // Both objectives of the old week must go before AssignNextDealObjective runs, or the new
    // event could carry on with one of them.
    series.Forget();
    if (IsWeeklyEventsDealInProgress())
        ClearCurrDeal();

    // The start date is worked out as the refresh time less 7 days, so it has to be read before
    // the next line moves that time on.
    _previousEventStartDate = currentEventStartDate();
    _nextEventRefreshTime = GetNextRefreshDate();
    AssignNextDealObjective();
    ShowNewEventOnMap();
    // Raised last, so that listeners find the new dates, counts and objective in place.
    OnEventRefreshed.Trigger();
}

void VYKWeeklyEventsManager::ReInitializeWeeklyEventObjectivesWithNewData(bool forceRefreshEvent)
{
    // Loaded first, so that an event begun by the refresh draws on the new data.
    LoadDealObjectives();
    RefreshEventIfNeeded(forceRefreshEvent);
    if (CurrentDealIsWeeklyEventsDeal())
        EvaluateDealObjective(nullptr);
}

// What a week celebrates

const VYKWeeklyEventDefinition* VYKWeeklyEventsManager::GetWeeklyEventDefinitionById(int id) const
{
    const auto& definitions = weeklyEventsData->eventDefinitions;
    // The id is the position in the list, and one outside it gives null. The pointer leads into
    // the list itself and is good only as long as that isn't changed.
    return id >= 0 && id < std::ssize(definitions) ? &definitions[static_cast<std::size_t>(id)] : nullptr;
}

const VYKWeeklyEventDefinition* VYKWeeklyEventsManager::GetEventDefinitionByDate(KVNDateTime date) const
{
    return GetWeeklyEventDefinitionById(GetEventDefinitionIdForDate(date));
}

const VYKWeeklyEventDefinition* VYKWeeklyEventsManager::GetCurrentEventDefinition() const
{
    return GetEventDefinitionByDate(currentEventStartDate());
}

const VYKWeeklyEventDefinition* VYKWeeklyEventsManager::GetPreviousEventDefinition() const
{
    return GetEventDefinitionByDate(_previousEventStartDate);
}

const VYKWeeklyEventDefinition* VYKWeeklyEventsManager::GetNextEventDefinition() const
{
    // The refresh time is also the moment the next event starts, so its week is the one to look
    // up.
    return GetEventDefinitionByDate(_nextEventRefreshTime);
}

const VYKWeeklyEventDefinition* VYKWeeklyEventsManager::GetCurrentOrComingSoonEventDefinition() const
{
    return ShouldWeeklyEventsBeDelayed() ? GetEventDefinitionByDate(_delayedStartDate) : GetCurrentEventDefinition();
}

const VYKWeeklyEventDefinition* VYKWeeklyEventsManager::GetEventDefinitionForWeek(
    const VYKWeeklyEventsWeekArchive& archive) const
{
    return GetWeeklyEventDefinitionById(archive.definitionId);
}

// New players

bool VYKWeeklyEventsManager::ShouldWeeklyEventsBeDelayed() const
{
    // At the start date itself the wait is over. ForceDelayedStartHasPassed ends it earlier,
    // whatever the date.
    return !delayedStartHasPassed && KVNDateTime::Now() < _delayedStartDate;
}

void VYKWeeklyEventsManager::DelayWeeklyEventsOnFreshInstall()
{
    if (!useOldEventLockout)
    {
        // Counted from the moment of installing, not from midnight: Monday 15:00 gives Wednesday
        // 15:00.
        _delayedStartDate = KVNAppManager::instance()->sessionInfo().freshInstallDateTime + DELAY_ON_FRESH_INSTALL;
        return;
    }
    // Whoever comes on the last day of a week shall not meet an event the day after.
    const bool isLastDay = _delayedStartDate.weekday() + std::chrono::days(1) == WEEKLY_EVENT_REFRESH_DAY_OF_WEEK();
    // With Sunday as the refresh day, a Friday gives the Sunday two days on. From a Saturday the
    // inner call gives the next day and the outer one the Sunday after that, 8 days on.
    _delayedStartDate = GetNextRefreshDate(isLastDay ? GetNextRefreshDate(_delayedStartDate) : _delayedStartDate);
}

// The time that is left

void VYKWeeklyEventsManager::UpdateApproxSecondsToRefreshTime()
{
    // While a new player waits, the countdown runs to the first event instead of to the end of the
    // current week.
    const KVNDateTime target = ShouldWeeklyEventsBeDelayed() ? _delayedStartDate : _nextEventRefreshTime;
    _approxSecondsToRefreshTime = std::chrono::duration<float>(target - _latestDateTimeEver).count();
}

int VYKWeeklyEventsManager::GetWholeSecondsToRefreshTime() const
{
    // The count begins at the largest float, which doesn't fit an int, so it is clamped before the
    // cast. Rounding down turns -0.4 into -1; a plain cast would give 0 and hide that the time is
    // up.
    return static_cast<int>(std::floor(std::clamp(_approxSecondsToRefreshTime, -MAX_SECONDS_SHOWN, MAX_SECONDS_SHOWN)));
}

std::string VYKWeeklyEventsManager::GetTimeLeftString(bool addLabel, bool eventButtonTimer) const
{
    const int left = GetWholeSecondsToRefreshTime();
    // The label is left out here even when it was asked for.
    if (left < 0)
        return Get(LocKey::VYK_EVENT_TIMER_OUT_OF_TIME);
    // Where the label leaves no room for it, the time has a line of its own.
    const std::string time = KeepOnOneLine(FormatTime(left, /*isShort*/ eventButtonTimer));
    return addLabel ? Get(eventCompleted() ? LocKey::VYK_NEXT_EVENT : LocKey::VYK_TIME_LEFT) + " " + time : time;
}

// What a game tells, answers and does

void VYKWeeklyEventsManager::OnWeeklyEventGameDealt()
{
    // From here on BeginNextEvent treats an unfinished event as broken off.
    _eventStarted = true;
    shouldShowNewEventPopupForCurrEvent = false;
    // Set once, with the first event deal played, to the end of that week; later deals find it set
    // and leave it alone.
    if (tutorialEndDate == KVNDateTime())
        tutorialEndDate = GetNextRefreshDate();
    EvaluateDealObjective(nullptr);
}

void VYKWeeklyEventsManager::LogFeatureEnabledError(std::string_view methodName)
{
    // Stays silent while the feature is off, so a game without weekly events can run on these
    // defaults.
    if (IsFeatureAvailable())
        KVNLogger::LogErrorFormat("Weekly Events feature is enabled but {0} is not implemented!", methodName);
}

void VYKWeeklyEventsManager::ClearCurrDeal()
{
    LogFeatureEnabledError("ClearCurrDeal");
}

void VYKWeeklyEventsManager::AttemptToUndoGame()
{
    LogFeatureEnabledError("AttemptToUndoGame");
}

bool VYKWeeklyEventsManager::CurrentDealIsWeeklyEventsDeal() const
{
    LogFeatureEnabledError("CurrentDealIsWeeklyEventsDeal");
    // With this answer DoFirstUpdate, DoUpdate and a reload of the objectives skip the evaluation
    // of the current deal.
    return false;
}

bool VYKWeeklyEventsManager::IsDoingWinningSequence() const
{
    LogFeatureEnabledError("IsDoingWinningSequence");
    // A refresh that is due then goes ahead without waiting.
    return false;
}

void VYKWeeklyEventsManager::DealWeeklyEventGame()
{
    LogFeatureEnabledError("DealWeeklyEventGame");
}

bool VYKWeeklyEventsManager::IsGameBeingReplayed() const
{
    LogFeatureEnabledError("IsGameBeingReplayed");
    return false;
}

void VYKWeeklyEventsManager::OnEndGameFlowFinished()
{
    LogFeatureEnabledError("OnEndGameFlowFinished");
}

void VYKWeeklyEventsManager::LoseGame()
{
    LogFeatureEnabledError("LoseGame");
}

bool VYKWeeklyEventsManager::IsOutOfMoves() const
{
    LogFeatureEnabledError("IsOutOfMoves");
    return false;
}

bool VYKWeeklyEventsManager::IsWeeklyEventsDealInProgress() const
{
    LogFeatureEnabledError("IsWeeklyEventsDealInProgress");
    // BeginNextEvent then leaves the board alone and doesn't call ClearCurrDeal.
    return false;
}

bool VYKWeeklyEventsManager::IsGameInProgress() const
{
    LogFeatureEnabledError("IsGameInProgress");
    return false;
}

void VYKWeeklyEventsManager::AttemptToEvaluateTimerObjective(VYKGoalStatBase&)
{
    // DoUpdate comes here for each stat of the running goal, so a game that plays event deals
    // without overriding this logs an error per stat with every update.
    LogFeatureEnabledError("AttemptToEvaluateTimerObjective");
}

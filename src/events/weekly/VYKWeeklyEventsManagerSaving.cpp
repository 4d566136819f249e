/*
 * Writes the state of the weekly events into the player's save and reads it back. Both ways use
 * the keys below, and series, archives, pace and the saga map add their own data to the same
 * storage. The order of loading matters: the latest known time is settled before the refresh time
 * that may fall back on it, and the size of the event before the number of completed deals that it
 * limits.
 */
#include "core/app/KVNAppManager.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/values/KVNNumberText.h"
#include "engine/basics/Text.h"
#include "events/map/VYKSagaMapWorldSpaceController.h"
#include "events/weekly/VYKWeeklyEventsManager.h"

namespace
{
// The spelling is part of existing saves. Under a renamed key a value would count as missing and
// load as its default.
constexpr const char *DEALS_COMPLETED_KEY = "WeeklyEventDealsCompleted", *STARTED_KEY = "WeeklyEventStarted";
constexpr const char *REFRESH_KEY = "WeeklyEventRefresh", *TUTORIAL_END_KEY = "TutorialEndDate";
constexpr const char* DEALS_IN_EVENT_KEY = "DealsInCurrentlyWeeklyEvent";
constexpr const char *BADGE_LEVELS_KEY = "EventBadgeLevels", *DECORATION_LEVELS_KEY = "EventDecorationLevels";
// Despite their names the first two tell that the prompt is still to be shown.
constexpr const char* NEW_EVENT_PROMPT_KEY = "HasShownNewEventPopupForCurrWeeklyEvent";
constexpr const char* END_EVENT_PROMPT_KEY = "HasShownEndEventPopupForCurrWeeklyEvent";
constexpr const char* ENDING_SOON_PROMPT_KEY = "HasShownEndingSoonPopupForCurrentEvent";
constexpr const char *LATEST_TIME_KEY = "WeeklyEventsLatestDateTimeEver", *DELAY_KEY = "DelayStartDateForNewUsers";
constexpr const char *OBJECTIVE_TYPE_KEY = "ActiveEventObjectiveType", *DELAY_HAS_PASSED_KEY = "DelayStartHasPassed";
constexpr const char *CHANGED_START_KEY = "EventChangedStartDate", *PREVIOUS_START_KEY = "PreviousEventStartDate";

// The levels 2 and 5 become "2,5". An empty list becomes an empty text, which ToLevels turns back
// into an empty list.
std::string ToLevelText(const std::vector<int>& levels)
{
    std::string text;
    for (const int level : levels)
        text += (text.empty() ? "" : ",") + std::to_string(level);
    return text;
}

/// What is no number counts as 0.
std::vector<int> ToLevels(std::string_view text)
{
    std::vector<int> levels;
    while (!text.empty())
    {
        // Without a further comma find gives npos, and the piece runs to the end of the text. From
        // "3,x,5" come 3, 0 and 5, so a bad piece doesn't shift the levels after it.
        const std::size_t end = std::min(text.find(','), text.size());
        levels.push_back(ParseInteger<int>(text.substr(0, end)).value_or(0));
        // The last piece has no comma to skip, and remove_prefix must not go past the end.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return levels;
}
}  // namespace

void VYKWeeklyEventsManager::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetInt(DEALS_COMPLETED_KEY, _dealsCompleted);
    writer.SetBool(STARTED_KEY, _eventStarted);
    series.SaveMyData(writer);
    writer.SetLong(REFRESH_KEY, _nextEventRefreshTime.ticks().count());
    writer.SetLong(TUTORIAL_END_KEY, tutorialEndDate.ticks().count());
    _archives.SaveMyData(writer);
    pace.SaveMyData(writer);
    writer.SetInt(DEALS_IN_EVENT_KEY, _dealsInCurrentEvent);
    writer.SetString(BADGE_LEVELS_KEY, ToLevelText(dealsToBadgeStatus));
    writer.SetString(DECORATION_LEVELS_KEY, ToLevelText(dealsToDecorationNodeStatus));
    writer.SetBool(NEW_EVENT_PROMPT_KEY, shouldShowNewEventPopupForCurrEvent);
    writer.SetBool(END_EVENT_PROMPT_KEY, shouldShowEndEventPopupForCurrEvent);
    writer.SetBool(ENDING_SOON_PROMPT_KEY, hasShownEndingSoonPopupForCurrentEvent);
    writer.SetDateTime(LATEST_TIME_KEY, _latestDateTimeEver);
    writer.SetDateTime(DELAY_KEY, _delayedStartDate);
    writer.SetInt(OBJECTIVE_TYPE_KEY, _activeObjectiveType);
    // Once passed, the delay stays passed: the flag from earlier runs is kept, and it is also set
    // when the date has come by the time of saving.
    writer.SetBool(DELAY_HAS_PASSED_KEY, delayedStartHasPassed || _delayedStartDate <= KVNDateTime::Now());
    if (_sagaMapController)
        _sagaMapController->SaveMyData(writer);
    writer.SetDateTime(CHANGED_START_KEY, _eventChangedStartDate);
    writer.SetDateTime(PREVIOUS_START_KEY, _previousEventStartDate);
}

void VYKWeeklyEventsManager::LoadMyData(KVNIStorageReader& reader)
{
    const KVNDateTime now = KVNDateTime::Now();
    const KVNAppSessionInfo noSession;
    const KVNAppSessionInfo& session = KVNAppManager::instance() ? KVNAppManager::instance()->sessionInfo() : noSession;

    _activeObjectiveType = reader.GetInt(OBJECTIVE_TYPE_KEY, 0);
    if (_activeObjectiveType < 0 || _activeObjectiveType >= std::ssize(dealObjectives))
        _activeObjectiveType = 0;  // or there would be nothing to play
    // Without this key neither the count nor series is touched here.
    if (reader.HasKey(DEALS_COMPLETED_KEY))
    {
        _dealsCompleted = reader.GetInt(DEALS_COMPLETED_KEY, 0);
        series.LoadMyData(reader);
    }
    _eventStarted = reader.GetBool(STARTED_KEY, false);

    _latestDateTimeEver = reader.GetDateTime(LATEST_TIME_KEY, now);
    // Has to be settled before LoadNextRefreshTime, which returns this time when the saved date is
    // of no use.
    UpdateLatestDateTimeEver();
    sessionStartDate = _latestDateTimeEver;
    _nextEventRefreshTime = LoadNextRefreshTime(reader);
    tutorialEndDate = KVNDateTime::FromBinary(reader.GetLong(TUTORIAL_END_KEY, 0)).value_or(KVNDateTime());
    if (tutorialType == TutorialType::Date)
        _isTutorialActive = IsTutorialActive(_dealsCompleted);

    _archives.LoadMyData(reader);
    pace.LoadMyData(reader);
    _dealsInCurrentEvent = std::clamp(reader.GetInt(DEALS_IN_EVENT_KEY, GetDefaultNumberDealObjectivesPerWeek()), 0,
        VYKWeeklyEventsWeekArchive::MAX_NUM_DEALS);
    // An event of 5 deals with 8 saved as completed loads as 5 of 5.
    _dealsCompleted = std::clamp(_dealsCompleted, 0, _dealsInCurrentEvent);
    // The present levels, turned into text, are the default, so a missing key leaves them as they
    // are.
    dealsToBadgeStatus = ToLevels(reader.GetString(BADGE_LEVELS_KEY, ToLevelText(dealsToBadgeStatus)));
    dealsToDecorationNodeStatus =
        ToLevels(reader.GetString(DECORATION_LEVELS_KEY, ToLevelText(dealsToDecorationNodeStatus)));

    shouldShowNewEventPopupForCurrEvent = reader.GetBool(NEW_EVENT_PROMPT_KEY, false);
    shouldShowEndEventPopupForCurrEvent = reader.GetBool(END_EVENT_PROMPT_KEY, false);
    hasShownEndingSoonPopupForCurrentEvent = reader.GetBool(ENDING_SOON_PROMPT_KEY, false);

    _delayedStartDate = reader.GetDateTime(DELAY_KEY, session.freshInstallDateTime);
    delayedStartHasPassed = reader.GetBool(DELAY_HAS_PASSED_KEY, false);
    // Last run on the 10th, clock now on the 8th: a start date of the 9th would lie ahead again.
    // Moving it to now keeps the delay from starting over.
    if (delayedStartHasPassed && session.gameLastRanDateTime > now)  // the clock was set back
        _delayedStartDate = now;
    if (_sagaMapController)
        _sagaMapController->LoadMyData(reader);
    _eventChangedStartDate = reader.GetDateTime(CHANGED_START_KEY, currentEventStartDate());
    _previousEventStartDate =
        reader.GetDateTime(PREVIOUS_START_KEY, currentEventStartDate() - std::chrono::days(NUM_DAYS_IN_WEEK));
}

KVNDateTime VYKWeeklyEventsManager::LoadNextRefreshTime(KVNIStorageReader& reader) const
{
    const auto saved = KVNDateTime::FromBinary(reader.GetLong(REFRESH_KEY, 0));
    if (!saved || *saved < dateFeatureIntroduced())
        return _latestDateTimeEver;

    // Former versions turned the week at another day and hour.
    const KVNDateTime refresh = *saved - (saved->weekday() - WEEKLY_EVENT_REFRESH_DAY_OF_WEEK());
    // The line above took off the days since the refresh weekday. Here only whole hours go, so
    // 17:45 becomes 00:45.
    return refresh - std::chrono::floor<std::chrono::hours>(refresh.TimeOfDay());
}

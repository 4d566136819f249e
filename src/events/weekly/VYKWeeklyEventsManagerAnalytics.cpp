/*
 * Fills the columns that tell analytics about the player and the weekly event.
 * PopulatePlayerData() adds to columns the caller already has, while
 * GetWeeklyEventsRVTreasureData() builds a small set of its own from the same keys. Both stop
 * early without a current event definition, because the event's name is read through it. The
 * values come from the manager's state and from its archives of weeks, and neither is changed
 * here.
 */
#include "events/map/VYKSagaMapWorldSpaceController.h"
#include "events/weekly/VYKWeeklyEventsManager.h"

// What analytics is told of the player and their event.

namespace
{
constexpr const char *EVENT_KEY = "parameter_current_event", *EVENT_TYPE_KEY = "parameter_current_event_type";
constexpr const char* DEAL_NUMBER_PARAMETER = "parameter_objective_event_deal_number";
constexpr const char* IS_TUTORIAL_KEY = "parameter_is_objective_event_tutorial_deal";
constexpr const char* EVENT_TYPE = "objective event";

// A value already stored under this name wins, so what was filled in earlier isn't replaced by the
// state of the moment.
void SetIfAbsent(Columns& columns, std::string_view name, ColumnValue value)
{
    for (const Columns::Entry& entry : columns.entries)
        if (entry.first == name)
            return;
    columns.Set(name, std::move(value));
}
}  // namespace

VYKWeeklyEventsManager::ObjectiveEventStatus VYKWeeklyEventsManager::GetCurrentEventStatus() const
{
    // Completion is tested first, since a finished event's count would otherwise pass for STARTED
    // or MIDWAY. The count must also be above zero, so a week without a completed deal is NONE
    // whatever eventCompleted() says.
    if (_dealsCompleted > 0 && eventCompleted())
        return ObjectiveEventStatus::COMPLETE;
    if (_dealsCompleted == 0)
        return ObjectiveEventStatus::NONE;
    return _dealsCompleted == 1 ? ObjectiveEventStatus::STARTED : ObjectiveEventStatus::MIDWAY;
}

// Needs a current event definition, which both callers here check first. The year keeps apart
// events held at the same location in different years.
std::string VYKWeeklyEventsManager::GetCurrentEventName() const
{
    return FormatText(
        "{0}-{1}", GetCurrentEventDefinition()->GetEnglishEventLocationName(), currentEventStartDate().year());
}

void VYKWeeklyEventsManager::PopulatePlayerData(Columns& playerData) const
{
    if (!GetCurrentEventDefinition())
        return;
    if (IsPlayingEvent())
    {
        SetIfAbsent(playerData, EVENT_KEY, GetCurrentEventName());
        SetIfAbsent(playerData, EVENT_TYPE_KEY, std::string(EVENT_TYPE));
        // The index counts from 0 and the reported number from 1, so index 2 is sent as 3.
        SetIfAbsent(playerData, DEAL_NUMBER_PARAMETER, GetCurrDealObjectiveIndex() + 1);
        SetIfAbsent(playerData, IS_TUTORIAL_KEY, _isTutorialActive);
        playerData.Set("parameter_deal_objective_type", currentGoal() ? currentGoal()->name : std::string());
        playerData.Set("parameter_current_event_week", FormatText("Week {0}", GetCurrentWeekIndex() + 1));
        playerData.Set("parameter_deal_objective_details",
            currentGoal() ? currentGoal()->GetGoalDisplayDescription().Say() : std::string());
        // A negative level stands for no blocker. The bound is then one past the last deal: with
        // 10 deals and level 4 unlocked, 11 - 4 = 7 are available. With a blocker at level 6 it is
        // 6 - 4 = 2, levels 4 and 5.
        const int blockerLevel = _sagaMapController ? _sagaMapController->GetBlockerLevel() : -1;
        playerData.Set("parameter_objective_event_deals_available",
            (blockerLevel < 0 ? _dealsInCurrentEvent + 1 : blockerLevel) - highestUnlockedLevel());
    }

    playerData.Set("stat_totalobjectiveeventscompleted", _archives.GetTotalNumCompletedEvents());
    playerData.Set("stat_badges", _archives.GetNumBadgesEarned());
    playerData.Set("stat_totalobjectivedealscompleted", _archives.GetNumDealsCompleted());
    playerData.Set("parameter_objective_event_status", std::string(NameOf(GetCurrentEventStatus())));
    SetIfAbsent(playerData, "parameter_num_objectives_in_event", _dealsInCurrentEvent);

    // Looks up the week that began the given number of weeks before this one. A week without an
    // archive is sent as "0", not left out.
    const auto dealsCompletedBefore = [this](int weeks)
    {
        const auto* week =
            _archives.GetArchiveForWeek(currentEventStartDate() - std::chrono::days(NUM_DAYS_IN_WEEK * weeks));
        return std::to_string(week ? week->dealsCompleted : 0);
    };
    playerData.Set("parameter_last_one_event_objs_completed", dealsCompletedBefore(1));
    playerData.Set("parameter_last_two_event_objs_completed", dealsCompletedBefore(2));
}

Columns VYKWeeklyEventsManager::GetWeeklyEventsRVTreasureData() const
{
    Columns data;
    if (!GetCurrentEventDefinition())
        return data;
    data.Set(EVENT_KEY, GetCurrentEventName());
    data.Set(EVENT_TYPE_KEY, std::string(EVENT_TYPE));
    data.Set(DEAL_NUMBER_PARAMETER, GetCurrDealObjectiveIndex() + 1);
    data.Set(IS_TUTORIAL_KEY, _isTutorialActive);
    return data;
}

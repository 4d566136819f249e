/*
 * Holds the values of one deal and makes the live goal that they describe. RetrieveBackingGoal
 * looks up the template by goalId through the weekly events, makes a goal from it and passes the
 * values on to its stats. Saving writes the values first and then the goal's own progress into the
 * same writer; loading reads the values, makes the goal from them and only then lets it read its
 * progress.
 */
#include "events/data/VYKDealObjective.h"

#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "events/data/VYKIWeeklyEventsInfo.h"
#include "events/goals/VYKGoalLibrary.h"

namespace
{
// These keys are part of the saved data: renaming one makes old saves fall back to the default.
constexpr const char *DEAL_NUMBER_KEY = "DealNumber", *GOAL_ID_KEY = "GoalId", *STAT_VALUE_KEY = "StatValue";
constexpr const char *STAT_SECONDARY_VALUE_KEY = "StatSecondaryValue", *STAT_STRING_VALUE_KEY = "StatStringValue";
}  // namespace

// Leaves out _backingGoal, so that a copy never shares progress with the deal that is being
// played.
VYKDealObjective::VYKDealObjective(const VYKDealObjective& other)
    : name(other.name), dealNumber(other.dealNumber), goalId(other.goalId), statValue(other.statValue),
      statSecondaryValue(other.statSecondaryValue), statStringValue(other.statStringValue)
{
}

VYKDealObjective::VYKDealObjective(
    int dealNumber, int goalId, int statValue, int statSecondaryValue, std::string statStringValue)
    : dealNumber(dealNumber), goalId(goalId), statValue(statValue), statSecondaryValue(statSecondaryValue),
      statStringValue(std::move(statStringValue))
{
    // Comes after the values, because the name is made from them. It isn't renewed when they
    // change later.
    name = ToString();
}

void VYKDealObjective::DeclareFields(FieldList& fields)
{
    fields.Add("name", &VYKDealObjective::name);
    fields.Add("dealNumber", &VYKDealObjective::dealNumber);
    fields.Add("goalId", &VYKDealObjective::goalId);
    fields.Add("statValue", &VYKDealObjective::statValue);
    fields.Add("statSecondaryValue", &VYKDealObjective::statSecondaryValue);
    fields.Add("statStringValue", &VYKDealObjective::statStringValue);
}

void VYKDealObjective::RetrieveBackingGoal(bool updateStatValue)
{
    // Events that are switched off may have been saved, and come back.
    const Ref<VYKIWeeklyEventsInfo> events = VYKIWeeklyEventsInfo::Current();
    // A goal is made once and then kept. Without events nothing happens, and a later call can try
    // again.
    if (_backingGoal || !events)
        return;
    const auto goalTemplate = events->GetWeeklyEventsData().GetObjectiveGoalFromGoalID(goalId);
    if (!goalTemplate)
        return;
    // The cast gives null for a goal of another kind, and the deal then stays without one.
    _backingGoal =
        std::dynamic_pointer_cast<VYKObjectiveGoal>(VYKGoalLibrary::CreateRuntimeGoalFromTemplate(*goalTemplate));
    // Without a first value the goal keeps its template's numbers, even if a secondary value is
    // set.
    if (!_backingGoal || statValue == NO_VALUE)
        return;

    for (const auto& stat : _backingGoal->stats)
    {
        if (!stat->ShouldUseForGoalProgress())
            continue;
        // The values are fitted before they are imported below, and stored here, so that saving
        // keeps the fitted ones.
        if (updateStatValue)
        {
            statValue = events->UpdateDealObjectiveStatValue(*_backingGoal, statValue);
            statSecondaryValue = events->UpdateDealObjectiveSecondaryStatValue(*_backingGoal, statSecondaryValue);
            events->UpdateDealObjectiveStringValue(*_backingGoal, statStringValue);
        }
        const StatValueSelection selection = stat->GetStatValueSelection();
        // With the values 3 and 7, a stat that selects Secondary gets 7 and NO_VALUE, one that
        // selects Both gets 3 and 7, and any other gets 3 and NO_VALUE.
        stat->ImportStatValueFromDealObjective(
            selection == StatValueSelection::Secondary ? statSecondaryValue : statValue,
            selection == StatValueSelection::Both ? statSecondaryValue : NO_VALUE, statStringValue);
    }
}

// Values that aren't set are left out: goal 12 on deal 5 with the value 3 gives "Goal ID: 12, Deal
// #5, X: 3".
std::string VYKDealObjective::ToString() const
{
    const std::string first = statValue == NO_VALUE ? "" : FormatText(", X: {0}", statValue);
    const std::string second = statSecondaryValue == NO_VALUE ? "" : FormatText(", Y: {0}", statSecondaryValue);
    return FormatText("Goal ID: {0}, Deal #{1}{2}{3}", goalId, dealNumber, first, second);
}

bool VYKDealObjective::operator==(const VYKDealObjective& other) const
{
    return std::tie(goalId, dealNumber, statValue, statSecondaryValue, statStringValue) ==
           std::tie(other.goalId, other.dealNumber, other.statValue, other.statSecondaryValue, other.statStringValue);
}

void VYKDealObjective::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetInt(DEAL_NUMBER_KEY, dealNumber);
    writer.SetInt(GOAL_ID_KEY, goalId);
    writer.SetInt(STAT_VALUE_KEY, statValue);
    writer.SetInt(STAT_SECONDARY_VALUE_KEY, statSecondaryValue);
    writer.SetString(STAT_STRING_VALUE_KEY, statStringValue);
    if (_backingGoal)
        _backingGoal->SaveMyData(writer);
}

void VYKDealObjective::LoadMyData(KVNIStorageReader& reader)
{
    dealNumber = reader.GetInt(DEAL_NUMBER_KEY, 0);
    goalId = reader.GetInt(GOAL_ID_KEY, 0);
    statValue = reader.GetInt(STAT_VALUE_KEY, NO_VALUE);
    statSecondaryValue = reader.GetInt(STAT_SECONDARY_VALUE_KEY, NO_VALUE);
    statStringValue = reader.GetString(STAT_STRING_VALUE_KEY, "");
    // Needs the goalId read above. The values aren't fitted again, so the player gets back the
    // same objective that was saved.
    RetrieveBackingGoal(/*updateStatValue*/ false);
    // Without a goal, its saved progress isn't read.
    if (_backingGoal)
        _backingGoal->LoadMyData(reader);
}

/*
 * Holds the deal being played and the one that follows, puts the current goal in progress and
 * writes both deals to the save under separate prefixes. Play and Restart act on the current
 * objective, SetNext only prepares its successor, and loading refills both from the same keys.
 */
#include "events/weekly/VYKWeeklyEventsDealSeries.h"

#include "core/flow/KVNLogger.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"

namespace
{
constexpr const char* CURRENT_OBJECTIVE_PREFIX = "VYKWeeklyEventsManager.CurrentDealObjective.";
constexpr const char* NEXT_OBJECTIVE_PREFIX = "VYKWeeklyEventsManager.NextDealObjective.";
constexpr const char* REPLAYS_KEY = "NumReplaysCurrentObjective";

/// Null when its goal is not known any more.
std::shared_ptr<VYKDealObjective> LoadObjective(KVNIStorageReader& reader, std::string_view prefix)
{
    // The load fills a fresh objective in place. Without a goal it is dropped whole, so callers
    // meet null rather than half a deal.
    auto objective = std::make_shared<VYKDealObjective>();
    reader.LoadMyDataWithPrefix(*objective, prefix);
    return objective->backingGoal() ? objective : nullptr;
}
}  // namespace

void VYKWeeklyEventsDealSeries::Play(ObjectivePtr objective)
{
    _current = std::move(objective);
    if (!_current)
        return;
    // The goal is fetched first because currentGoal() reads it from the objective. Without one the
    // deal stays current, but IsCurrentGoal is false for every state.
    _current->RetrieveBackingGoal(/*updateStatValue*/ true);
    if (VYKObjectiveGoal* goal = currentGoal())
        goal->SetCurrentGoalState(GoalState::InProgress);
    else
        KVNLogger::LogErrorFormat(
            "Weekly Events Data Error: deal {0} asks for goal {1}, which is not in the goals library",
            _current->dealNumber, _current->goalId);
}

void VYKWeeklyEventsDealSeries::Restart()
{
    if (VYKObjectiveGoal* goal = currentGoal())
    {
        // Only the goal starts over; numReplays keeps its count.
        goal->ResetGoalStats();
        goal->SetCurrentGoalState(GoalState::InProgress);
    }
}

void VYKWeeklyEventsDealSeries::SetNext(ObjectivePtr objective)
{
    _next = std::move(objective);
    if (_next)
        _next->RetrieveBackingGoal(/*updateStatValue*/ true);
}

void VYKWeeklyEventsDealSeries::SaveMyData(KVNIStorageWriter& writer)
{
    if (_current)
        writer.SaveMyDataWithPrefix(*_current, CURRENT_OBJECTIVE_PREFIX);
    if (_next)
        writer.SaveMyDataWithPrefix(*_next, NEXT_OBJECTIVE_PREFIX);
    writer.SetInt(REPLAYS_KEY, numReplays);
}

void VYKWeeklyEventsDealSeries::LoadMyData(KVNIStorageReader& reader)
{
    _current = LoadObjective(reader, CURRENT_OBJECTIVE_PREFIX);
    _next = LoadObjective(reader, NEXT_OBJECTIVE_PREFIX);
    numReplays = reader.GetInt(REPLAYS_KEY, 0);
}

/*
 * Deals out fixed starter goals from three lists, one for each difficulty. The controller keeps an
 * index into each list; GetNextGoal reads it, moves it on and returns a runtime copy of the
 * template found there. The indexes are the only progress that is saved, so reordering the lists
 * changes what a returning player gets next. The length of the easy list serves as the limit for
 * all three difficulties.
 */
#include "events/goals/VYKStarterGoals.h"

#include <algorithm>
#include <limits>

#include "core/flow/KVNLogger.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "events/goals/VYKGoalLibrary.h"

void VYKStarterGoalLibrary::DeclareFields(FieldList& fields)
{
    fields.Add("easyGoals", &VYKStarterGoalLibrary::easyGoals);
    fields.Add("mediumGoals", &VYKStarterGoalLibrary::mediumGoals);
    fields.Add("hardGoals", &VYKStarterGoalLibrary::hardGoals);
}

// The pointer leads into the library itself, so it must not outlive the library.
const VYKStarterGoalLibrary::Goals* VYKStarterGoalLibrary::GetDataArrayForDifficulty(GoalDifficulty difficulty) const
{
    switch (difficulty)
    {
    case GoalDifficulty::Easy:
        return &easyGoals;
    case GoalDifficulty::Medium:
        return &mediumGoals;
    case GoalDifficulty::Hard:
        return &hardGoals;
    default:
        KVNLogger::LogError("VYKStarterGoalLibrary.GetDataArrayForDifficulty passed invalid difficulty");
        return nullptr;
    }
}

std::shared_ptr<VYKGoal> VYKStarterGoalsController::GetNextGoal(GoalDifficulty difficulty)
{
    const int index = NextGoalForDifficulty(difficulty);
    // Also catches an invalid difficulty, whose index is the largest int. Without this return the
    // line below would dereference a null list.
    if (index >= data.numGoalsPerDifficulty())
        return nullptr;

    const VYKStarterGoalLibrary::Goals& goals = *data.GetDataArrayForDifficulty(difficulty);
    // Moves on before the entry is looked at, so that a gap is passed over: if element 2 is
    // missing, this call returns null and the next one reads element 3.
    AdvanceDifficulty(difficulty);
    // The limit above comes from the easy list, so a shorter list needs its own check. With 5 easy
    // and 4 hard goals, hard index 4 gets this far and ends in the error below.
    if (index < std::ssize(goals) && goals[index])
        return VYKGoalLibrary::CreateRuntimeGoalFromTemplate(*goals[index]);
    KVNLogger::LogErrorFormat(
        "Starter Goal is missing for {0} Goals at Element {1} - please make sure the starter goal "
        "list is configured correctly and is not missing any references.",
        difficulty, index);
    return nullptr;
}

bool VYKStarterGoalsController::HasMoreGoalsAvailableForDifficulty(GoalDifficulty difficulty) const
{
    return NextGoalForDifficulty(difficulty) < data.numGoalsPerDifficulty();
}

bool VYKStarterGoalsController::HasAnyRemainingGoals() const
{
    // The lowest index tells whether one of the lists has something left. With 5 goals each,
    // indexes 5, 5 and 4 give true, and 5, 5 and 5 give false.
    return std::min({nextEasyGoal, nextMediumGoal, nextHardGoal}) < data.numGoalsPerDifficulty();
}

void VYKStarterGoalsController::ResetNextGoalIndexes()
{
    nextEasyGoal = nextMediumGoal = nextHardGoal = 0;
}

void VYKStarterGoalsController::SaveMyData(KVNIStorageWriter& writer)
{
    // The keys must match those in LoadMyData, or the player starts again from 0.
    writer.SetInt("NextEasyGoalIndex", nextEasyGoal);
    writer.SetInt("NextMediumGoalIndex", nextMediumGoal);
    writer.SetInt("NextHardGoalIndex", nextHardGoal);
}

void VYKStarterGoalsController::LoadMyData(KVNIStorageReader& reader)
{
    // A damaged save may hold any number.
    nextEasyGoal = std::max(0, reader.GetInt("NextEasyGoalIndex", 0));
    // Only negative numbers need mending, as they would pass the limit check and read before the
    // list. One that is too large simply counts as used up.
    nextMediumGoal = std::max(0, reader.GetInt("NextMediumGoalIndex", 0));
    nextHardGoal = std::max(0, reader.GetInt("NextHardGoalIndex", 0));
}

int VYKStarterGoalsController::NextGoalForDifficulty(GoalDifficulty difficulty) const
{
    switch (difficulty)
    {
    case GoalDifficulty::Easy:
        return nextEasyGoal;
    case GoalDifficulty::Medium:
        return nextMediumGoal;
    case GoalDifficulty::Hard:
        return nextHardGoal;
    default:
        KVNLogger::LogError("VYKStarterGoalLibrary.nextGoalForDifficulty passed invalid difficulty");
        // No list can be longer than this, so callers see the difficulty as used up.
        return std::numeric_limits<int>::max();
    }
}

void VYKStarterGoalsController::AdvanceDifficulty(GoalDifficulty difficulty)
{
    switch (difficulty)
    {
    case GoalDifficulty::Easy:
        ++nextEasyGoal;
        break;
    case GoalDifficulty::Medium:
        ++nextMediumGoal;
        break;
    case GoalDifficulty::Hard:
        ++nextHardGoal;
        break;
    default:
        KVNLogger::LogError("VYKStarterGoalLibrary.GetNextGoal passed invalid difficulty");
    }
}

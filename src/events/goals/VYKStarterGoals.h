#pragma once

#include <memory>
#include <vector>

#include "core/save/KVNISaveable.h"
#include "events/goals/VYKGoal.h"

/// The goals that every new player gets first, in this order. All three lists are equally long.
struct VYKStarterGoalLibrary
{
    using Goals = std::vector<std::shared_ptr<const VYKGoal>>;

    static void DeclareFields(FieldList& fields);

    Goals easyGoals, mediumGoals, hardGoals;

    int numGoalsPerDifficulty() const { return static_cast<int>(easyGoals.size()); }
    /// Null, and an error in the log, for a difficulty that has no list.
    const Goals* GetDataArrayForDifficulty(GoalDifficulty difficulty) const;
};

/// Hands out the starter goals one after the other and remembers how far a player has come.
class VYKStarterGoalsController : public KVNISaveable
{
public:
    explicit VYKStarterGoalsController(VYKStarterGoalLibrary data) : data(std::move(data)) {}

    /// A copy for the player. Null when there is none left, and for one that is missing from the data.
    std::shared_ptr<VYKGoal> GetNextGoal(GoalDifficulty difficulty);
    bool HasMoreGoalsAvailableForDifficulty(GoalDifficulty difficulty) const;
    bool HasAnyRemainingGoals() const;
    void ResetNextGoalIndexes();

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    /// The largest number, and an error in the log, for a difficulty that has no starter goals.
    int NextGoalForDifficulty(GoalDifficulty difficulty) const;
    void AdvanceDifficulty(GoalDifficulty difficulty);

    VYKStarterGoalLibrary data;
    int nextEasyGoal = 0, nextMediumGoal = 0, nextHardGoal = 0;
};

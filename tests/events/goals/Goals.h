/*
 * Builds goals in code for the tests: a stat from Wins or Undos goes into GoalTemplate, which
 * wraps it in a goal that still has to be turned into a runtime instance. The shared triggers are
 * what a test hands to Evaluate.
 */
#pragma once

#include <initializer_list>
#include <memory>

#include "events/goals/VYKGoalLibrary.h"
#include "events/goals/VYKGoalStatUndos.h"
#include "events/goals/VYKGoalStatWinCount.h"
#include "events/goals/VYKGoalTrigger.h"

/// Counts as many undos as the test says.
class UndosInTest : public VYKGoalStatUndos
{
public:
    // Static, so one value serves every UndosInTest, however a goal came by its stats. It also
    // outlives a test and has to be set anew by the next.
    static inline int numUndos = 0;

    int GetNumUndos() const override { return numUndos; }
};

inline const VYKGoalTriggerGameDealt DEALT;
inline const VYKGoalTriggerGameWon WON;
inline const VYKGoalTriggerGameLost LOST;

inline std::shared_ptr<VYKGoalStatWinCount> Wins(int target)
{
    auto stat = std::make_shared<VYKGoalStatWinCount>();
    stat->isProgressive = true;
    stat->backingLogicalOp = {KVNLogicOperatorInt::LogicalOperators::GreaterThanOrEqual, target};
    return stat;
}

inline std::shared_ptr<UndosInTest> Undos(KVNLogicOperatorInt::LogicalOperators comparison, int target)
{
    auto stat = std::make_shared<UndosInTest>();
    stat->backingLogicalOp = {comparison, target};
    return stat;
}

inline std::shared_ptr<VYKGoal> GoalTemplate(
    int id, GoalDifficulty difficulty, std::initializer_list<std::shared_ptr<VYKGoalStatBase>> stats)
{
    auto goal = std::make_shared<VYKGoal>();
    goal->name = "goal_" + std::to_string(id);
    goal->goalID = id;
    goal->difficulty = difficulty;
    goal->stats = stats;
    return goal;
}

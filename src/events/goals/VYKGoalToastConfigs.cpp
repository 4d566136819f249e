/*
 * Ties a progress toast to the goal it announces, so that it can be dropped once that goal has
 * left its slot or is no longer in the Achieved state.
 */
#include "events/goals/VYKGoalToastConfigs.h"

#include "events/goals/VYKGoalsManager.h"

VYKGoalsProgressToastConfig::VYKGoalsProgressToastConfig(
    Phrase text, int goalNumber, const std::shared_ptr<const VYKGoal>& goal, float showDuration)
    : VYKToastBaseConfig(std::move(text), nullptr, showDuration), goalNumber(goalNumber), goal(goal),
      hadValidGoal(goal != nullptr)
{
    shouldUnderlineTextIfTappable = false;
}

bool VYKGoalsProgressToastConfig::IsStillValid() const
{
    if (!hadValidGoal)
        return true;
    const auto manager = VYKGoalsManager::instance();
    const auto current = manager ? manager->GetActiveGoalAtIndex(goalNumber - 1) : nullptr;
    // Testing current first matters, as an expired weak pointer locks to null and would equal an
    // empty slot.
    return current && current == goal.lock() && current->currentGoalState() == GoalState::Achieved;
}

bool VYKGoalsProgressToastConfig::operator==(const VYKGoalsProgressToastConfig& other) const
{
    return text.Say() == other.text.Say() && goalNumber == other.goalNumber && goal.lock() == other.goal.lock();
}

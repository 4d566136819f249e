/*
 * Turns a won game that meets the conditions into a pending value of one, then leaves the
 * comparison to the base class.
 */
#include "events/goals/VYKGoalStatWinCount.h"

#include "events/goals/VYKGoalTrigger.h"

REGISTER_DATA(VYKGoalStatWinCount);

bool VYKGoalStatWinCount::Evaluate(const VYKGoalTrigger* trigger)
{
    const auto* win = dynamic_cast<const VYKGoalTriggerGameWon*>(trigger);
    if (!win)
        return false;

    if (AreAllConditionsMet(*win))
    {
        SetPendingValue(1);
        OnTriggerSatisfied(*win);
    }
    return VYKGoalStatInt::Evaluate(trigger);
}

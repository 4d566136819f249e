#pragma once

#include "events/goals/VYKGoalStatInt.h"

class VYKGoalTriggerGameWon;

/// Counts won games. Derived classes may demand more of a win.
class VYKGoalStatWinCount : public VYKGoalStatInt
{
public:
    bool Evaluate(const VYKGoalTrigger* trigger) override;
    std::string GetBackingLogicalOpName() const override { return "Num Game Wins"; }

protected:
    virtual bool AreAllConditionsMet(const VYKGoalTriggerGameWon&) const { return true; }
    /// A win has counted.
    virtual void OnTriggerSatisfied(const VYKGoalTriggerGameWon&) {}
};

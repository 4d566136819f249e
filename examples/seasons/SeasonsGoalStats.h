#pragma once

#include "events/goals/VYKDealDescription.h"
#include "events/goals/VYKGoalStatUndos.h"
#include "events/goals/VYKGoalStatWinCount.h"

// What the toy's goals can count besides wins, which the framework counts. Each is a class that `seasons/goals.xml`
// names.

class SeasonsGoalStatUndos : public VYKGoalStatUndos
{
public:
    int GetNumUndos() const override;
};

class SeasonsGoalStatMoves : public VYKGoalStatInt
{
public:
    bool Evaluate(const VYKGoalTrigger* trigger) override;
};

/// Wins in a row.
class SeasonsGoalStatWinStreak : public VYKGoalStatWinCount
{
public:
    bool Evaluate(const VYKGoalTrigger* trigger) override;
};

/// Wins on a large board. The goals screen's Play button has one dealt.
class SeasonsGoalStatLargeBoard : public VYKGoalStatWinCount
{
public:
    std::shared_ptr<const VYKDealDescription> GetRequiredDealDescription() const override;

protected:
    bool AreAllConditionsMet(const VYKGoalTriggerGameWon&) const override;
};

/// A deal on a large board, the only special one that the toy knows.
class SeasonsLargeBoard : public VYKDealDescription
{
public:
    std::shared_ptr<const VYKDealDescription> MergedWith(const VYKDealDescription&) const override
    {
        return std::make_shared<SeasonsLargeBoard>();
    }
};

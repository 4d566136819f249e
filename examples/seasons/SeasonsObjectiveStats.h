#pragma once

#include "events/goals/VYKGoalStatInt.h"

// What the deals of the toy's events ask for. Both hold from the start, so only a win can achieve them.

/// A win in so many moves. Whoever has made more may still take some back.
class SeasonsMovesStat : public VYKGoalStatInt
{
public:
    static void DeclareFields(FieldList& fields);

    bool Evaluate(const VYKGoalTrigger* trigger) override;
    bool CanBeAchievedThisDeal() const override { return IsAchieved(); }
    bool HasImage() const override { return picture != nullptr; }
    TexturePtr GetImage() const override { return picture; }

private:
    TexturePtr picture;
};

/// A win in so many minutes, after which the deal is lost. It counts the seconds.
class SeasonsMinutesStat : public VYKGoalStatInt
{
public:
    static void DeclareFields(FieldList& fields);

    bool Evaluate(const VYKGoalTrigger* trigger) override;
    bool IsFailed() const override { return !IsAchieved(); }
    bool HasImage() const override { return picture != nullptr; }
    TexturePtr GetImage() const override { return picture; }

    using VYKGoalStatInt::ImportStatValueFromDealObjective;
    void ImportStatValueFromDealObjective(int minutes) override { backingLogicalOp.storedRhs = minutes * 60; }
    void GetDescriptionFormatParams(std::vector<LocArgument>& parameters) const override
    {
        parameters.emplace_back(progressMaxVal() / 60);
    }

private:
    TexturePtr picture;
};

#pragma once

#include "core/values/KVNLogicOperatorInt.h"
#include "events/goals/VYKGoalStatBase.h"

/// Counts something and compares it with a target. It keeps the best value of the game that is played, and a
/// progressive one adds up those of all games.
class VYKGoalStatInt : public VYKGoalStatBase
{
public:
    static void DeclareFields(FieldList& fields);

    /// The comparison; its right-hand side is the target.
    KVNLogicOperatorInt backingLogicalOp;
    /// "three" rather than "3".
    bool useWrittenOutNumber = false;
    /// The latest value of a game counts, not its best.
    bool ignoreMaxValue = false;

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

    int progressMaxVal() const override { return backingLogicalOp.storedRhs; }
    int progressCurVal() const override { return GetTotalTrackedValues(); }
    void ResetProgress() override;

    void EvaluateGameDealt() override { ResetPendingValues(); }
    bool Evaluate(const VYKGoalTrigger* trigger) override;
    bool IsAchieved() const override { return backingLogicalOp.Evaluate(GetTotalTrackedValues()); }
    void HandleGameOver() override;

    void GetDescriptionFormatParams(std::vector<LocArgument>& parameters) const override;

    using VYKGoalStatBase::ImportStatValueFromDealObjective;
    void ImportStatValueFromDealObjective(int value) override { backingLogicalOp.storedRhs = value; }

protected:
    void SetPendingValue(int value);
    void ResetPendingValues();
    void LockInPendingValues();
    int GetTotalTrackedValues() const { return storedValue + pendingMaxValue; }

private:
    /// From the games that are over.
    int storedValue = 0;
    /// Of the game that is played: the best, and the latest.
    int pendingMaxValue = 0, pendingValue = 0;
};

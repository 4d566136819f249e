/*
 * Keeps an integer total for a goal and compares it with a target. Derived classes feed in the
 * running game's value with SetPendingValue before calling Evaluate, and HandleGameOver then
 * either adds the pending maximum to the stored total or clears both. Saving carries over both
 * parts.
 */
#include "events/goals/VYKGoalStatInt.h"

#include <algorithm>

#include "content/texts/KVNLocalization.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "events/goals/VYKGoalTrigger.h"

void VYKGoalStatInt::DeclareFields(FieldList& fields)
{
    VYKGoalStatBase::DeclareFields(fields);
    fields.Add("backingLogicalOp", &VYKGoalStatInt::backingLogicalOp);
    fields.Add("useWrittenOutNumber", &VYKGoalStatInt::useWrittenOutNumber);
    fields.Add("ignoreMaxValue", &VYKGoalStatInt::ignoreMaxValue);
}

void VYKGoalStatInt::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetInt("StoredValue", storedValue);
    writer.SetInt("PendingMax", pendingMaxValue);
}

void VYKGoalStatInt::LoadMyData(KVNIStorageReader& reader)
{
    storedValue = reader.GetInt("StoredValue", 0);
    pendingMaxValue = reader.GetInt("PendingMax", 0);
}

void VYKGoalStatInt::ResetProgress()
{
    storedValue = 0;
    ResetPendingValues();
}

bool VYKGoalStatInt::Evaluate(const VYKGoalTrigger* trigger)
{
    // A null trigger resets nothing.
    if (VYKGoalTrigger::Is<VYKGoalTriggerGameDealt>(trigger))
        ResetPendingValues();
    return IsAchieved();
}

void VYKGoalStatInt::HandleGameOver()
{
    if (isProgressive)
        LockInPendingValues();
    else
        ResetProgress();
}

void VYKGoalStatInt::GetDescriptionFormatParams(std::vector<LocArgument>& parameters) const
{
    const int target = backingLogicalOp.storedRhs;
    if (useWrittenOutNumber)
        parameters.push_back(
            Phrase([target] { return KVNLocalization::GetWrittenOutFormForInt(target, /*lowerCase*/ true); }));
    else
        parameters.push_back(LocalizedNumber(target));
}

void VYKGoalStatInt::SetPendingValue(int value)
{
    pendingValue = value;
    // Values 2, 5, 3 in one game leave a maximum of 5, or 3 if ignoreMaxValue is set.
    pendingMaxValue = ignoreMaxValue ? value : std::max(pendingMaxValue, value);
}

void VYKGoalStatInt::ResetPendingValues()
{
    pendingMaxValue = 0;
    pendingValue = 0;
}

void VYKGoalStatInt::LockInPendingValues()
{
    // The total stays the same across this step: 4 stored and 2 pending become 6 stored and 0
    // pending.
    storedValue += pendingMaxValue;
    ResetPendingValues();
}

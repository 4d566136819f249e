/*
 * Supplies the defaults for stats that don't need their own version of a method. Evaluation falls
 * back on `IsAchieved`, while saving and loading only log a warning.
 */
#include "events/goals/VYKGoalStatBase.h"

#include "core/flow/KVNLogger.h"

void VYKGoalStatBase::DeclareFields(FieldList& fields)
{
    DataObject::DeclareFields(fields);
    fields.Add("isProgressive", &VYKGoalStatBase::isProgressive);
    fields.Add("useStatProgress", &VYKGoalStatBase::useStatProgress);
    fields.Add("statValueToUse", &VYKGoalStatBase::statValueToUse);
    fields.Add("saveGoalStatData", &VYKGoalStatBase::saveGoalStatData);
}

// `HasSaveData` is also true for progressive stats, so these need their own `SaveMyData` and
// `LoadMyData` even without `saveGoalStatData`.
void VYKGoalStatBase::SaveMyData(KVNIStorageWriter&)
{
    KVNLogger::LogWarning("VYKStatBase.SaveMyData() - empty base class implementation called. The stat should override "
                          "the KVNISaveable interface and not call the base class");
}

void VYKGoalStatBase::LoadMyData(KVNIStorageReader&)
{
    KVNLogger::LogWarning("VYKStatBase.LoadMyData() - empty base class implementation called. The stat should override "
                          "the KVNISaveable interface and not call the base class");
}

bool VYKGoalStatBase::Evaluate(const VYKGoalTrigger*)
{
    // The trigger is ignored, so a stat that reads its state elsewhere need only override
    // `IsAchieved`.
    return IsAchieved();
}

void VYKGoalStatBase::GetStringEditorDisplayParameters(std::vector<std::string>& parameters) const
{
    parameters.push_back(GetBackingLogicalOpName());
}

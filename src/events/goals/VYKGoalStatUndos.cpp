/*
 * Supplies the undo count of the running game to the integer goal, and can keep the target number
 * out of the description.
 */
#include "events/goals/VYKGoalStatUndos.h"

void VYKGoalStatUndos::DeclareFields(FieldList& fields)
{
    VYKGoalStatInt::DeclareFields(fields);
    fields.Add("ignoreDescriptionFormatParameter", &VYKGoalStatUndos::ignoreDescriptionFormatParameter);
}

bool VYKGoalStatUndos::Evaluate(const VYKGoalTrigger* trigger)
{
    // Set before the base call, which clears it again on a new deal, so a count left from the
    // previous game is dropped.
    SetPendingValue(GetNumUndos());
    return VYKGoalStatInt::Evaluate(trigger);
}

void VYKGoalStatUndos::GetStringEditorDisplayParameters(std::vector<std::string>& parameters) const
{
    if (!ignoreDescriptionFormatParameter)
        VYKGoalStatInt::GetStringEditorDisplayParameters(parameters);
}

void VYKGoalStatUndos::GetDescriptionFormatParams(std::vector<LocArgument>& parameters) const
{
    if (!ignoreDescriptionFormatParameter)
        VYKGoalStatInt::GetDescriptionFormatParams(parameters);
}

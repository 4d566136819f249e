/*
 * Registers each goal sound under the name of its member, so that data can replace the default; a
 * changed key would no longer match existing data.
 */
#include "events/goals/VYKGoalAudioHooks.h"

#include "engine/data/Fields.h"

void VYKGoalAudioHooks::DeclareFields(FieldList& fields)
{
    fields.Add("progressToast", &VYKGoalAudioHooks::progressToast);
    fields.Add("goalFlip", &VYKGoalAudioHooks::goalFlip);
    fields.Add("goalAwarded", &VYKGoalAudioHooks::goalAwarded);
    fields.Add("goalBonus", &VYKGoalAudioHooks::goalBonus);
    fields.Add("newGoalsNotify", &VYKGoalAudioHooks::newGoalsNotify);
    fields.Add("newGoalsFlyUp", &VYKGoalAudioHooks::newGoalsFlyUp);
}

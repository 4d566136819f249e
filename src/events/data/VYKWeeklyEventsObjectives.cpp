/*
 * Registers the fields of the objective lists and of the goal groups, each under its member's
 * name.
 */
#include "events/data/VYKWeeklyEventsObjectives.h"

REGISTER_DATA(VYKWeeklyEventsObjectiveGroups);

void VYKWeeklyEventsObjectives::DeclareFields(FieldList& fields)
{
    fields.Add("tutorialDealObjectives", &VYKWeeklyEventsObjectives::tutorialDealObjectives);
    fields.Add("allDealObjectives", &VYKWeeklyEventsObjectives::allDealObjectives);
    fields.Add("easyDealObjectives", &VYKWeeklyEventsObjectives::easyDealObjectives);
}

// The group wraps a single list so that the groups object can hold a list of lists, with each
// level declaring its own field.
void VYKWeeklyEventsObjectiveGroup::DeclareFields(FieldList& fields)
{
    fields.Add("objectives", &VYKWeeklyEventsObjectiveGroup::objectives);
}

void VYKWeeklyEventsObjectiveGroups::DeclareFields(FieldList& fields)
{
    DataObject::DeclareFields(fields);
    fields.Add("objectiveGroups", &VYKWeeklyEventsObjectiveGroups::objectiveGroups);
}

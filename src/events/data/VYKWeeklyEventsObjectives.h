#pragma once

#include <vector>

#include "events/data/VYKDealObjective.h"
#include "events/goals/VYKGoal.h"

/// The deals of one kind of objective.
struct VYKWeeklyEventsObjectives
{
    static void DeclareFields(FieldList& fields);

    /// Those of a player's first event, of every later week, and for a player who has failed. Each week takes the next
    /// thirty from the second list, so its length is best a multiple of that.
    std::vector<VYKDealObjective> tutorialDealObjectives, allDealObjectives, easyDealObjectives;
};

struct VYKWeeklyEventsObjectiveGroup
{
    static void DeclareFields(FieldList& fields);

    std::vector<std::shared_ptr<VYKGoal>> objectives;
};

/// Goals in groups, for the tools of designers.
class VYKWeeklyEventsObjectiveGroups : public DataObject
{
public:
    static void DeclareFields(FieldList& fields);

    std::vector<VYKWeeklyEventsObjectiveGroup> objectiveGroups;
};

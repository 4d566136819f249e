#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "events/goals/VYKGoal.h"
#include "events/goals/VYKStarterGoals.h"

/// All goals that a game's designers wrote down. Players get copies of them.
class VYKGoalLibrary
{
public:
    static void DeclareFields(FieldList& fields);
    /// From an XML file below the assets folder. What is wrong in it is logged and left out.
    static std::shared_ptr<const VYKGoalLibrary> Load(const std::string& path);

    std::vector<std::shared_ptr<const VYKGoal>> allGoals;
    VYKStarterGoalLibrary starterGoals;

    /// One that suits the player, by chance and weight; null when none does.
    std::shared_ptr<VYKGoal> CreateRandomGoal(GoalDifficulty difficulty, int numGamesPlayed, std::uint64_t playerExp,
        const std::vector<int>& excludedGoalIds) const;
    std::shared_ptr<VYKGoal> CreateRandomGoal(const std::function<bool(const VYKGoal&)>& filter) const;
    static bool AreAllAdditionalRequirementsMet(const VYKGoal& goal);

    /// Null when no template has that name any more.
    std::shared_ptr<VYKGoal> CreateGoalInstanceForName(std::string_view goalName) const;
    /// The player's own copy. Null when every stat of the template is missing: such a goal would be reached at once.
    static std::shared_ptr<VYKGoal> CreateRuntimeGoalFromTemplate(const VYKGoal& goalTemplate);
};

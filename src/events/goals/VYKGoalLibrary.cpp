/*
 * Loads the designers' goal templates and turns them into goals that a player can change. A goal
 * is found either by a random draw among the suitable templates or by its name, and both ways end
 * in `CreateRuntimeGoalFromTemplate`. The templates stay const and shared, and progress is written
 * to the copies alone.
 */
#include "events/goals/VYKGoalLibrary.h"

#include <algorithm>

#include "core/collections/KVNWeightedList.h"
#include "core/flow/KVNLogger.h"

namespace
{
bool HasRequiredExperience(const VYKGoal& goal, std::uint64_t playerExp)
{
    // A negative minimum or a maximum below 1 lifts both limits, so the default of 0 and 0 suits
    // everyone. Otherwise both ends are included: 100 to 500 admits 500 but not 501. The test must
    // precede the casts, which would turn -1 into a huge number.
    if (goal.minExpRequired < 0 || goal.maxExpRequired < 1)
        return true;
    return playerExp >= static_cast<std::uint64_t>(goal.minExpRequired) &&
           playerExp <= static_cast<std::uint64_t>(goal.maxExpRequired);
}
}  // namespace

void VYKGoalLibrary::DeclareFields(FieldList& fields)
{
    fields.Need("allGoals", &VYKGoalLibrary::allGoals);
    fields.Add("starterGoals", &VYKGoalLibrary::starterGoals);
}

std::shared_ptr<const VYKGoalLibrary> VYKGoalLibrary::Load(const std::string& path)
{
    DataFile file(path);
    auto library = std::make_shared<VYKGoalLibrary>();
    ReadFields(FieldsOf<VYKGoalLibrary>(), library.get(), {file, file.root(), "goals"});

    const VYKStarterGoalLibrary& starters = library->starterGoals;
    // With 5 easy, 5 medium and 4 hard goals, 4 < 5 is reported; a surplus of medium or hard ones
    // is not. The library is returned in either case.
    if (std::min(starters.mediumGoals.size(), starters.hardGoals.size()) < starters.easyGoals.size())
        file.Report(file.root(), "There must be as many medium and hard starter goals as easy ones");
    return library;
}

std::shared_ptr<VYKGoal> VYKGoalLibrary::CreateRandomGoal(GoalDifficulty difficulty, int numGamesPlayed,
    std::uint64_t playerExp, const std::vector<int>& excludedGoalIds) const
{
    return CreateRandomGoal(
        [&](const VYKGoal& goal)
        {
            // The difficulty must be equal, so `Any` matches only templates that are marked `Any`
            // themselves.
            return std::count(excludedGoalIds.begin(), excludedGoalIds.end(), goal.goalID) == 0 &&
                   goal.difficulty == difficulty && AreAllAdditionalRequirementsMet(goal) &&
                   numGamesPlayed >= goal.gamesUntilAvailable && HasRequiredExperience(goal, playerExp) &&
                   goal.IsGoalValidForSettings();
        });
}

std::shared_ptr<VYKGoal> VYKGoalLibrary::CreateRandomGoal(const std::function<bool(const VYKGoal&)>& filter) const
{
    KVNWeightedList<std::shared_ptr<const VYKGoal>> candidates;
    // Starter goals never take part in the draw. Null entries are dropped first, since the filter
    // takes a reference.
    std::copy_if(allGoals.begin(), allGoals.end(), std::back_inserter(candidates.list),
        [&](const auto& goal) { return goal && filter(*goal); });
    const auto drawn = candidates.GetRandomItem();
    return drawn ? CreateRuntimeGoalFromTemplate(**drawn) : nullptr;
}

bool VYKGoalLibrary::AreAllAdditionalRequirementsMet(const VYKGoal& goal)
{
    return std::all_of(goal.stats.begin(), goal.stats.end(),
        [](const auto& stat) { return !stat || stat->RequirementsForAllowingGoalMet(); });
}

std::shared_ptr<VYKGoal> VYKGoalLibrary::CreateGoalInstanceForName(std::string_view goalName) const
{
    // Starter goals are searched too, after `allGoals`; if a name occurs twice, the first template
    // wins.
    for (const auto* goals : {&allGoals, &starterGoals.easyGoals, &starterGoals.mediumGoals, &starterGoals.hardGoals})
        for (const auto& goal : *goals)
            if (goal && goal->name == goalName)
                return CreateRuntimeGoalFromTemplate(*goal);
    return nullptr;
}

std::shared_ptr<VYKGoal> VYKGoalLibrary::CreateRuntimeGoalFromTemplate(const VYKGoal& goalTemplate)
{
    const std::shared_ptr<VYKGoal> goal = CopyData(goalTemplate);
    goal->runtimeInstance = true;
    // The stats are copied one by one, so that counting in play doesn't reach the template's own.
    goal->stats.clear();
    for (std::size_t index = 0; index < goalTemplate.stats.size(); ++index)
    {
        if (!goalTemplate.stats[index])
        {
            KVNLogger::LogErrorFormat("Goal Stat MISSING! stat[{0}] on goal \"{1}\" - please make sure the object is "
                                      "configured correctly and is not missing any references.",
                index, goalTemplate.name);
            // Later stats move up: if the second of three is missing, the third gets index 1,
            // which is also its place in the save.
            continue;
        }
        goal->stats.push_back(CopyData(*goalTemplate.stats[index]));
        goal->stats.back()->runtimeInstance = true;
    }
    if (goal->stats.empty() && !goalTemplate.stats.empty())
        return nullptr;

    // The open details are settled first, so that `ResetProgress` already finds them in place.
    goal->DetermineDynamicStatContent();
    goal->ResetGoalStats();
    return goal;
}

/*
 * Runs a goal from its stats: the goal keeps the state, while the stats do the counting and say
 * when they are satisfied. Triggers enter through `Evaluate`, which moves an open goal to
 * `Achieved` once all stats agree, and listeners hear of it through `onGoalStateChanged`.
 * Progress, text, image and deal needs are gathered from the stats, in their order. Copies made by
 * `VYKGoalLibrary` hold no null stats, which the methods without a null check rely on.
 */
#include "events/goals/VYKGoal.h"

#include <algorithm>

#include "content/LocKey.h"
#include "core/flow/KVNLogger.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "events/goals/VYKDealDescription.h"
#include "events/goals/VYKGoalTrigger.h"

REGISTER_DATA(VYKGoal);

namespace
{
// Keeps the keys of the stats apart in the save: index 0 gives "STAT0.", index 1 "STAT1.". A saved
// stat is found again by its place, so reordering a template's stats would hand old progress to
// the wrong one.
std::string StatPrefix(std::size_t index)
{
    return FormatText("STAT{0}.", index);
}
}  // namespace

// `isEased`, `numGamesStartedWhileInProgress` and `runtimeInstance` are left out because they
// belong to a player's copy and not to the designers' data.
void VYKGoal::DeclareFields(FieldList& fields)
{
    DataObject::DeclareFields(fields);
    fields.Add("stats", &VYKGoal::stats);
    fields.Add("goalID", &VYKGoal::goalID);
    fields.Add("displayFormatString", &VYKGoal::displayFormatString);
    fields.Add("difficulty", &VYKGoal::difficulty);
    fields.Add("gamesUntilAvailable", &VYKGoal::gamesUntilAvailable);
    fields.Add("minExpRequired", &VYKGoal::minExpRequired);
    fields.Add("maxExpRequired", &VYKGoal::maxExpRequired);
    fields.Add("weight", &VYKGoal::weight);
    fields.Add("xpAwarded", &VYKGoal::xpAwarded);
    fields.Add("onlyEvaluateOnGameOver", &VYKGoal::onlyEvaluateOnGameOver);
    fields.Add("showProgressBar", &VYKGoal::showProgressBar);
}

void VYKGoal::SetCurrentGoalState(GoalState state)
{
    // Setting the same state again raises no event, so listeners react once to each change.
    if (_currentGoalState == state)
        return;
    _currentGoalState = state;
    onGoalStateChanged.Trigger(*this);
}

void VYKGoal::ProcessGameDealt()
{
    for (const auto& stat : stats)
        stat->EvaluateGameDealt();
}

void VYKGoal::Evaluate(const VYKGoalTrigger* trigger)
{
    const bool isOpen = currentGoalState() == GoalState::InProgress;
    // Counted before the early returns below, so that games dealt after the goal was achieved, but
    // before it is awarded, count too.
    if (VYKGoalTrigger::Is<VYKGoalTriggerGameDealt>(trigger) && (isOpen || currentGoalState() == GoalState::Achieved))
        ++numGamesStartedWhileInProgress;
    if (!isOpen)
        return;

    const bool isGameOver = VYKGoalTrigger::Is<VYKGoalTriggerGameOver>(trigger);
    if (onlyEvaluateOnGameOver && !isGameOver)
        return;

    // `all_of` stops at the first stat that isn't achieved, so the stats after it don't get this
    // trigger. With no stats at all it is true, and the goal is achieved at once.
    if (std::all_of(stats.begin(), stats.end(), [&](const auto& stat) { return stat->Evaluate(trigger); }))
        SetCurrentGoalState(GoalState::Achieved);
    else if (isGameOver)
        for (const auto& stat : stats)
            stat->HandleGameOver();
}

void VYKGoal::ResetGoalStats()
{
    for (const auto& stat : stats)
        stat->ResetProgress();
}

void VYKGoal::DetermineDynamicStatContent()
{
    for (const auto& stat : stats)
        if (stat)
            stat->DetermineDynamicGoalInfo();
}

bool VYKGoal::isProgressive() const
{
    return std::any_of(stats.begin(), stats.end(), [](const auto& stat) { return stat->isProgressive; });
}

int VYKGoal::GetProgressCurValue(bool alwaysReturnCurValue) const
{
    // Relies on the order of `GoalState`: `Awarded` and `AwardedAndSeen` come after `Achieved` and
    // count as reached.
    const bool isReached = currentGoalState() >= GoalState::Achieved;
    // With a stat at 2 of 3, an open goal gives 2 and a reached one 3, even if the stat has since
    // been reset. `alwaysReturnCurValue` gives the stat's own number in both cases.
    if (const VYKGoalStatBase* stat = FindProgressStat())
        return isReached && !alwaysReturnCurValue ? stat->GetGoalStatMaxProgress() : stat->GetGoalStatCurrentProgress();
    // Without a progress stat the bool becomes 0 or 1, which fits the maximum of 1 from
    // `GetProgressMaxValue`.
    return isReached || std::all_of(stats.begin(), stats.end(), [](const auto& stat) { return stat->IsAchieved(); });
}

int VYKGoal::GetProgressMaxValue() const
{
    const VYKGoalStatBase* stat = FindProgressStat();
    return stat ? stat->GetGoalStatMaxProgress() : 1;
}

bool VYKGoal::HasActiveProgress() const
{
    // The second test matters for a progress stat whose maximum is 0, as in the base class: the
    // achieved goal would otherwise seem untouched.
    return GetProgressCurValue(false) > 0 || currentGoalState() == GoalState::Achieved;
}

bool VYKGoal::AreAnyStatsFailed() const
{
    return std::any_of(stats.begin(), stats.end(), [](const auto& stat) { return stat->IsFailed(); });
}

Phrase VYKGoal::GetGoalDisplayDescription() const
{
    std::vector<LocArgument> parameters;
    for (const auto& stat : stats)
        if (stat)
            stat->GetDescriptionFormatParams(parameters);
    return Localized(displayFormatString, std::move(parameters));
}

std::shared_ptr<const VYKDealDescription> VYKGoal::GetRequiredDealDescription() const
{
    std::shared_ptr<const VYKDealDescription> merged;
    // Stats without needs are skipped, and the first description found is taken as it is. With A,
    // none and B, the result is A merged with B.
    for (const auto& stat : stats)
        if (const auto description = stat ? stat->GetRequiredDealDescription() : nullptr)
            merged = merged ? merged->MergedWith(*description) : description;
    return merged;
}

bool VYKGoal::HasImage() const
{
    return std::any_of(stats.begin(), stats.end(), [](const auto& stat) { return stat->HasImage(); });
}

TexturePtr VYKGoal::GetImage() const
{
    const auto found = std::find_if(stats.begin(), stats.end(), [](const auto& stat) { return stat->HasImage(); });
    return found == stats.end() ? nullptr : (*found)->GetImage();
}

void VYKGoal::CleanUpImageData()
{
    for (const auto& stat : stats)
        stat->CleanUpImageData();
}

std::string VYKGoal::GetDisplayFormatForExporting() const
{
    std::string text = GetEnglish(displayFormatString);
    // "Win, then win again" is exported as "Win then win again".
    std::erase(text, ',');
    return text;
}

void VYKGoal::GetInspectorStringParameters(std::vector<std::string>& parameters) const
{
    for (const auto& stat : stats)
        if (stat)
            stat->GetStringEditorDisplayParameters(parameters);
}

std::string VYKGoal::ToString() const
{
    return FormatText("VYKGoal Name: {0} RuntimeInstance: {1} Status: {2}", name, runtimeInstance, currentGoalState());
}

void VYKGoal::SaveMyData(KVNIStorageWriter& writer)
{
    if (!runtimeInstance)
        return KVNLogger::LogWarning(FormatText(
            "SaveMyData was called on a Goal asset ({0}) and not on a runtime instance. This is not allowed.", name));

    // Stored as a number, so reordering `GoalState` would change the meaning of existing saves.
    writer.SetInt("Status", static_cast<int>(currentGoalState()));
    writer.SetBool("GoalEased", isEased);
    writer.SetInt("NumGamesStartedWhileInProg", numGamesStartedWhileInProgress);
    for (std::size_t index = 0; index < stats.size(); ++index)
        if (stats[index]->HasSaveData())
            writer.SaveMyDataWithPrefix(*stats[index], StatPrefix(index));
}

void VYKGoal::LoadMyData(KVNIStorageReader& reader)
{
    if (!runtimeInstance)
        return KVNLogger::LogWarning(FormatText(
            "LoadMyData was called on a Goal asset ({0}) and not on a runtime instance. This is not allowed.", name));

    // A damaged save may hold any number.
    const auto status = static_cast<GoalState>(reader.GetInt("Status", static_cast<int>(GoalState::InProgress)));
    // An unknown number such as 99 has no name and becomes `InProgress`. The event may be raised
    // here, before the fields and stats below are loaded, so listeners still see their former
    // values.
    SetCurrentGoalState(NameOf(status).empty() ? GoalState::InProgress : status);
    isEased = reader.GetBool("GoalEased", false);
    numGamesStartedWhileInProgress = reader.GetInt("NumGamesStartedWhileInProg", 1);
    for (std::size_t index = 0; index < stats.size(); ++index)
        if (stats[index]->HasSaveData())
            reader.LoadMyDataWithPrefix(*stats[index], StatPrefix(index));
}

// Unlike `isProgressive`, this also accepts stats marked with `useStatProgress`. The first one
// speaks for the whole goal, and the goal keeps owning it.
const VYKGoalStatBase* VYKGoal::FindProgressStat() const
{
    const auto found =
        std::find_if(stats.begin(), stats.end(), [](const auto& stat) { return stat->ShouldUseForGoalProgress(); });
    return found == stats.end() ? nullptr : found->get();
}

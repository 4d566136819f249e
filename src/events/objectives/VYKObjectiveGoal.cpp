/*
 * Reads a goal's name, limits and metadata rule from its data, and judges values proposed for the
 * goal against those limits. The check answers with text, where an empty string means that nothing
 * is wrong. Whether the goal can still be reached this deal is left to its stats.
 */
#include "events/objectives/VYKObjectiveGoal.h"

#include "content/LocKey.h"
#include "core/values/KVNTextFormat.h"

REGISTER_DATA(VYKObjectiveGoal);

void VYKObjectiveGoal::DeclareFields(FieldList& fields)
{
    VYKGoal::DeclareFields(fields);
    fields.Add("trackedStatDisplayName", &VYKObjectiveGoal::trackedStatDisplayName);
    fields.Add("objectiveHeaderDisplaySO", &VYKObjectiveGoal::objectiveHeaderDisplaySO);
    fields.Add("requiresMetadata", &VYKObjectiveGoal::_requiresMetadata);
    fields.Add("statConstraints", &VYKObjectiveGoal::statConstraints);
}

void VYKObjectiveGoal::StatValueConstraints::DeclareFields(FieldList& fields)
{
    fields.Add("statValueMin", &StatValueConstraints::statValueMin);
    fields.Add("statValueMax", &StatValueConstraints::statValueMax);
    fields.Add("secondaryValueMin", &StatValueConstraints::secondaryValueMin);
    fields.Add("secondaryValueMax", &StatValueConstraints::secondaryValueMax);
    fields.Add("allowSameValues", &StatValueConstraints::allowSameValues);
}

Phrase VYKObjectiveGoal::GetTrackedStatDisplayName() const
{
    // An invalid key gives an empty phrase instead of one built on that key.
    return trackedStatDisplayName == LocKey::INVALID_KEY ? Phrase() : Phrase(trackedStatDisplayName);
}

// One stat that is out of reach is enough for a no; a goal without stats answers yes.
bool VYKObjectiveGoal::CanBeAchievedThisDeal() const
{
    return std::all_of(stats.begin(), stats.end(), [](const auto& stat) { return stat->CanBeAchievedThisDeal(); });
}

// Gives back the first fault it meets, not a list. With the default limits of -1 to 999, 999
// passes and 1000 is refused.
std::string VYKObjectiveGoal::ValidateStatValues(int statValue, int statSecondaryValue,
    const std::string& /*stringValue*/, int /*objectiveType*/, bool /*isTutorial*/,
    const std::string& runtimeMetadata) const
{
    const StatValueConstraints& limits = statConstraints;
    if (_requiresMetadata && runtimeMetadata.empty())
        return "Runtime metadata is required but is not available";
    if (statValue < limits.statValueMin || statValue > limits.statValueMax)
        return FormatText("Stat value {0} is outside the acceptable range", statValue);
    if (statSecondaryValue < limits.secondaryValueMin || statSecondaryValue > limits.secondaryValueMax)
        return FormatText("Secondary stat value {0} is outside the acceptable range", statSecondaryValue);
    // Comes last, so both values are known to be in range: 5 and 5 pass unless `allowSameValues`
    // is off.
    if (statValue == statSecondaryValue && !limits.allowSameValues)
        return "Stat value and secondary stat value are identical";
    return {};
}

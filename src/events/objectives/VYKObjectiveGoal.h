#pragma once

#include "events/goals/VYKGoal.h"
#include "events/objectives/VYKObjectiveHeaderDisplaySO.h"

/// What a deal of a weekly event asks for.
class VYKObjectiveGoal : public VYKGoal
{
public:
    /// Between which values designers may choose, both ends included.
    struct StatValueConstraints
    {
        static void DeclareFields(FieldList& fields);

        int statValueMin = -1, statValueMax = 999;
        int secondaryValueMin = -1, secondaryValueMax = 999;
        bool allowSameValues = true;
    };

    static void DeclareFields(FieldList& fields);

    /// How the header shows it.
    std::shared_ptr<const VYKObjectiveHeaderDisplayBaseSO> objectiveHeaderDisplaySO;

    /// What it counts; empty when it has no name.
    Phrase GetTrackedStatDisplayName() const;
    bool CanBeAchievedThisDeal() const;

    // For the tools that draw up and check the lists of objectives
    /// The deal must have metadata.
    bool requiresMetadata() const { return _requiresMetadata; }
    virtual void ReportSchedulerMessages(std::string& /*messages*/, bool /*tutorialObjectives*/) const {}
    /// What is wrong with the values; empty when nothing is.
    virtual std::string ValidateStatValues(int statValue, int statSecondaryValue, const std::string& stringValue,
        int objectiveType, bool isTutorial, const std::string& runtimeMetadata) const;
    virtual std::string UpdateStatValues(int& /*statValue*/, int& /*secondaryStatValue*/, std::string& /*stringValue*/,
        int& /*dealSeed*/, int /*objectiveType*/, bool /*isTutorialObjective*/,
        const std::string& /*dealMetadata*/) const
    {
        return {};
    }

private:
    LocKey trackedStatDisplayName{};
    bool _requiresMetadata = false;
    StatValueConstraints statConstraints;
};

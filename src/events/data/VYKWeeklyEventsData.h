#pragma once

#include <map>
#include <string>
#include <vector>

#include "events/data/VYKWeeklyEventDefinition.h"
#include "events/data/VYKWeeklyEventsObjectives.h"
#include "events/data/WeeklyEventsSagaMapBadgeNodeConfig.h"
#include "events/objectives/VYKObjectiveGoal.h"

/// All that a game's designers say of its weekly events.
///
/// What is missing is logged and comes as null or an empty text.
class VYKWeeklyEventsData : public DataObject
{
public:
    using BadgeStatus = VYKWeeklyEventBadgeStatus;

    static void DeclareFields(FieldList& fields);

    /// By the week of the year, from 0 to 52.
    std::vector<VYKWeeklyEventDefinition> eventDefinitions;

    // Objectives, by their kind
    int GetObjectiveTypeCount() const { return static_cast<int>(allEventObjectives.size()); }
    const std::vector<VYKDealObjective>* GetTutorialDealObjectives(int dealType) const;
    const std::vector<VYKDealObjective>* GetAllDealObjectives(int dealType) const;
    const std::vector<VYKDealObjective>* GetEasyDealObjectives(int dealType) const;
    std::shared_ptr<const VYKObjectiveGoal> GetObjectiveGoalFromGoalID(int goalID) const;

    // What else is known of a deal
    virtual void LoadDealMetadata();
    virtual bool HasMetadata(int dealNumber, int objectiveType) const;
    virtual std::string GetMetadata(int dealNumber, int objectiveType) const;

    // Badges. Where a status has no look of its own, that of another one serves.
    virtual const WeeklyEventsSagaMapBadgeNodeConfig& GetSagaMapBadgeNodeConfig() const
    {
        return sagaMapBadgeNodeConfig;
    }
    SpritePtr GetBadgeBorderSpriteForStatus(BadgeStatus status) const;
    SpritePtr GetBadgeBorderShadowForStatus(BadgeStatus status) const;
    SpritePtr GetBadgePathFillOutlineForStatus(BadgeStatus status) const;
    SpritePtr GetBadgeLockedImageForStatus(BadgeStatus status) const;
    bool ShouldRecolorBadge(BadgeStatus status, bool locked) const;
    bool ShouldRecolorBorder(BadgeStatus status) const;
    Color GetBadgeColorForStatus(BadgeStatus status, bool locked) const;
    Color GetBorderColorForStatus(BadgeStatus status) const;

protected:
    virtual const VYKWeeklyEventsObjectives* GetEventObjectives(int dealType) const;

private:
    using BadgeConfig = WeeklyEventsSagaMapBadgeConfig;

    SpritePtr GetSprite(BadgeStatus status, SpritePtr BadgeConfig::*sprite, BadgeStatus fallback) const;

    std::vector<std::shared_ptr<const VYKObjectiveGoal>> objectiveGoalsLibrary, objectiveGoalsWithoutAutoComplete;
    std::vector<VYKWeeklyEventsObjectives> allEventObjectives;
    /// For each kind of objective a text file: a deal's number, a tab, and what is known of it.
    std::vector<KVNStringBackedTextAsset> dealMetadataFilePaths;
    std::vector<std::map<int, std::string>> dealMetadata;
    WeeklyEventsSagaMapBadgeNodeConfig sagaMapBadgeNodeConfig;
};

/*
 * Names the members of the badge settings for the data system and looks up the look that belongs
 * to a badge status. The node's settings own the list of looks, and each look carries the status
 * it is for, so the lookup compares statuses and doesn't depend on the order of the list.
 */
#include "events/data/WeeklyEventsSagaMapBadgeNodeConfig.h"

#include "core/flow/KVNLogger.h"
#include "engine/data/Fields.h"

void WeeklyEventsSagaMapBadgeNodeConfig::DeclareFields(FieldList& fields)
{
    using Config = WeeklyEventsSagaMapBadgeNodeConfig;
    fields.Add("sagaMapBadgeConfigs", &Config::sagaMapBadgeConfigs);
    fields.Add("dimmerFadeInDuration", &Config::dimmerFadeInDuration);
    fields.Add("badgeFadeInDuration", &Config::badgeFadeInDuration);
    fields.Add("badgeAppearDuration", &Config::badgeAppearDuration);
    fields.Add("holdDuration", &Config::holdDuration);
    fields.Add("moveToTabDuration", &Config::moveToTabDuration);
    fields.Add("badgeFadeOutDuration", &Config::badgeFadeOutDuration);
    fields.Add("dimmerAlpha", &Config::dimmerAlpha);
    fields.Add("appearTweenElasticity", &Config::appearTweenElasticity);
    fields.Add("minimumBadgeScale", &Config::minimumBadgeScale);
}

void WeeklyEventsSagaMapBadgeConfig::DeclareFields(FieldList& fields)
{
    using Config = WeeklyEventsSagaMapBadgeConfig;
    fields.Add("badgeStatus", &Config::badgeStatus);
    fields.Add("mapBadgeBorderSprite", &Config::mapBadgeBorderSprite);
    fields.Add("mapBadgePathFillSprite", &Config::mapBadgePathFillSprite);
    fields.Add("mapBadgeLockedSprite", &Config::mapBadgeLockedSprite);
    fields.Add("mapBadgeBorderShadow", &Config::mapBadgeBorderShadow);
    fields.Add("badgeColor", &Config::badgeColor);
    fields.Add("badgeRecolorMode", &Config::badgeRecolorMode);
    fields.Add("shouldRecolorBorder", &Config::shouldRecolorBorder);
}

// The result points into `sagaMapBadgeConfigs`, so it is valid only until that vector is changed
// or destroyed.
const WeeklyEventsSagaMapBadgeConfig* WeeklyEventsSagaMapBadgeNodeConfig::GetBadgeConfigForBadgeStatus(
    VYKWeeklyEventBadgeStatus status) const
{
    // The first match wins: if two entries have the same status, the second is never returned.
    for (const WeeklyEventsSagaMapBadgeConfig& config : sagaMapBadgeConfigs)
        if (config.badgeStatus == status)
            return &config;
    // `NONE` is looked up like the others, but finding nothing for it is a normal answer and stays
    // out of the log.
    if (status != VYKWeeklyEventBadgeStatus::NONE)
        KVNLogger::LogErrorFormat("Badge Config could not be found for badge status: {0}. Did you forget to assign it "
                                  "in the inspector?",
            NameOf(status));
    return nullptr;
}

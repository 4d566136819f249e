#pragma once

#include <array>
#include <vector>

#include "engine/basics/Values.h"
#include "engine/pictures/Sprite.h"
#include "events/data/VYKWeeklyEventTypes.h"

class FieldList;
struct WeeklyEventsSagaMapBadgeConfig;

/// What badges look like on the map, and how the player gets one.
struct WeeklyEventsSagaMapBadgeNodeConfig
{
    /// Which badges take the colour of their status.
    enum class BadgeRecolorMode
    {
        NoRecolor,
        RecolorLocked,
        RecolorUnlocked,
        RecolorBoth
    };

    static void DeclareFields(FieldList& fields);

    std::vector<WeeklyEventsSagaMapBadgeConfig> sagaMapBadgeConfigs;
    // How a new badge shows itself, in seconds
    float dimmerFadeInDuration = 0.15f, badgeFadeInDuration = 0.3f, badgeAppearDuration = 0.6f, holdDuration = 1.35f;
    float moveToTabDuration = 0.6f, badgeFadeOutDuration = 0.3f;
    float dimmerAlpha = 0.7f, appearTweenElasticity = 2, minimumBadgeScale = 0.05f;

    /// Null when there is none, which is logged unless the status is `NONE`.
    const WeeklyEventsSagaMapBadgeConfig* GetBadgeConfigForBadgeStatus(VYKWeeklyEventBadgeStatus status) const;
};

constexpr auto NamesOf(WeeklyEventsSagaMapBadgeNodeConfig::BadgeRecolorMode)
{
    using enum WeeklyEventsSagaMapBadgeNodeConfig::BadgeRecolorMode;
    return std::to_array<EnumName<WeeklyEventsSagaMapBadgeNodeConfig::BadgeRecolorMode>>({{NoRecolor, "NoRecolor"},
        {RecolorLocked, "RecolorLocked"}, {RecolorUnlocked, "RecolorUnlocked"}, {RecolorBoth, "RecolorBoth"}});
}

/// The look of one badge status.
struct WeeklyEventsSagaMapBadgeConfig
{
    static void DeclareFields(FieldList& fields);

    VYKWeeklyEventBadgeStatus badgeStatus = VYKWeeklyEventBadgeStatus::FirstBadge;
    SpritePtr mapBadgeBorderSprite, mapBadgePathFillSprite, mapBadgeLockedSprite, mapBadgeBorderShadow;
    Color badgeColor = Color::clear;
    WeeklyEventsSagaMapBadgeNodeConfig::BadgeRecolorMode badgeRecolorMode{};
    bool shouldRecolorBorder = false;
};

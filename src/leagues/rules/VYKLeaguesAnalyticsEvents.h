#pragma once

#include "analytics/events/KVNEventBases.h"

/// What the leagues tell the game's makers.
namespace VYKLeaguesAnalyticsEvents
{
using namespace KVNNamedEvents;

// clang-format off
struct VYKLeaguesAdvanceEvent : TdOnly<"LeaguesAdvance"> {};
struct VYKLeaguesHubShowEvent : FlurryAndTd<"LeaguesHubShow"> {};
struct VYKLeaguesFTUEShowEvent : FlurryAndTd<"LeaguesFTUEShow"> {};
struct VYKLeaguesLevelUpShownEvent : FlurryAndTd<"LeaguesLevelUpShown"> {};
struct VYKLeaguesLevelUpClickEvent : FlurryAndTd<"LeaguesLevelUpClick"> {};
// clang-format on
}  // namespace VYKLeaguesAnalyticsEvents

#pragma once

#include "analytics/events/KVNEventBases.h"

class NimbrelUserSettings;

// The chapter of the catalogue on daily challenges.
namespace NimbrelAnalyticsEvents
{
using namespace KVNNamedEvents;

// clang-format off
struct DailyChallengeShowDailyDeals : TdOnly<"ShowDailyDeals"> {};
struct DailyChallengeFTUEDaily : TdOnly<"FTUE_Daily"> {};
struct DailyChallengeFirstPlayPrompt : TdOnly<"DailyPromptFirstTime"> {};
struct DailyChallengeFirstPlayPromptYes : TdOnly<"DailyPromptFirstTime_Played"> {};
struct DailyChallengeFirstPlayPromptNo : TdOnly<"DailyPromptFirstTime_Dismissed"> {};
struct DailyChallengeNotificationPrompt1 : TdOnly<"NotificationPrompt1DC"> {};
struct DailyChallengeNotificationPrompt1Yes : TdOnly<"NotificationPrompt1DCYes"> {};
struct DailyChallengeNotificationPrompt2 : TdOnly<"NotificationPrompt2DC"> {};
struct DailyChallengeNotificationPrompt2Yes : TdOnly<"NotificationPrompt2DCYes"> {};
struct DailyChallengeNotificationPrompt3 : TdOnly<"NotificationPrompt3DC"> {};
struct DailyChallengeNotificationPrompt3Yes : TdOnly<"NotificationPrompt3DCYes"> {};
struct DailyChallengeEnteredFromDailyNotification : TdOnly<"EnteredFromDailyNotification"> {};
struct DailyChallengeBronzeTrophyEarned : TdOnly<"EarnedBronzeTrophy"> {};
struct DailyChallengeSilverTrophyEarned : TdOnly<"EarnedSilverTrophy"> {};
struct DailyChallengeGoldTrophyEarned : TdOnly<"EarnedGoldTrophy"> {};
// clang-format on

/// A daily board was dealt, with the settings as they are now.
struct DailyChallengeGameDealt : KVNFlurryTdDetailsEvent
{
    explicit DailyChallengeGameDealt(const NimbrelUserSettings& settings);
};

struct DailyChallengeNotificationsEnabled : KVNTdDetailsEvent
{
    /// The source tells where the reminders were switched on.
    explicit DailyChallengeNotificationsEnabled(const std::string& source);
};
}  // namespace NimbrelAnalyticsEvents

/*
 * Builds the two daily challenge events that carry data. Dealing a board reports a set of settings
 * as Flurry parameters, read in the constructor, so later changes don't reach the event; switching
 * on notifications reports its source as a column.
 */
#include "analytics/events/NimbrelDailyChallengeEvents.h"

#include "content/NimbrelUserSettings.h"

namespace NimbrelAnalyticsEvents
{
DailyChallengeGameDealt::DailyChallengeGameDealt(const NimbrelUserSettings& settings)
    : KVNFlurryTdDetailsEvent("DailyDealDealt")
{
    const auto setSwitch = [this](const char* name, bool isOn) { flurryParameters.Set(name, isOn ? "On" : "Off"); };
    flurryParameters.Set("orientation", std::string(NameOf(settings.screenOrientation)));
    setSwitch("music", settings.isMusicEnabled);
    setSwitch("sounds", settings.areSoundsEnabled);
    setSwitch("hardMode", settings.isHardMode);
    // A left-handed player is reported as "Off".
    setSwitch("rightHanded", settings.handednessPreference == KVNHandedness::Right);
}

DailyChallengeNotificationsEnabled::DailyChallengeNotificationsEnabled(const std::string& source)
    : KVNTdDetailsEvent("TurnedOnDailyNotifications")
{
    ownColumns.Set("parameter_activation_type", source);
}
}  // namespace NimbrelAnalyticsEvents

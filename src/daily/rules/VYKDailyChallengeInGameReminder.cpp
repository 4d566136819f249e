/*
 * Decides whether today's reminder box is due, shows it and remembers the date, so that the player
 * meets it once a day at most. The decision reads the manager's notification schedule and the
 * device's clock. The date is saved, so a restart doesn't bring the box back.
 */
#include "daily/rules/VYKDailyChallengeInGameReminder.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "presentation/screens/KVNMessageBoxConfig.h"
#include "presentation/screens/KVNUIManager.h"

namespace
{
constexpr std::string_view LAST_DISPLAYED_KEY = "LastDisplayedDate";

void PlayLatestDay()
{
    KVNUIManager::instance()->DismissAllViewsImmediately();
    DailyChallenges().PlayDailyChallengeGame(DailyChallenges().GetFurthestPlayableDateInTheFuture());
}
}  // namespace

bool VYKDailyChallengeInGameReminder::AttemptToShow()
{
    if (!ShouldShow())
        return false;
    Show();
    return true;
}

bool VYKDailyChallengeInGameReminder::ShouldShow() const
{
    const VYKDailyChallengeManager& manager = DailyChallenges();
    const KVNDateTime now = KVNDateTime::Now(), today = now.Date();
    // Having opened the calendar today counts as much as having seen the box.
    if (lastDisplayedDate == today || manager.uiLastShown().Date() == today)
        return false;
    // With the reminder set for 20:00, the box may still come at 20:00 sharp but not later.
    if (!manager.IsNotificationScheduledForDate(today) || now > manager.GetNotificationTimeForDate(today))
        return false;
    // A win today doesn't rule the box out when the playable window reaches beyond today, because
    // its yes button deals the window's last day.
    return !manager.HasChallengeBeenCompleted(today) || manager.GetFurthestPlayableDateInTheFuture() != today;
}

void VYKDailyChallengeInGameReminder::Show()
{
    KVNUIManager::instance()->ShowMessageBox({.headerText = LocKey::VYK_DAILY_CHALLENGE_IN_GAME_REMINDER_TITLE,
        .bodyText = DailyChallenges().jeweledCrownReminderMessageBoxBodyText(),
        .iconResourceName = DailyChallenges().jeweledCrownMessageBoxIcon(),
        .button1Text = LocKey::VYK_DAILY_CHALLENGE_IN_GAME_REMINDER_NO,
        .button1Color = KVNMessageBoxConfig::GREY,
        .button2Text = LocKey::VYK_DAILY_CHALLENGE_IN_GAME_REMINDER_YES,
        .button2Color = KVNMessageBoxConfig::GREEN,
        .button2Action = PlayLatestDay});
    lastDisplayedDate = KVNDateTime::Today();
}

void VYKDailyChallengeInGameReminder::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetDateTime(LAST_DISPLAYED_KEY, lastDisplayedDate);
}

void VYKDailyChallengeInGameReminder::LoadMyData(KVNIStorageReader& reader)
{
    lastDisplayedDate = reader.GetDateTime(LAST_DISPLAYED_KEY, {});
}

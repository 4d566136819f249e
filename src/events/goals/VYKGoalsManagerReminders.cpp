// VYKGoalsManager's chapter on the reminders that players get while they stay away.

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNAppManager.h"
#include "core/phone/KVNDevice.h"
#include "events/goals/VYKDailyGoalsNotificationPrompt.h"
#include "events/goals/VYKGoalsManager.h"
#include "services/notifications/KVNNotificationManager.h"
#include "standard/boxes/VYKMessageBoxController.h"
#include "standard/ui/VYKStandardUIManager.h"

namespace
{
struct Reminder
{
    // Counted from the day before the next goal refresh, so 1 lands on the day of that refresh.
    int days;
    LocKey body;
};

// The order counts: an entry is paired with the request code at the same position, so a new entry
// is only scheduled if GetNotificationRequestCodes has a code for it.
constexpr std::array REMINDERS = {
    Reminder{1, LocKey::VYK_GOAL_NOTIFICATION_D1_BODY},
    Reminder{2, LocKey::VYK_GOAL_NOTIFICATION_D2_BODY},
    Reminder{3, LocKey::VYK_GOAL_NOTIFICATION_D3_BODY},
    Reminder{7, LocKey::VYK_GOAL_NOTIFICATION_D7_BODY},
    Reminder{30, LocKey::VYK_GOAL_NOTIFICATION_D30_BODY},
};

/// Makes no sound.
constexpr int CHANNEL_IMPORTANCE = 2;
}  // namespace

std::unique_ptr<VYKDailyGoalsNotificationPrompt> VYKGoalsManager::CreateDailyGoalsNotificationPromptObject()
{
    return std::make_unique<VYKDailyGoalsNotificationPrompt>();
}

// The channel bears the same ID that ScheduleLocalNotificationsIfNeeded puts on its reminders and
// lists the same request codes, so the two have to change together.
void VYKGoalsManager::RegisterNotificationChannel()
{
    if (const auto notifications = KVNNotificationManager::instance())
        notifications->RegisterNotificationChannel(std::make_shared<KVNNotificationChannel>(NOTIFICATION_CHANNEL_ID,
            Get(LocKey::VYK_GOALS), Get(LocKey::VYK_DAILY_GOALS), CHANNEL_IMPORTANCE, GetNotificationRequestCodes()));
}

/// The player may have switched them off in the system's settings.
void VYKGoalsManager::VerifyNotificationEligibility()
{
    const auto notifications = KVNNotificationManager::instance();
    // Without a notification manager the permission counts as missing, and the setting goes off as
    // well.
    if (!_goalNotificationsEnabled || (notifications && notifications->localNotificationsEnabled()))
        return;
    _goalNotificationsEnabled = false;
    if (const auto ui = VYKStandardUIManager::vykInstance())
        ui->RefreshSettingsMenu();
}

// Cancelling comes first, so that a second call replaces the old reminders instead of adding to
// them. With the setting off, scheduling returns early and only the cancelling takes effect.
void VYKGoalsManager::RefreshNotifications()
{
    if (const auto notifications = KVNNotificationManager::instance())
        notifications->CancelLocalNotifications(GetNotificationRequestCodes());
    ScheduleLocalNotificationsIfNeeded();
}

void VYKGoalsManager::ScheduleLocalNotificationsIfNeeded()
{
    const auto notifications = KVNNotificationManager::instance();
    if (!_goalNotificationsEnabled || !IsGoalsEnabled() || !notifications)
        return;

    // Counts from the goal day, not from the clock. If the next refresh falls on 10 May, this is 9
    // May at notificationHour; the reminder for day 1 then fires on 10 May and the one for day 30
    // on 8 June.
    const KVNDateTime today = GetNextRefreshDate().Date() - std::chrono::days(1) + std::chrono::hours(notificationHour);
    const std::vector<int> requestCodes = GetNotificationRequestCodes();
    // The shorter list sets the limit, so too few codes drop the last reminders rather than read
    // past the end.
    for (std::size_t index = 0; index < std::min(REMINDERS.size(), requestCodes.size()); ++index)
        notifications->ScheduleLocalNotification({.requestCode = requestCodes[index],
            .notificationChannelID = NOTIFICATION_CHANNEL_ID,
            .title = Get(LocKey::VYK_DAILY_CHALLENGE_NOTIFICATION_TITLE),
            .body = Format(REMINDERS[index].body, VYKStandardUIManager::AppTitle()),
            .actionTitle = Get(LocKey::VYK_DAILY_CHALLENGE_NOTIFICATION_ACTION),
            .fireDate = today + std::chrono::days(REMINDERS[index].days),
            .userInfo = {{{NOTIFICATION_FLAG, true}}}});
}

void VYKGoalsManager::SetGoalNotificationsEnabled(bool enabled)
{
    // Switching on does not set the flag here: permission is asked for first, and the answer
    // decides.
    if (enabled)
        return EnableDailyGoalNotifications({}, /*onlyEnableIfPermissionGranted*/ true);
    // Cleared before the refresh, which would otherwise schedule the reminders anew.
    _goalNotificationsEnabled = false;
    RefreshNotifications();
}

// Both ways end in onAnswer. With onlyEnableIfPermissionGranted the notification manager supplies
// the answer, and without a manager it is no. Otherwise the answer is yes at once, and nobody is
// asked.
void VYKGoalsManager::EnableDailyGoalNotifications(
    std::function<void(bool)> onRequestProcessed, bool onlyEnableIfPermissionGranted)
{
    const auto onAnswer = WhileAlive(this,
        [this, onRequestProcessed = std::move(onRequestProcessed)](bool areAllowed)
        {
            // When reminders are on already, neither answer changes the flag or opens the prompt.
            if (!_goalNotificationsEnabled)
                areAllowed ? TurnNotificationsOn() : ShowNotificationSettingsPrompt();
            // The caller hears the first answer. It stays false even if the player then says yes
            // in the settings prompt.
            if (onRequestProcessed)
                onRequestProcessed(areAllowed);
        });
    const auto notifications = KVNNotificationManager::instance();
    if (onlyEnableIfPermissionGranted && notifications)
        notifications->RegisterForLocalNotifications(onAnswer);
    else
        onAnswer(!onlyEnableIfPermissionGranted);
}

void VYKGoalsManager::TurnNotificationsOn()
{
    _goalNotificationsEnabled = true;
    RefreshNotifications();
}

void VYKGoalsManager::ShowNotificationSettingsPrompt()
{
    const auto ui = VYKStandardUIManager::vykInstance();
    if (!ui)
        return;
    // The flag goes on before the menu is refreshed, so that the menu can show it, and before the
    // system has given permission. If that is still missing at the next
    // VerifyNotificationEligibility, the flag goes off again.
    const auto openSettings = [this, ui]
    {
        TurnNotificationsOn();
        ui->RefreshSettingsMenu();
        OpenAppNotificationsPage();
    };
    ui->ShowView(ui->CreateMessageBox()
                     .SetTitle(LocKey::VYK_ALLOW_NOTIFICATIONS_TITLE)
                     .SetMainText(LocKey::VYK_ALLOW_NOTIFICATIONS_MESSAGE)
                     .SetImage("img_messagebox_warning")
                     .SetButton1(
                         LocKey::VYK_NO_THANKS, [ui] { ui->RefreshSettingsMenu(); }, ButtonColor::Red)
                     .SetButton2(LocKey::VYK_YES, WhileAlive(this, openSettings), ButtonColor::Green));
}

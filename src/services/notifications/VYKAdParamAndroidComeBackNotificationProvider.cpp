/*
 * Schedules the come-back reminders from a small table, with days and an on/off switch read from
 * the ad parameters. The constructor registers the channel, fills in missing messages and
 * subscribes to the arrival of the parameters. That event sets adParamsReady and runs the first
 * refresh; earlier refreshes return without effect. Each refresh cancels all the table's request
 * codes and then schedules afresh, so repeating it leaves no duplicates.
 */
#include "services/notifications/VYKAdParamAndroidComeBackNotificationProvider.h"

#include "ads/KVNAdManager.h"
#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "services/notifications/KVNNotificationManager.h"

using Provider = VYKAdParamAndroidComeBackNotificationProvider;

namespace
{
struct Reminder
{
    int requestCode;
    int dayId;
    const char* daysAdParamKey;
    int defaultDays;
    LocKey defaultMessage;
};

// The index of a row is also the index of its text in messages, so a new row needs a larger array
// there too. The Day1 to Day3 in the keys are the reminders' IDs, not numbers of days.
constexpr std::array REMINDERS = {
    Reminder{7, 1, "ComeBackNotificationsDay1", 14, LocKey::VYK_COME_BACK_NOTIFICATION_MESSAGE_1},
    Reminder{8, 2, "ComeBackNotificationsDay2", 28, LocKey::VYK_COME_BACK_NOTIFICATION_MESSAGE_2},
    Reminder{9, 3, "ComeBackNotificationsDay3", 60, LocKey::VYK_COME_BACK_NOTIFICATION_MESSAGE_3},
};

constexpr const char* AD_PARAMS_COME_BACK_NOTIFICATIONS_ENABLED_KEY = "ComeBackNotificationsEnabled";
constexpr std::chrono::hours TIME_OF_DAY{19};
/// The days come from outside, and must not lead out of the calendar.
constexpr int MAX_DAYS = 100 * 365;
}  // namespace

std::string Provider::VYKComeBackNotificationChannel::channelName() const
{
    return FormatText("{0} Notifications", appName);
}

std::string Provider::VYKComeBackNotificationChannel::channelDescription() const
{
    return FormatText("Notifications for {0}", appName);
}

// Read from the table, so that cancelling by channel covers each reminder that can be scheduled.
std::vector<int> Provider::VYKComeBackNotificationChannel::channelRequestCodes() const
{
    std::vector<int> codes;
    for (const Reminder& reminder : REMINDERS)
        codes.push_back(reminder.requestCode);
    return codes;
}

Provider::VYKAdParamAndroidComeBackNotificationProvider(
    std::string appName, Ref<KVNAdManager> adManager, std::string message1, std::string message2, std::string message3)
    : appName(std::move(appName)),
      adManager(adManager), messages{std::move(message1), std::move(message2), std::move(message3)}
{
    // Without the ad manager no channel is registered and no callback is subscribed;
    // RefreshComeBackNotifications checks the member again and returns.
    if (!adManager)
    {
        KVNLogger::LogError("KVNAdParamAndroidComeBackNotificationService has not been properly initialized. "
                            "AdManager provided was null.");
        return;
    }
    // The qualified name settles the call on this class's channel; during construction an override
    // in a derived class could not be reached anyway.
    if (const auto notifications = KVNNotificationManager::instance())
        notifications->RegisterNotificationChannel(Provider::notificationChannel());
    for (std::size_t index = 0; index < REMINDERS.size(); ++index)
        if (messages[index].empty())
            messages[index] = Get(REMINDERS[index].defaultMessage);
    // Comes last, so that the channel and the messages are ready whenever the callback runs.
    adManager->RegisterOnAdParamsReadyCB(this, &Provider::OnAdParamsReady);
}

KVNNotificationChannelPtr Provider::notificationChannel()
{
    // Made once and then shared: the Android service knows a channel by its object, so a new one
    // each time would be registered again.
    if (!_notificationChannel)
        _notificationChannel = std::make_shared<VYKComeBackNotificationChannel>(appName);
    return _notificationChannel;
}

void Provider::OnAdParamsReady()
{
    adParamsReady = true;
    RefreshComeBackNotifications();
}

void Provider::RefreshComeBackNotifications()
{
    const auto notifications = KVNNotificationManager::instance();
    if (!adParamsReady || !adManager || !notifications)
        return;

    // Comes before the switch is read, so that turning the reminders off remotely also removes
    // those scheduled in an earlier run.
    notifications->CancelLocalNotifications(notificationChannel()->channelRequestCodes());
    if (!adManager->GetAdParamBool(AD_PARAMS_COME_BACK_NOTIFICATIONS_ENABLED_KEY, true))
        return;
    for (std::size_t index = 0; index < REMINDERS.size(); ++index)
    {
        const Reminder& reminder = REMINDERS[index];
        ScheduleComeBackNotification(reminder.requestCode, reminder.dayId,
            adManager->GetAdParamInt(reminder.daysAdParamKey, reminder.defaultDays), messages[index]);
    }
}

void Provider::ScheduleComeBackNotification(int requestCode, int dayId, int days, const std::string& message)
{
    // The old reminder is already cancelled at this point, so a negative or too large number of
    // days leaves this one off and the others untouched.
    if (days < 0 || days > MAX_DAYS)
        return;
    // From 3 March, 14 days lead to 17 March at 19:00. With 0 days a refresh at 18:00 schedules
    // for the same evening, and one at 20:00 returns below.
    const KVNDateTime fireDate = KVNDateTime::Today() + std::chrono::days(days) + TIME_OF_DAY;
    if (fireDate <= KVNDateTime::Now())
        return;
    // The manager must exist here, which RefreshComeBackNotifications has checked. The day ID
    // travels in userInfo and tells which of the reminders was tapped.
    KVNNotificationManager::instance()->ScheduleLocalNotification({.requestCode = requestCode,
        .notificationChannelID = notificationChannel()->channelID(),
        .title = appName,
        .body = message,
        .badgeCount = 0,
        .fireDate = fireDate,
        .userInfo = {{{COMEBACK_NOTIFICATION_DAY_ID_FIELD, dayId}}}});
}

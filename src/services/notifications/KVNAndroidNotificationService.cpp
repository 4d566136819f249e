/*
 * Translates the game's notification calls into calls on the native Android service, and leaves
 * the scheduling itself to that. The constructor fetches the native service once, and the methods
 * that use it check for null first. Channels registered here are remembered, because
 * CancelAllLocalNotifications finds its request codes through them; they must therefore be
 * registered before it is called. On systems that need a runtime permission, asking for it runs as
 * a routine on the host component.
 */
#include "services/notifications/KVNAndroidNotificationService.h"

#include <nlohmann/json.hpp>

#include "core/flow/KVNLogger.h"
#include "core/time/KVNCalendar.h"
#include "device/AndroidBuild.h"
#include "device/services/KVNNotificationServices.h"
#include "device/services/NotificationPermission.h"
#include "engine/scene/Component.h"
#include "services/notifications/KVNNotification.h"

namespace
{
constexpr const char* NATIVE_MANAGER_CLASS_NAME = "com.zentrova.kvnnotificationutils.KVNNotificationServices";
constexpr int MIN_ANDROID_SDK_LEVEL_WITH_CHANNELS = 26;

// Gives an empty string for no entries, where dumping an untouched json value would give "null".
// Otherwise the entries become one object in their own order: comeBackNotificationDay with 1 gives
// {"comeBackNotificationDay":1}.
std::string ToJsonOrNothing(const Columns& userInfo)
{
    if (userInfo.entries.empty())
        return {};
    nlohmann::ordered_json json;
    for (const auto& entry : userInfo.entries)
        std::visit([&](const auto& value) { json[entry.first] = value; }, entry.second);
    return json.dump();
}

// The callback is taken by value, so the routine owns it across the frames it waits.
Routine RequestPermission(NotificationRequestCallback callback)
{
    using enum NotificationPermission::Status;
    NotificationPermission::Request();
    // Looks again each frame, without a time limit, until the request is no longer pending. Any
    // outcome other than Allowed reaches the callback as false.
    while (NotificationPermission::status() == RequestPending)
        co_await NextFrame();
    if (callback)
        callback(NotificationPermission::status() == Allowed);
}
}  // namespace

KVNAndroidNotificationService::KVNAndroidNotificationService(Component& routineHost)
    : routineHost(routineHost), nativeNotificationService(KVNNotificationServices::instance())
{
    if (!nativeNotificationService)
        KVNLogger::LogErrorFormat(
            "Failed to get the Android Notification Manager!\nThere is no class {0}", NATIVE_MANAGER_CLASS_NAME);
}

void KVNAndroidNotificationService::CreateNotificationChannel(const KVNNotificationChannelPtr& channel)
{
    // Compares the pointers, not the IDs: a second object with the same channel ID counts as
    // another channel.
    if (!nativeNotificationService || !channel || std::ranges::count(openChannels, channel) > 0)
        return;
    // Also where the system has no channels: their request codes are how all reminders are found again.
    openChannels.push_back(channel);
    if (AndroidBuild::SDK_INT() >= MIN_ANDROID_SDK_LEVEL_WITH_CHANNELS)
        nativeNotificationService->createNotificationChannel(
            channel->channelID(), channel->channelName(), channel->channelDescription(), channel->channelImportance());
}

// An exception from the native call counts as disabled, so a caller gets an answer in any case.
bool KVNAndroidNotificationService::localNotificationsEnabled() const
{
    try
    {
        return nativeNotificationService && nativeNotificationService->areAppNotificationsEnabled();
    }
    catch (const std::exception&)
    {
        KVNLogger::LogError("Could not check if Android notifications are enabled");
        return false;
    }
}

void KVNAndroidNotificationService::ScheduleLocalNotification(const KVNNotification& notification)
{
    if (!nativeNotificationService)
        return;
    // The fire date is local time, so it is turned into universal time before it becomes
    // milliseconds since the epoch. NoRepeat arrives as an interval of 0.
    nativeNotificationService->scheduleNotification(MillisecondsSinceEpoch(notification.fireDate.ToUniversalTime()),
        KVNNotification::RepeatIntervalToMilliseconds(notification.interval), notification.requestCode,
        notification.notificationID, notification.notificationChannelID, notification.title, notification.body,
        notification.body, notification.iconName, notification.largeIconName, ToJsonOrNothing(notification.userInfo));
}

void KVNAndroidNotificationService::CancelLocalNotifications(const std::vector<int>& requestCodes)
{
    if (nativeNotificationService)
        for (const int requestCode : requestCodes)
            nativeNotificationService->cancelNotification(requestCode);
}

// Goes by the codes that the channels list, not by what was scheduled. With the come-back channel
// registered it cancels 7, 8 and 9; a notification whose code no registered channel lists stays.
void KVNAndroidNotificationService::CancelAllLocalNotifications()
{
    for (const KVNNotificationChannelPtr& channel : openChannels)
        CancelLocalNotifications(channel->channelRequestCodes());
}

void KVNAndroidNotificationService::ClearAllLocalNotifications()
{
    if (nativeNotificationService)
        nativeNotificationService->clearAllNotifications();
}

void KVNAndroidNotificationService::RegisterForLocalNotifications(NotificationRequestCallback callback)
{
    // From level 33 the player has to be asked, and the answer comes through the routine. Below
    // that the base calls back at once with the present setting.
    if (AndroidBuild::SDK_INT() >= MIN_ANDROID_SDK_LEVEL_NOTIFICATION_PERMISSION_REQUIRED)
        routineHost.StartRoutine(RequestPermission(std::move(callback)));
    else
        KVNLocalNotificationServiceBase::RegisterForLocalNotifications(std::move(callback));
}

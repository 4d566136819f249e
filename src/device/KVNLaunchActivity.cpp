/*
 * Hands over what a notification carried, from the alarm that was tapped or else from the phone's
 * stored payload.
 */
#include "device/KVNLaunchActivity.h"

#include <utility>

#include "device/services/KVNNotificationServices.h"
#include "engine/basics/Console.h"

std::string KVNLaunchActivity::TakeNotificationData()
{
    Phone& phone = Phone::instance();
    // The tap is used up even if no alarm matches; then the payload is the fallback.
    if (const std::optional<int> requestCode = std::exchange(phone.tappedNotification, {}))
    {
        for (const KVNNotificationServices::Alarm& alarm : KVNNotificationServices::alarms())
            if (alarm.requestCode == requestCode)
                return alarm.userInfo;
        Console::Error("No notification is scheduled with the request code " + std::to_string(*requestCode));
    }
    return std::exchange(phone.notificationPayload, {});
}

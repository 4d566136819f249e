#pragma once

#include <string>

#include "core/time/KVNDateTime.h"
#include "device/services/Parameters.h"

/// A reminder that the device shows at a set time while the game is closed.
struct KVNNotification
{
    enum class RepeatInterval
    {
        NoRepeat = 0,
        Day = 16,
        Hour = 32,
        Minute = 64,
        Second = 128,
        Week = 256
    };

    static KVNTicks GetRepeatIntervalAsTimeSpan(RepeatInterval interval);
    static std::int64_t RepeatIntervalToMilliseconds(RepeatInterval interval);

    /// Names the alarm: scheduling the same code again replaces it, and it is cancelled by it.
    int requestCode = -1;
    int notificationID = -1;
    std::string notificationChannelID;
    std::string title, body;
    std::string actionTitle;
    std::string iconName = DefaultIconName(), largeIconName = DefaultLargeIconName();
    int badgeCount = 1;
    /// Local time.
    KVNDateTime fireDate = KVNDateTime::Now();
    RepeatInterval interval = RepeatInterval::NoRepeat;
    /// The game gets it back, as JSON, when the player taps the notification.
    Columns userInfo;

private:
    static std::string DefaultIconName();
    static std::string DefaultLargeIconName();
};

/*
 * Turns repeat intervals into durations and milliseconds, and fetches the default icon names from
 * the notification manager.
 */
#include "services/notifications/KVNNotification.h"

#include "services/notifications/KVNNotificationManager.h"

KVNTicks KVNNotification::GetRepeatIntervalAsTimeSpan(RepeatInterval interval)
{
    // The enum's numbers are no durations, so each one is mapped by hand. NoRepeat falls to the
    // default and gives zero.
    switch (interval)
    {
    case RepeatInterval::Second:
        return std::chrono::seconds(1);
    case RepeatInterval::Minute:
        return std::chrono::minutes(1);
    case RepeatInterval::Hour:
        return std::chrono::hours(1);
    case RepeatInterval::Day:
        return std::chrono::days(1);
    case RepeatInterval::Week:
        return std::chrono::weeks(1);
    default:
        return {};
    }
}

std::int64_t KVNNotification::RepeatIntervalToMilliseconds(RepeatInterval interval)
{
    // Dividing two durations leaves a plain number: Day gives 86,400,000.
    return GetRepeatIntervalAsTimeSpan(interval) / std::chrono::milliseconds(1);
}

std::string KVNNotification::DefaultIconName()
{
    return KVNNotificationManager::GetDefaultSmallNotificationIconName();
}

std::string KVNNotification::DefaultLargeIconName()
{
    return KVNNotificationManager::GetDefaultNotificationIconName();
}

/*
 * Gives every notification operation a default, so that a platform's service overrides what it
 * supports and KVNNotificationManager can hold and call it through this one type.
 */
#pragma once

#include <functional>
#include <vector>

struct KVNNotification;

using NotificationRequestCallback = std::function<void(bool notificationsEnabled)>;

/// What a platform does with notifications. As it stands here, it is a platform without any.
class KVNLocalNotificationServiceBase
{
public:
    // The manager destroys its service through a pointer to this base.
    virtual ~KVNLocalNotificationServiceBase() = default;

    virtual int receivedLocalNotificationCount() const { return 0; }
    virtual int scheduledLocalNotificationCount() const { return 0; }
    virtual bool localNotificationsEnabled() const { return false; }

    virtual void ScheduleLocalNotification(const KVNNotification&) {}
    virtual void CancelLocalNotifications(const std::vector<int>& /*requestCodes*/) {}
    virtual void CancelAllLocalNotifications() {}
    virtual void ClearAllLocalNotifications() {}
    // Answers within the call. The check is virtual, so a derived service that falls back on this
    // reports its own setting.
    virtual void RegisterForLocalNotifications(NotificationRequestCallback callback)
    {
        if (callback)
            callback(localNotificationsEnabled());
    }
};

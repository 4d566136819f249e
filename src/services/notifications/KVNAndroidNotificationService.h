#pragma once

#include "services/notifications/KVNLocalNotificationServiceBase.h"
#include "services/notifications/KVNNotificationChannel.h"

class Component;
class KVNNotificationServices;

/// Hands notifications to the maker's library. Without the library it logs one error and does nothing.
class KVNAndroidNotificationService : public KVNLocalNotificationServiceBase
{
public:
    static constexpr int MIN_ANDROID_SDK_LEVEL_NOTIFICATION_PERMISSION_REQUIRED = 33;

    /// The host runs the wait for the permission, and outlives the service.
    explicit KVNAndroidNotificationService(Component& routineHost);

    /// Once for each channel object.
    void CreateNotificationChannel(const KVNNotificationChannelPtr& channel);

    bool localNotificationsEnabled() const override;
    void ScheduleLocalNotification(const KVNNotification& notification) override;
    void CancelLocalNotifications(const std::vector<int>& requestCodes) override;
    /// Those of the channels that were registered in this run.
    void CancelAllLocalNotifications() override;
    void ClearAllLocalNotifications() override;
    void RegisterForLocalNotifications(NotificationRequestCallback callback) override;

private:
    Component& routineHost;
    /// May be null.
    KVNNotificationServices* nativeNotificationService;
    std::vector<KVNNotificationChannelPtr> openChannels;
};

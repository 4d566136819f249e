#pragma once

#include "core/app/KVNSingletonBehaviour.h"
#include "engine/scene/Event.h"
#include "services/notifications/KVNLocalNotificationServiceBase.h"
#include "services/notifications/KVNNotification.h"
#include "services/notifications/KVNNotificationChannel.h"

/// Schedules and cancels local notifications, and asks for the permission to post them. It stores nothing: the system
/// keeps what is scheduled. When the player's local data is deleted all reminders go, and none is scheduled any more.
class KVNNotificationManager : public KVNSingletonManagerBehaviour<KVNNotificationManager>
{
public:
    static constexpr const char* DefaultSmallIconName = "ic_stat_onesignal_default";

    /// The large icon.
    virtual std::string DefaultIconName() const { return {}; }
    static std::string GetDefaultNotificationIconName() { return instance() ? instance()->DefaultIconName() : ""; }
    static std::string GetDefaultSmallNotificationIconName() { return DefaultSmallIconName; }

    /// In every run, before the channel is used.
    void RegisterNotificationChannel(const KVNNotificationChannelPtr& channel);
    void ScheduleLocalNotification(const KVNNotification& notification);
    void ScheduleDebugNotification();
    void CancelLocalNotifications(const std::vector<int>& requestCodes);
    /// Takes those that were delivered out of the tray; the scheduled ones stay.
    void ClearAllLocalNotifications();

    /// Asks for the permission where the system wants that. The callback may come at once, or when the player has
    /// answered.
    void RegisterForLocalNotifications(NotificationRequestCallback callback);
    bool localNotificationsEnabled() { return service().localNotificationsEnabled(); }
    int receivedLocalNotificationCount() { return service().receivedLocalNotificationCount(); }
    int scheduledLocalNotificationCount() { return service().scheduledLocalNotificationCount(); }

    void DoFirstUpdate() override;
    void DoUpdate(KVNTimeVals) override {}

private:
    KVNLocalNotificationServiceBase& service();
    void HandleLocalDataDeleted();

    std::unique_ptr<KVNLocalNotificationServiceBase> localNotificationService;
    bool isLocalDataDeleted = false;
    Subscription localDataDeletion;
};

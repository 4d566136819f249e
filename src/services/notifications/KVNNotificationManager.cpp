/*
 * Passes notification requests to a platform service that service() makes at first use. After
 * local data is deleted, a flag stops further scheduling, while cancelling and clearing still go
 * through.
 */
#include "services/notifications/KVNNotificationManager.h"

#include "core/app/KVNAppManager.h"
#include "services/notifications/KVNAndroidNotificationService.h"

REGISTER_COMPONENT(KVNNotificationManager);

// Empties the tray of delivered notifications at startup, then begins to listen for the deletion
// of local data.
void KVNNotificationManager::DoFirstUpdate()
{
    ClearAllLocalNotifications();
    if (const Ref<KVNAppManager> app = KVNAppManager::instance())
        localDataDeletion = app->onLocalDataDeleted.Subscribe([this] { HandleLocalDataDeleted(); });
}

void KVNNotificationManager::RegisterNotificationChannel(const KVNNotificationChannelPtr& channel)
{
    // Only the Android service knows channels; with another kind the call has no effect.
    if (auto* android = dynamic_cast<KVNAndroidNotificationService*>(&service()))
        android->CreateNotificationChannel(channel);
}

void KVNNotificationManager::ScheduleLocalNotification(const KVNNotification& notification)
{
    if (!isLocalDataDeleted)
        service().ScheduleLocalNotification(notification);
}

void KVNNotificationManager::ScheduleDebugNotification()
{
    // The defaults fill in the rest: request code -1, no repeat, and a fire date of now.
    ScheduleLocalNotification({.title = "Test", .body = "This is a test"});
}

void KVNNotificationManager::CancelLocalNotifications(const std::vector<int>& requestCodes)
{
    service().CancelLocalNotifications(requestCodes);
}

void KVNNotificationManager::ClearAllLocalNotifications()
{
    service().ClearAllLocalNotifications();
}

void KVNNotificationManager::RegisterForLocalNotifications(NotificationRequestCallback callback)
{
    service().RegisterForLocalNotifications(std::move(callback));
}

KVNLocalNotificationServiceBase& KVNNotificationManager::service()
{
    // The manager is the host of the service's routines and also owns the service, so the host
    // outlives it.
    if (!localNotificationService)
        localNotificationService = std::make_unique<KVNAndroidNotificationService>(*this);
    return *localNotificationService;
}

void KVNNotificationManager::HandleLocalDataDeleted()
{
    // Set first, so that nothing can be scheduled again once the cancelling has begun.
    isLocalDataDeleted = true;
    service().CancelAllLocalNotifications();
    ClearAllLocalNotifications();
}

#pragma once

#include <array>
#include <string>

#include "engine/scene/Ref.h"
#include "services/notifications/KVNNotificationChannel.h"

class KVNAdManager;

/// Keeps three reminders scheduled for a player who stays away: after 14, 28 and 60 days, unless the remote
/// configuration says otherwise. Every start moves them on, so a regular player never sees one.
class VYKAdParamAndroidComeBackNotificationProvider : public Referable
{
public:
    static constexpr const char* COMEBACK_NOTIFICATION_DAY_ID_FIELD = "comeBackNotificationDay";

    class VYKComeBackNotificationChannel : public KVNINotificationChannel
    {
    public:
        explicit VYKComeBackNotificationChannel(std::string appName) : appName(std::move(appName)) {}

        std::string channelID() const override { return "ComeBackNotificationChannelID"; }
        std::string channelName() const override;
        std::string channelDescription() const override;
        std::vector<int> channelRequestCodes() const override;
        int channelImportance() const override { return 2; }

    private:
        std::string appName;
    };

    /// An empty message stands for the framework's own.
    VYKAdParamAndroidComeBackNotificationProvider(std::string appName, Ref<KVNAdManager> adManager,
        std::string message1 = {}, std::string message2 = {}, std::string message3 = {});

    void OnAdParamsReady();
    /// Counts from today. Does nothing until the remote configuration has arrived.
    void RefreshComeBackNotifications();

    virtual KVNNotificationChannelPtr notificationChannel();
    /// For the evening, so many days from today. A time that has passed is skipped.
    virtual void ScheduleComeBackNotification(int requestCode, int dayId, int days, const std::string& message);

private:
    std::string appName;
    Ref<KVNAdManager> adManager;
    std::array<std::string, 3> messages;
    bool adParamsReady = false;
    KVNNotificationChannelPtr _notificationChannel;
};

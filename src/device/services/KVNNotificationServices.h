#pragma once

#include <cstdint>
#include <string>
#include <vector>

class FieldList;

/// The maker's notification library, simulated. Its alarms lie in the preferences, so they outlive the program as a
/// phone's do. Nothing is ever displayed: an alarm whose time has passed counts as delivered.
class KVNNotificationServices
{
public:
    struct Alarm
    {
        static void DeclareFields(FieldList& fields);

        /// Milliseconds since 1970, UTC.
        std::int64_t fireTime = 0;
        /// Milliseconds; 0 for once.
        std::int64_t repeatInterval = 0;
        int requestCode = 0;
        std::string channelId, title, body;
        /// JSON, or empty. A tap on the notification hands it to the game.
        std::string userInfo;
    };

    /// Null on a phone without the library.
    static KVNNotificationServices* instance();

    void createNotificationChannel(
        const std::string& id, const std::string& name, const std::string& description, int importance);
    bool areAppNotificationsEnabled();
    /// Replaces the alarm that has this request code.
    void scheduleNotification(std::int64_t fireTime, std::int64_t repeatInterval, int requestCode, int notificationId,
        const std::string& channelId, const std::string& title, const std::string& body, const std::string& longBody,
        const std::string& smallIcon, const std::string& largeIcon, const std::string& userInfo);
    void cancelNotification(int requestCode);
    /// Those that were delivered.
    void clearAllNotifications();

    /// The system's side: what is scheduled or delivered, in the order of scheduling.
    static std::vector<Alarm> alarms();
};

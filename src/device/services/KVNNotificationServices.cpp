/*
 * Simulates the phone's list of alarms, kept as one JSON text in the preferences. Each change
 * reads the whole list with `alarms`, edits that copy and writes it back through `Store`, so no
 * second list in memory can disagree with the stored one. No alarm is ever fired here: whether one
 * was delivered follows from comparing its time with the clock.
 */
#include "device/services/KVNNotificationServices.h"

#include "device/Phone.h"
#include "device/services/NotificationPermission.h"
#include "device/services/RecordSink.h"
#include "engine/Engine.h"
#include "engine/data/Json.h"

namespace
{
using Alarm = KVNNotificationServices::Alarm;

constexpr std::string_view NOTIFICATIONS = "Notifications";
constexpr const char* SCHEDULE_KEY = "Notifications.schedule";

struct Schedule
{
    static void DeclareFields(FieldList& fields) { fields.Add("alarms", &Schedule::alarms); }

    std::vector<Alarm> alarms;
};

void Store(std::vector<Alarm> alarms)
{
    Preferences& preferences = Engine::instance().preferences();
    // An empty list is kept as no key at all.
    if (alarms.empty())
        preferences.DeleteKey(SCHEDULE_KEY);
    else
        preferences.SetText(SCHEDULE_KEY, ToJsonText(Schedule{std::move(alarms)}));
    // The worker writes to the disk, so the caller doesn't wait. The lambda holds a reference, so
    // the preferences must live until it has run.
    Engine::instance().fileWorker().Do([&preferences] { preferences.Flush(); });
}

void RemoveAlarms(const std::function<bool(const Alarm&)>& shallGo)
{
    std::vector<Alarm> alarms = KVNNotificationServices::alarms();
    // When nothing matches, the preferences stay untouched and no flush is queued.
    if (std::erase_if(alarms, shallGo) > 0)
        Store(std::move(alarms));
}
}  // namespace

void Alarm::DeclareFields(FieldList& fields)
{
    fields.Add("fireTime", &Alarm::fireTime);
    fields.Add("repeatInterval", &Alarm::repeatInterval);
    fields.Add("requestCode", &Alarm::requestCode);
    fields.Add("channelId", &Alarm::channelId);
    fields.Add("title", &Alarm::title);
    fields.Add("body", &Alarm::body);
    fields.Add("userInfo", &Alarm::userInfo);
}

KVNNotificationServices* KVNNotificationServices::instance()
{
    static KVNNotificationServices library;
    // Asked anew at each call, so a change in `Phone` shows at once. Callers must check for null.
    return Phone::instance().notifications == SimulatedNotifications::Absent ? nullptr : &library;
}

void KVNNotificationServices::createNotificationChannel(
    const std::string& id, const std::string& name, const std::string& description, int importance)
{
    RecordCall(NOTIFICATIONS, "createNotificationChannel", id,
        Columns{{{"name", name}, {"description", description}, {"importance", importance}}});
}

bool KVNNotificationServices::areAppNotificationsEnabled()
{
    return NotificationPermission::status() == NotificationPermission::Status::Allowed;
}

void KVNNotificationServices::scheduleNotification(std::int64_t fireTime, std::int64_t repeatInterval, int requestCode,
    int notificationId, const std::string& channelId, const std::string& title, const std::string& body,
    const std::string& longBody, const std::string& smallIcon, const std::string& largeIcon,
    const std::string& userInfo)
{
    RecordCall(NOTIFICATIONS, "scheduleNotification", std::to_string(requestCode),
        Columns{{{"fireTime", fireTime}, {"repeatInterval", repeatInterval}, {"notificationId", notificationId},
            {"channelId", channelId}, {"title", title}, {"body", body}, {"longBody", longBody},
            {"smallIcon", smallIcon}, {"largeIcon", largeIcon}, {"userInfo", userInfo}}});

    std::vector<Alarm> all = alarms();
    // The request code identifies an alarm: scheduling code 7 twice leaves only the later one, at
    // the end of the list.
    std::erase_if(all, [&](const Alarm& alarm) { return alarm.requestCode == requestCode; });
    // The values follow the order of the members of `Alarm`. The notification id, the long body
    // and the icons go only into the record.
    all.push_back({fireTime, repeatInterval, requestCode, channelId, title, body, userInfo});
    Store(std::move(all));
}

void KVNNotificationServices::cancelNotification(int requestCode)
{
    RecordCall(NOTIFICATIONS, "cancelNotification", std::to_string(requestCode));
    RemoveAlarms([&](const Alarm& alarm) { return alarm.requestCode == requestCode; });
}

void KVNNotificationServices::clearAllNotifications()
{
    RecordCall(NOTIFICATIONS, "clearAllNotifications");
    // Dividing a duration by a duration gives a plain number, here milliseconds, to match
    // `fireTime`.
    const auto now = Engine::instance().clock().CalendarNow().time_since_epoch() / std::chrono::milliseconds(1);
    // At 5000, a single alarm for 5000 goes and one for 5001 stays. A repeating alarm stays even
    // when its first time has passed, because it is still due again; only `cancelNotification` or
    // a new alarm with its code removes it.
    RemoveAlarms([&](const Alarm& alarm) { return alarm.fireTime <= now && alarm.repeatInterval == 0; });
}

std::vector<Alarm> KVNNotificationServices::alarms()
{
    Schedule schedule;
    // A text that can't be read counts as no alarms, and the next `scheduleNotification` replaces
    // it.
    if (!ReadJsonText(schedule, Engine::instance().preferences().GetText(SCHEDULE_KEY)))
        return {};
    // A member isn't moved out by itself on return; without the move the list would be copied.
    return std::move(schedule.alarms);
}

/*
 * Checks the reminders that each start of the game schedules for players who stay away. Every case
 * sets the remote parameters, starts the game on the same phone and reads back the whole list of
 * alarms, so a reminder left over from the start before would show up as well. A second test looks
 * at the texts, the channel and the data that a reminder carries.
 */
#include "Matchers.h"
#include "core/time/KVNDateTime.h"
#include "device/services/KVNNotificationServices.h"
#include "services/ServicesPlayer.h"
#include "services/notifications/VYKAdParamAndroidComeBackNotificationProvider.h"

using namespace std::chrono_literals;

namespace
{
/// The first start is on 14 March at 10:00 in Berlin, two weeks before summer time begins.
struct ComeBackReminders : ServicesPlayer
{
    // In this notation the offset is what must be added to reach UTC, so CET-1 lies one hour ahead
    // of it.
    ComeBackReminders() { setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1); }

    /// "code: month/day hour", in local time.
    static std::string Schedule()
    {
        std::string text;
        for (const auto& alarm : KVNNotificationServices::alarms())
        {
            // Alarms count milliseconds of UTC since 1970. Only in local time does the hour stay
            // 19 on both sides of the change to summer time.
            const auto time = (KVNDateTime(1970, 1, 1) + std::chrono::milliseconds(alarm.fireTime)).ToLocalTime();
            text +=
                FormatText("{0}: {1}/{2} {3}h; ", alarm.requestCode, time.month(), time.day(), time.TimeOfDay() / 1h);
        }
        return text;
    }
};
}  // namespace

TEST_F(ComeBackReminders, AreReplacedAtEveryStartAsTheRemoteConfigurationSays)
{
    struct Case
    {
        const char* story;
        std::chrono::hours later;
        AdParameterValues parameters;
        const char* expected;
    };
    // The usual days are 14, 28 and 60 after the start: 14 March + 14 = 28 March. A reminder whose
    // 19h has passed is dropped, as at 10h + 10h = 20h, and so are days out of range, without harm
    // to the others.
    const Case starts[] = {
        {"the usual days", 0h, {}, "7: 3/28 19h; 8: 4/11 19h; 9: 5/13 19h; "},
        {"moved on by a later start", 48h, {}, "7: 3/30 19h; 8: 4/13 19h; 9: 5/15 19h; "},
        {"tonight", 0h, {{"ComeBackNotificationsDay2", 0}}, "7: 3/28 19h; 8: 3/14 19h; 9: 5/13 19h; "},
        {"tonight has passed", 10h, {{"ComeBackNotificationsDay2", 0}}, "7: 3/28 19h; 9: 5/13 19h; "},
        {"absurd days", 0h, {{"ComeBackNotificationsDay1", INT_MIN}, {"ComeBackNotificationsDay2", INT_MAX}},
            "9: 5/13 19h; "},
        {"switched off", 0h, {{"ComeBackNotificationsEnabled", false}}, ""},
    };
    for (const auto& [story, later, parameters, expected] : starts)
    {
        phone.ads.parameters = parameters;
        Start(later);
        EXPECT_EQ(Schedule(), expected) << story;
    }
}

TEST_F(ComeBackReminders, SayWhoWritesAndWhichTheyAre)
{
    Start();
    EXPECT_THAT(calls->TakeFrom("Notifications"),
        IsSupersetOf({StartsWith("createNotificationChannel ComeBackNotificationChannelID name=Bed Full of Cats "
                                 "Notifications description=Notifications for Bed Full of Cats importance=2")}));
    const KVNNotificationServices::Alarm second = KVNNotificationServices::alarms().at(1);
    EXPECT_EQ(second.title, "Bed Full of Cats");
    EXPECT_THAT(second.body, HasSubstr("who sleeps where"));
    EXPECT_EQ(second.userInfo, R"({"comeBackNotificationDay":2})");

    ConsoleWatch::ExpectError("AdManager provided was null");
    VYKAdParamAndroidComeBackNotificationProvider("Lost", nullptr).RefreshComeBackNotifications();
    // The calls of the start were taken above, so whatever was found here would come from the
    // provider without an ad manager.
    EXPECT_THAT(calls->TakeFrom("Notifications"), IsEmpty());
}

/*
 * Checks what KVNNotificationManager passes on to the phone's notification library and what
 * remains scheduled there. The tests read two sources: the recorded calls, which the fixture
 * empties after every start so that only the test's own are left, and the list of alarms, which
 * outlives a restart of the game. Several tests start the game repeatedly on one phone, so what an
 * earlier start has left behind is part of what they check.
 */
#include "Matchers.h"
#include "core/app/KVNAppManager.h"
#include "device/KVNLaunchActivity.h"
#include "device/services/KVNNotificationServices.h"
#include "services/ServicesPlayer.h"
#include "services/notifications/KVNNotificationManager.h"

using namespace std::chrono_literals;

namespace
{
struct Notifications : ServicesPlayer
{
    // Hides the base's Start and throws away the calls made while starting, such as those for the
    // come-back reminders.
    void Start(std::chrono::seconds later = {})
    {
        ServicesPlayer::Start(later);
        calls->TakeFrom("Notifications");
    }
    static KVNNotificationManager& manager() { return *KVNNotificationManager::instance(); }
    static KVNNotificationChannelPtr Channel()
    {
        // A new object on every call, though with the same id. The last argument lists the request
        // codes that belong to the channel.
        return std::make_shared<KVNNotificationChannel>("id", "Name", "About", 2, std::vector{41, 42});
    }
    static void Schedule(int requestCode, std::chrono::hours fromNow)
    {
        manager().ScheduleLocalNotification({.requestCode = requestCode,
            .fireDate = KVNDateTime::Now() + fromNow,
            .userInfo = {{{"code", requestCode}}}});
    }
    /// This test's own.
    static std::vector<int> ScheduledCodes()
    {
        std::vector<int> codes;
        // Codes 40 to 49 pass. The come-back reminders, 7 to 9, are in the same list and give 0.
        for (const auto& alarm : KVNNotificationServices::alarms())
            if (alarm.requestCode / 10 == 4)
                codes.push_back(alarm.requestCode);
        return codes;
    }
};
}  // namespace

TEST_F(Notifications, ReachTheLibraryInUtcWithTheirUserInfo)
{
    // Two hours ahead of UTC: 19h local time is 17h, and 17 * 3600 * 1000 = 61200000. A daily
    // repetition is 24 * 3600 * 1000 = 86400000.
    setenv("TZ", "EET-2", 1);
    Start();
    KVNNotification reminder{.requestCode = 41,
        .notificationChannelID = "id",
        .title = "Title",
        .body = "Body",
        .fireDate = KVNDateTime(1970, 1, 1, 19h, KVNDateTime::Kind::Local)};
    manager().ScheduleLocalNotification(reminder);
    reminder.interval = KVNNotification::RepeatInterval::Day;
    reminder.userInfo = {{{"day", 2}, {"isDaily", true}, {"text", std::string("\"")}}};
    manager().ScheduleLocalNotification(reminder);

    EXPECT_THAT(calls->TakeFrom("Notifications"),
        ElementsAre("scheduleNotification 41 fireTime=61200000 repeatInterval=0 notificationId=-1 channelId=id "
                    "title=Title body=Body longBody=Body smallIcon=ic_stat_onesignal_default largeIcon= userInfo=",
            AllOf(HasSubstr("repeatInterval=86400000 "), EndsWith(R"({"day":2,"isDaily":true,"text":"\""})"))));
}

TEST_F(Notifications, OpenEachChannelOnceWhereTheSystemHasChannels)
{
    // Channels exist from level 26 on. Of the three registrations two create one, because the
    // manager recognises the same object but not another with an equal id. At level 25 the list is
    // empty, which Each accepts.
    for (const auto& [level, created] : {std::pair{25, 0u}, {26, 2u}})
    {
        phone.platformLevel = level;
        Start();
        const KVNNotificationChannelPtr channel = Channel();
        for (const auto& registered : {channel, channel, Channel()})
            manager().RegisterNotificationChannel(registered);
        EXPECT_THAT(calls->TakeFrom("Notifications"),
            AllOf(SizeIs(created), Each("createNotificationChannel id name=Name description=About importance=2")));
    }
}

TEST_F(Notifications, OutliveTheProgramUntilTheyAreDeliveredAndOpenItWhenTapped)
{
    Start();
    // The second schedule for 42 replaces the first, as a request code stands for one alarm.
    Schedule(41, 1h), Schedule(42, 1h), Schedule(42, 30h), Schedule(43, 30h);
    manager().CancelLocalNotifications({43});
    Start();
    EXPECT_THAT(ScheduledCodes(), ElementsAre(41, 42));

    phone.tappedNotification = 41;
    EXPECT_EQ(KVNLaunchActivity::TakeNotificationData(), R"({"code":41})");
    // The data of a tap is handed out once, so a later call doesn't open the same notification
    // again.
    EXPECT_EQ(KVNLaunchActivity::TakeNotificationData(), "");
    Start(2h);
    // Two hours on, 41 is past its time. 42 is still there only because 30 hours have replaced its
    // first 1 hour.
    EXPECT_THAT(ScheduledCodes(), ElementsAre(42));
}

TEST_F(Notifications, GoWithThePlayersDataAndDoNotComeBack)
{
    phone.platformLevel = 25;
    Start();
    manager().RegisterNotificationChannel(Channel());
    Schedule(41, 1h);
    EXPECT_TRUE(KVNAppManager::instance()->DeleteLocalData(/*allowSavingAfter*/ false));
    // 42 was never scheduled: its cancellation comes from the codes of the channel, which the
    // manager keeps even at level 25, where no channel is created.
    EXPECT_THAT(calls->TakeFrom("Notifications"),
        IsSupersetOf({"cancelNotification 41", "cancelNotification 42", "clearAllNotifications "}));
    // With saving forbidden after the deletion, a new notification is no longer accepted.
    Schedule(42, 1h);
    EXPECT_THAT(KVNNotificationServices::alarms(), IsEmpty());
}

TEST_F(Notifications, AskForThePermissionWhereTheSystemWantsIt)
{
    using enum SimulatedNotifications;
    struct Case
    {
        const char* story;
        int level;
        SimulatedNotifications player;
        bool answersAtOnce, isEnabled;
    };
    // The order matters, since the phone remembers the refusal of the third case. The fourth would
    // be granted if the player were asked, so false shows that no question came. Only a real
    // question delays the answer; the other cases answer within the call.
    const Case cases[] = {
        {"an old system doesn't ask", 32, WillRefuse, true, true},
        {"switched off on an old system", 32, Refused, true, false},
        {"the player refuses", 33, WillRefuse, false, false},
        {"and is not asked again", 33, WillGrant, true, false},
        {"but may allow it in the settings", 33, Granted, true, true},
    };
    for (const auto& [story, level, player, answersAtOnce, isEnabled] : cases)
    {
        SCOPED_TRACE(story);
        phone.platformLevel = level;
        phone.notifications = player;
        Start();
        std::vector<bool> answers;
        manager().RegisterForLocalNotifications([&](bool answer) { answers.push_back(answer); });
        EXPECT_EQ(!answers.empty(), answersAtOnce);
        robot->Wait(0.1f);
        // Exactly one answer, whether it came at once or after the wait.
        EXPECT_THAT(answers, ElementsAre(isEnabled));
        EXPECT_EQ(manager().localNotificationsEnabled(), isEnabled);
    }
}

TEST_F(Notifications, DoNothingWithoutTheLibrary)
{
    ConsoleWatch::ExpectError("Failed to get the Android Notification Manager!");
    phone.notifications = SimulatedNotifications::Absent;
    Start();
    manager().RegisterNotificationChannel(Channel());
    manager().ScheduleDebugNotification();
    manager().CancelLocalNotifications({41});
    EXPECT_FALSE(manager().localNotificationsEnabled());
    EXPECT_THAT(calls->TakeFrom("Notifications"), IsEmpty());
}

/*
 * Tests what calls a player back to the daily challenges: system notifications, the box shown in
 * their place, the offer to switch them on, and the introduction. Time moves by sleeping on the
 * manual clock, and Restart carries only saved state over, so the waiting periods are tested
 * across runs. BoxKeeper holds the last message box, whose buttons the tests press by calling its
 * actions. Events are collected in heard, where their order and number can be compared.
 */
#include "DailyRules.h"
#include "core/save/KVNDictionaryStorage.h"
#include "core/time/KVNCalendar.h"
#include "device/Phone.h"
#include "device/services/KVNNotificationServices.h"
#include "presentation/screens/KVNMessageBoxConfig.h"
#include "presentation/screens/KVNUIManager.h"
#include "services/notifications/KVNNotificationManager.h"

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
/// Shows nothing, and keeps the last box for the test to answer.
struct BoxKeeper : KVNUIManager
{
    // Each box replaces the one before, so a test has to answer a box before the next is shown.
    void ShowMessageBox(const KVNMessageBoxConfig& config) override { box = config; }
    void ShowInternetConnectionRequired(Callback) override {}
    void ShowAdNotAvailableMessage(Callback) override {}
    void ShowNoSkippingAdMessage(Callback) override {}
    void DismissAllViewsImmediately() override {}

    KVNMessageBoxConfig box;
};

struct DailyReminders : DailyRules
{
    DailyReminders()
    {
        Phone::instance().notifications = SimulatedNotifications::Granted;
        engine.world().root().AddComponent<KVNNotificationManager>();
    }

    void GoTo(KVNDateTime time)
    {
        // The server has no time of its own here and follows the device, so both move together.
        // The tests only go forward.
        engine.clock().Sleep(std::chrono::duration<double>(time - KVNDateTime::Now()).count());
    }
    void SwitchOn() { daily.EnableNotifications({}, "", /*askTheOS*/ false); }
    void Listen(KVNEvent<>& event, const char* name)
    {
        event.AddListener([this, name] { heard.push_back(name); });
    }
    /// What the next run finds is what was saved.
    void Restart()
    {
        // Loading an empty storage first wipes the state in memory. Otherwise a value that was
        // never saved would survive in the same object and the test would not notice.
        KVNDictionaryStorage save, fresh;
        daily.SaveMyData(save);
        daily.LoadMyData(fresh);
        daily.LoadMyData(save);
    }
    static std::vector<std::string> Pending()
    {
        std::vector<std::string> pending;
        for (const KVNNotificationServices::Alarm& alarm : KVNNotificationServices::alarms())
        {
            // Alarms hold milliseconds, while the conversion takes seconds.
            const KVNDateTime time = DateFromUnixTimestamp(static_cast<double>(alarm.fireTime) / 1000);
            pending.push_back(
                FormatText("{0}: {1}/{2} {3}h", alarm.requestCode, time.month(), time.day(), time.TimeOfDay() / 1h));
        }
        return pending;
    }

    BoxKeeper& ui = engine.world().root().AddComponent<BoxKeeper>();
    std::vector<std::string> heard;
};
}  // namespace

TEST_F(DailyReminders, ComeFiveTimesAfterTheLastVisit)
{
    GoTo(KVNDateTime(2026, 5, 3, 21h));
    SwitchOn();
    // The alarms lie 1, 2, 3, 7 and 30 days after the day of the visit: from 3 May that is 4, 5, 6
    // and 10 May and 2 June.
    EXPECT_THAT(
        Pending(), ElementsAre("100: 5/4 20h", "101: 5/5 20h", "102: 5/6 20h", "103: 5/10 20h", "104: 6/2 20h"));
    EXPECT_EQ(KVNNotificationServices::alarms().at(0).userInfo, R"({"isDailyChallengeReminder":true})");

    GoTo(KVNDateTime(2026, 5, 4, 8h));
    daily.notificationHour = 7;
    Restart();
    daily.OnUIShown();
    // The new visit replaces the five alarms instead of adding to them. They count from 4 May, and
    // the new hour applies to all of them.
    EXPECT_THAT(Pending(), ElementsAre("100: 5/5 7h", "101: 5/6 7h", "102: 5/7 7h", "103: 5/11 7h", "104: 6/3 7h"));

    daily.DisableNotifications();
    daily.OnUIShown();
    EXPECT_THAT(Pending(), IsEmpty());
}

TEST_F(DailyReminders, AreOnlyOnWhileTheSystemAllowsThem)
{
    Listen(daily.onNotificationsDisabledExternally, "taken away");
    daily.onEnabledLocalNotifications.AddListener([this](std::string source) { heard.push_back(source); });
    const auto ask = [this](SimulatedNotifications answer)
    {
        Phone::instance().notifications = answer;
        daily.EnableNotifications(
            [this](bool isAllowed) { heard.push_back(isAllowed ? "yes" : "no"); }, "Clicks", /*askTheOS*/ true);
        // The answer of the system does not come within the call, so the clock and the frames run
        // on for two seconds before the result is read.
        for (int frame = 0; frame < 10; ++frame)
            engine.clock().Sleep(0.2), engine.RunFrame();
        return daily.notificationsEnabled();
    };
    EXPECT_FALSE(ask(SimulatedNotifications::Refused));
    EXPECT_TRUE(ask(SimulatedNotifications::Granted));
    EXPECT_TRUE(ask(SimulatedNotifications::Granted));
    daily.OnAppResume();

    Phone::instance().notifications = SimulatedNotifications::Refused;
    daily.OnAppResume();
    daily.OnAppResume();
    // The source "Clicks" is reported only when notifications go from off to on, so the second
    // grant brings just its "yes". Likewise the loss of permission is told on the first resume and
    // not on the next.
    EXPECT_THAT(heard, ElementsAre("no", "Clicks", "yes", "yes", "taken away"));
    EXPECT_THAT(Pending(), IsEmpty());
}

TEST_F(DailyReminders, ComeAsABoxToWhoeverIsThereBeforeThem)
{
    VYKDailyChallengeInGameReminder& reminder = daily.inGameReminder;
    const auto showsAt = [&](KVNDateTime time) { return GoTo(time), Restart(), reminder.AttemptToShow(); };
    // Switched on on 14 March, which puts alarms at 20h on 15, 16, 17 and 21 March. The box may
    // come only on such a day and before that hour. Restart does not plan them anew, so these days
    // hold for the whole test.
    SwitchOn();
    EXPECT_FALSE(showsAt(March(14, 10h))) << "none is due today";
    EXPECT_TRUE(showsAt(March(15, 19h + 59min)));
    EXPECT_FALSE(reminder.AttemptToShow()) << "once a day";
    ui.box.button2Action();
    EXPECT_EQ(daily.played, March(15));

    EXPECT_FALSE(showsAt(March(16, 20h + 1min))) << "the notification has come";
    daily.archives().SetStatusForDay(March(17), VYKDailyChallengeDayStatus::CompletedOnTime);
    EXPECT_FALSE(showsAt(March(17, 9h))) << "it is won";
    // No alarm falls on the 18th; the next is on the 21st, seven days after the 14th.
    EXPECT_FALSE(showsAt(March(18, 9h)));
    EXPECT_TRUE(showsAt(March(21, 9h)));
}

TEST_F(DailyReminders, AreOfferedThreeTimesAWeekApart)
{
    Listen(daily.onNotificationPrompt1, "1");
    Listen(daily.onNotificationPrompt2, "2");
    Listen(daily.onNotificationPrompt3, "3");
    Listen(daily.onNotificationPromptYes3, "yes");
    VYKDailyChallengeNotificationPrompt& prompt = daily.notificationPrompt;
    const auto showsAt = [&](KVNDateTime time) { return GoTo(time), Restart(), prompt.AttemptToShow(); };

    Give(DailyHistory().Month(2026, 3, "c"));
    EXPECT_TRUE(daily.DisplayNonJeweledPromptIfNeeded());
    // A date in the past forbids nothing, so only the box shown earlier that day can hold the
    // prompt back.
    prompt.ForbidPromptUntilDate(March(1));
    EXPECT_FALSE(showsAt(March(14, 23h))) << "one box is enough for a day";
    EXPECT_FALSE(daily.DisplayNonJeweledPromptIfNeeded());

    EXPECT_TRUE(showsAt(March(15, 9h)));
    // The week is measured to the hour: from 9h on the 15th, 8h on the 22nd is still short of
    // seven days and 10h is past them.
    EXPECT_FALSE(showsAt(March(22, 8h)));
    EXPECT_TRUE(showsAt(March(22, 10h)));
    EXPECT_TRUE(showsAt(March(31)));
    ui.box.button2Action();
    for (int frame = 0; frame < 10; ++frame)
        engine.clock().Sleep(0.2), engine.RunFrame();
    EXPECT_TRUE(daily.notificationsEnabled());

    daily.DisableNotifications();
    // Three offers are the limit, even months later and with notifications off again.
    EXPECT_FALSE(showsAt(KVNDateTime(2027, 1, 1)));
    EXPECT_THAT(heard, ElementsAre("1", "2", "3", "yes"));
}

TEST_F(DailyReminders, IntroduceTheChallengesWeeklyUntilOneIsWon)
{
    Listen(daily.onIntroPromptShown, "shown");
    Listen(daily.onIntroPromptPlay, "play");
    Listen(daily.onIntroPromptDismiss, "dismissed");
    const auto showsAt = [&](KVNDateTime time, int numWins)
    { return GoTo(time), Restart(), daily.introPrompt.AttemptToShowDailyChallengeIntroPrompt(numWins); };

    // Two wins are too few for the introduction and three are enough.
    EXPECT_FALSE(showsAt(March(15), 2));
    EXPECT_TRUE(showsAt(March(15), 3));
    ui.box.button1Action();
    // Six days after the first showing is too soon; by the 23rd eight have passed.
    EXPECT_FALSE(showsAt(March(21), 9));
    EXPECT_TRUE(showsAt(March(23), 9));
    ui.box.button2Action();
    EXPECT_EQ(daily.played, March(23));

    // A late crown is enough to end the introductions for good.
    Give(DailyHistory().Month(2026, 3, "c"));
    EXPECT_FALSE(showsAt(KVNDateTime(2027, 1, 1), 9));
    EXPECT_THAT(heard, ElementsAre("shown", "dismissed", "shown", "play"));
}

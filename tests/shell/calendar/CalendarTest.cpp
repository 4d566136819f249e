/*
 * Checks the daily challenge calendar from the outside: a test prepares a history of crowns, opens
 * the calendar, taps or swipes, and compares what the screen then says. The fixture condenses the
 * shown month into one string and the details of the selected day into another, so a single
 * comparison covers a whole screen. Clock, phone and server are simulated, and tests set their
 * state before the step that depends on it. The selected day, today and the range of two months
 * that can be played are the rules that most often meet here.
 */
#include "CalendarPlayer.h"
#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/save/KVNDictionaryStorage.h"
#include "core/values/KVNHash.h"
#include "daily/art/VYKCrownImageBank.h"
#include "daily/calendar/VYKDailyChallengeController.h"
#include "daily/calendar/VYKDailyChallengeDayIcon.h"
#include "device/Phone.h"
#include "engine/controls/Slider.h"
#include "engine/files/Settings.h"
#include "presentation/tweens/KVNTweenManager.h"
#include "presentation/widgets/KVNHotSwapImage.h"
#include "robots/TestServer.h"

namespace
{
struct Calendar : CalendarPlayer
{
    void OpenCalendarWith(const BoardPlayer::SaveChange& history)
    {
        OpenGameWith(history);
        OpenCalendar();
    }

    /// A letter a day: `J` and `c` for the crowns, a dot for a day that can be played, a dash for one to come. Today
    /// stands in round brackets, the selected day in square ones.
    std::string Month() const
    {
        std::string drawing;
        for (const auto* day : Find("dailyCalendar/days")->GetComponentsInChildren<VYKDailyChallengeDayIcon>())
        {
            // The image index is read for days without a crown too, but it decides the letter only
            // where the crown is running.
            const auto& crown = day->object().Need<KVNHotSwapImage>("crown");
            const bool isJeweled = crown.GetCurrentHotSwapImageIndex() == static_cast<int>(CrownImages::JeweledCrown);
            // A crown goes before playability: a solved day is drawn as a crown although it can
            // still be chosen, and only days without one fall back to the dot or the dash.
            std::string letter = crown.isRunning() ? (isJeweled ? "J" : "c") : day->isInteractable() ? "." : "-";
            // Round brackets are put on before the square ones, so today, when selected and
            // unsolved, reads "[(.)]".
            letter = day->IsCurrentDay() ? "(" + letter + ")" : letter;
            drawing += day->isOn() ? "[" + letter + "]" : letter;
        }
        return drawing;
    }
    std::string Details() const
    {
        // The word for today is left out when it is not on the screen, which gives "Mar 2, Solved,
        // Start over" on one day and "Today, Mar 14, Not solved yet, Play" on another.
        return (Sees("details/today") ? Reads("details/today") + ", " : "") + Reads("details/date") + ", " +
               Reads("details/solved") + ", " + Reads("details/play/label");
    }
    // The days pass while the game is paused, so it meets the new date on resuming, as after a
    // night in the background.
    void ComeBack(int daysLater = 0)
    {
        engine.SetPaused(true);
        LetDaysPass(daysLater);
        engine.SetPaused(false);
        Settle();
    }
    bool IsReminderOn() const { return Find("dailyCalendar/reminder")->Need<Toggle>().isOn(); }
    // The drag starts on a day rather than on empty ground, so a swipe that also counted as a tap
    // would show up as a changed selection.
    void Swipe(Vector2 way) { Drag(PlaceOf("dailyCalendar/day11"), PlaceOf("dailyCalendar/day11") + way, 1), Settle(); }
};
}  // namespace

TEST_F(Calendar, ShowsCrownsAndLetsDaysUpToTodayBeChosen)
{
    // Two crowns in March and three in July 2025 make the total of 5. The day written as "v" has
    // no crown and is drawn as a plain dot.
    OpenCalendarWith(DailyHistory().Month(2026, 3, "Jc.v").Crowns(2025, 7, 3));
    EXPECT_EQ(Month(), "Jc...........[(.)]-----------------");
    EXPECT_EQ(Details(), "Today, Mar 14, Not solved yet, Play");
    EXPECT_EQ(Reads("dailyCalendar/total/crowns"), ": 5");

    Choose("dailyCalendar/day2");
    EXPECT_EQ(Details(), "Mar 2, Solved, Start over");
    // The colour is copied before the next tap because the same label is recoloured for the newly
    // selected day. Only the difference between a plain and a jeweled crown is checked, not the
    // colours themselves.
    const Color late = Find("details/solved")->Need<Label>().color();
    Choose("dailyCalendar/day1");
    EXPECT_NE(Find("details/solved")->Need<Label>().color(), late);

    // Day 1 is selected already and day 15 is tomorrow. The turn then checks that the selection
    // outlives a change of orientation.
    Tap("dailyCalendar/day1");
    Tap(PlaceOf("dailyCalendar/day15"));
    Turn(ScreenOrientation::LandscapeLeft);
    Settle();
    EXPECT_EQ(Month(), "[J]c...........(.)-----------------") << "neither the same day nor tomorrow changes anything";
    EXPECT_EQ(Details(), "Mar 1, Solved, Start over");
}

TEST_F(Calendar, PutsEachMonthUnderItsWeekdaysHoweverLongTheGameRuns)
{
    struct Case
    {
        int daysLater;
        const char *month, *firstWeekday;
        int numDays;
    };
    // The days add up from case to case: 140 after 14 March is 1 August 2026, 31 more is 1
    // September, and 545 more is 28 February 2028, a leap year with 29 days.
    const Case cases[] = {{0, "March", "sunday", 31}, {140, "August", "saturday", 31}, {31, "September", "tuesday", 30},
        {545, "February", "tuesday", 29}};
    OpenGameWith(DailyHistory());
    for (const auto& [daysLater, month, firstWeekday, numDays] : cases)
    {
        SCOPED_TRACE(month);
        LetDaysPass(daysLater);
        OpenCalendar();
        EXPECT_EQ(Reads("dailyCalendar/month"), month);
        // The first of the month must stand in the column of its weekday, give or take one unit.
        EXPECT_NEAR(PlaceOf("dailyCalendar/day1").x, PlaceOf(std::string("dailyCalendar/") + firstWeekday).x, 1);
        const SceneObject& days = *Find("dailyCalendar/days");
        EXPECT_EQ(days.GetComponentsInChildren<Toggle>().size(), numDays);
        // The calendar holds 31 toggles whatever the month; shorter months merely switch the
        // surplus ones off, so February 2028 has 29 active and 2 inactive.
        EXPECT_EQ(days.GetComponentsInChildren<Toggle>(/*includeInactive*/ true).size(), 31);
        GoBack();
    }
}

TEST_F(Calendar, TurnsBetweenTwoMonthsAndSaysWhyNoFurther)
{
    // The text covers all 28 days of February with crowns on the 27th and 28th. That leaves the
    // 26th as the latest unsolved day, which is the one found selected after turning back.
    OpenCalendarWith(DailyHistory().Month(2026, 2, std::string(25, '.') + ".JJ"));
    // Declared before the subscription that writes to it, so it is destroyed after it.
    std::vector<KVNDateTime> told;
    const Subscription listening = screens().GetShowingUI<VYKDailyChallengeController>()->onMonthSelected.Subscribe(
        [&](KVNDateTime month) { told.push_back(month); });

    Choose("dailyCalendar/next");
    EXPECT_TRUE(Spots(Get(LocKey::VYK_DAILY_CHALLENGE_NO_FUTURE_MONTH)));
    GoBack();
    Choose("dailyCalendar/previous");
    EXPECT_EQ(Month(), ".........................[.]JJ");
    EXPECT_EQ(Reads("dailyCalendar/meter/count"), "2/28");
    // Swiping to the right asks for the month before. February is already the earlier of the two
    // months on offer, so a message comes instead.
    Swipe({400, 0});
    EXPECT_TRUE(Spots(Get(LocKey::VYK_DAILY_CHALLENGE_NO_PAST_MONTH)));
    GoBack();

    Swipe({-200, 300});
    EXPECT_EQ(Details(), "Feb 26, Not solved yet, Play") << "a drag upwards turns nothing and picks no day";
    Swipe({-450, 0});
    EXPECT_EQ(Reads("dailyCalendar/month"), "March");
    EXPECT_FALSE(Spots(Get(LocKey::VYK_DAILY_CHALLENGE_NO_FUTURE_MONTH))) << "a slow, long drag turns once";
    // The refused turns announced nothing. Only the two that changed the month are told, each with
    // the first day of its month.
    EXPECT_EQ(told, (std::vector{KVNDateTime(2026, 2, 1), KVNDateTime(2026, 3, 1)}));
}

TEST_F(Calendar, MetersTheMonthsCrownsAndDecoratesOnlyTheTrophyItHolds)
{
    OpenCalendarWith(DailyHistory());
    Choose("dailyCalendar/previous");
    // The thresholds are 10, 20 and all 28 days of February. The archive is not emptied between
    // the cases, so the counts must rise from one to the next.
    const std::pair<int, std::string> cases[] = {{0, ""}, {9, ""}, {10, "bronze"}, {20, "silver"}, {28, "gold"}};
    for (const auto& [crowns, held] : cases)
    {
        SCOPED_TRACE(crowns);
        DailyHistory().Crowns(2026, 2, crowns).AddTo(challenges().archives());
        // The archive was changed behind the open calendar, which has to be told to read it again.
        screens().GetShowingUI<VYKDailyChallengeController>()->RefreshCalendar();
        EXPECT_EQ(Sees("meter/fill"), crowns > 0);
        EXPECT_FLOAT_EQ(Find("meter/lane")->Need<Slider>().value(), static_cast<float>(crowns) / 28);
        // Only the highest trophy reached is decorated: at 20 crowns silver has its glory and
        // bronze has lost it.
        for (const std::string trophy : {"bronze", "silver", "gold"})
            EXPECT_EQ(Sees("meter/" + trophy + "/glory"), trophy == held) << trophy;
        EXPECT_EQ(Sees("meter/badge"), crowns >= 10);
    }
    // The three thresholds read one after another: "10", "20" and "28".
    EXPECT_EQ(Reads("bronze/crowns") + Reads("silver/crowns") + Reads("gold/crowns"), "102028");
}

TEST_F(Calendar, ExplainsItselfOnTheFirstVisitOnlyAndRestsWhenItHasGone)
{
    // No history at all makes this a first visit, so the help opens by itself on top of the
    // calendar. Hence the two steps back below: the first closes the help, the second the
    // calendar.
    OpenGameWith({});
    OpenCalendar();
    Settle();
    EXPECT_TRUE(Sees("dailyHelp/crowns"));
    GoBack();
    GoBack();
    Wait(2);
    EXPECT_FALSE(Sees("dailyCalendar"));
    // An animation still running for a closed calendar would go on holding up the frame rate.
    EXPECT_FALSE(KVNTweenManager::instance()->AreBlockFrameRateTweenersActive());

    OpenCalendar();
    EXPECT_FALSE(Sees("dailyHelp"));
    Choose("dailyCalendar/help");
    EXPECT_TRUE(Sees("dailyHelp/crowns"));
    Choose("dailyHelp/next");
    Choose("dailyHelp/next");
    Choose("dailyHelp/done");
    EXPECT_FALSE(Sees("dailyHelp"));
}

TEST_F(Calendar, ShowsRemindersAsOnOnlyOnceTheSystemsSettingsAllowThem)
{
    OpenCalendarWith(DailyHistory());
    // The refusing case comes first because the other one ends with reminders on, and a further
    // tap would then switch them off.
    for (const bool allows : {false, true})
    {
        SCOPED_TRACE(allows);
        Phone::instance().notifications = allows ? SimulatedNotifications::WillRefuse : SimulatedNotifications::Refused;
        Choose("dailyCalendar/reminder");
        EXPECT_FALSE(IsReminderOn() || challenges().notificationsEnabled());
        Choose("messageBox/button2");
        Wait(0.1f);  // the settings are open for a moment
        EXPECT_EQ(IsReminderOn(), allows);
        EXPECT_EQ(challenges().notificationsEnabled(), allows);
    }
}

TEST_F(Calendar, KnowsTheDayWhenItWasLeftOpen)
{
    OpenCalendarWith(DailyHistory());
    // The day chosen yesterday stays selected while the brackets for today move on to the 15th.
    ComeBack(1);
    EXPECT_EQ(Month(), ".............[.](.)----------------");

    Phone::instance().notificationPayload = R"({"isDailyChallengeReminder": true})";
    // The payload is in place before the game resumes. Unlike the plain return above, this one
    // moves the selection to today, the 16th.
    ComeBack(1);
    EXPECT_EQ(Month(), "...............[(.)]---------------") << "a reminder leads to today";

    Choose("dailyCalendar/previous");
    // Sixteen days after 16 March is 1 April, when only March and April remain. The shown February
    // is dropped and the calendar falls back to today.
    ComeBack(16);
    EXPECT_EQ(Details(), "Today, Apr 1, Not solved yet, Play") << "February is gone";

    Choose("dailyCalendar/previous");
    // This time the month changes without a pause, from 1 April to 1 May. The tap on play must
    // notice it and show today instead of dealing a board of March.
    LetDaysPass(30);
    Choose("details/play");
    EXPECT_EQ(Details(), "Today, May 1, Not solved yet, Play") << "March has gone before the player's eyes";
}

TEST_F(Calendar, ShowsTheCrownsThatALinkGivesBackWhileItIsOpen)
{
    OpenCalendarWith(DailyHistory());
    Choose("dailyCalendar/trophies");
    // A date is packed as year, month and day: 2026 << 16 | 3 << 8 | 1 is 132776705. Adding 13
    // therefore stays within March and gives the 14th.
    constexpr std::int64_t MARCH_1 = 2026 << 16 | 3 << 8 | 1;
    // The first day goes into the upper 32 bits and the last one into the lower, which is why the
    // constant has 64 bits. Both ends count, so the range holds 14 days.
    const std::string code = std::to_string(MARCH_1 << 32 | (MARCH_1 + 13));
    engine.SetFocus(false);
    Phone::instance().launchLink =
        "cats://launch?dccr=" + code + "&dccrh=" + CalcMD5(code + Settings::Text("crownRestoreSalt"));
    // The link is set while the game is out of focus and takes effect on its return; the calendar
    // that stayed open must then show the crowns without being reopened.
    engine.SetFocus(true);
    EXPECT_TRUE(Spots("14 of 31 boards solved"));
    GoBack();
    EXPECT_EQ(Month(), "JJJJJJJJJJJJJ[(J)]-----------------");
    EXPECT_EQ(Details(), "Today, Mar 14, Solved, Start over");
}

TEST_F(Calendar, LeavesTheGamePlayableWhenItCameOverThePlayMenuAndNoBoardComes)
{
    OpenGameWith(DailyHistory());
    Choose("toolbar/play");
    OpenCalendar();
    EXPECT_TRUE(CanTouch("dailyCalendar/done")) << "the XP bar lies below it";
    Choose("dailyCalendar/day1");
    // Refused only now, when the calendar is open and a day is chosen, so that the failure falls
    // on the deal. Closing the message must leave neither the play menu nor the XP bar behind.
    TestServer::Refuse("/daily/board", 500);
    Choose("details/play");
    Choose("messageBox/button1");
    EXPECT_FALSE(Sees("playMenu") || Sees("xpBar"));
    EXPECT_TRUE(board.CanPlay() && CanTouch("header/gear") && CanTouch("toolbar/play"));
}

TEST_F(Calendar, SwitchesRemindersAsFarAsTheDeviceAllows)
{
    Phone::instance().notifications = SimulatedNotifications::WillRefuse;
    OpenCalendarWith(DailyHistory());
    Choose("dailyCalendar/reminder");
    EXPECT_TRUE(Spots(Get(LocKey::VYK_ALLOW_NOTIFICATIONS_MESSAGE)));
    GoBack();
    EXPECT_FALSE(IsReminderOn());
    EXPECT_FALSE(challenges().notificationsEnabled());

    // The first tap was refused, so this one switches reminders on, the next off and the third on
    // again.
    Phone::instance().notifications = SimulatedNotifications::Granted;
    Choose("dailyCalendar/reminder");
    Turn(ScreenOrientation::LandscapeLeft);
    Settle();
    EXPECT_TRUE(IsReminderOn());
    Choose("dailyCalendar/reminder");
    EXPECT_FALSE(challenges().notificationsEnabled());

    Choose("dailyCalendar/reminder");
    // The permission is withdrawn while reminders are on. Nobody taps; the resume alone has to
    // bring the switch back to off.
    Phone::instance().notifications = SimulatedNotifications::Refused;
    challenges().OnAppResume();
    EXPECT_FALSE(IsReminderOn());
}

TEST_F(Calendar, AsksOneThingAtATimeWhenItIsUsedOnItsWayIn)
{
    Phone::instance().notifications = SimulatedNotifications::Refused;
    // Ten crowns, an unfinished February and 28 March also fulfil the conditions for the warning
    // about the expiring month, so two messages compete for the screen.
    OpenGameWith(DailyHistory().Crowns(2026, 3, 10));
    LetDaysPass(14);  // the end of the month is near
    screens().ShowDailyChallengeCalendar();
    WaitFor("dailyCalendar");
    // Tapping goes on from the moment the calendar appears, so the reminder is hit while it is
    // still on its way in.
    while (!Sees("messageBox"))
        Tap(PlaceOf("dailyCalendar/reminder"));
    Settle();
    EXPECT_TRUE(Spots(Get(LocKey::VYK_ALLOW_NOTIFICATIONS_MESSAGE)));
    GoBack();
    EXPECT_FALSE(Sees("messageBox"));
}

TEST_F(Calendar, MakesRoomForABannerExceptOnATabletHeldSideways)
{
    engine.screen().BecomeDevice({1600, 2560, 320});
    OpenCalendarWith(DailyHistory());
    auto& calendar = *screens().GetShowingUI<VYKDailyChallengeController>();
    EXPECT_TRUE(calendar.ShouldShowBannerAd());
    // The place without a banner is measured first, as the baseline for the shift of about 180
    // pixels.
    calendar.HideBannerAd();
    const float withoutBanner = PlaceOf("dailyCalendar/done").y;
    calendar.ShowBannerAd(nullptr);
    NextFrame();
    constexpr float BANNER_PIXELS = 180;
    EXPECT_NEAR(withoutBanner - PlaceOf("dailyCalendar/done").y, BANNER_PIXELS, 15);

    Turn(ScreenOrientation::LandscapeLeft);
    Settle();
    EXPECT_FALSE(calendar.ShouldShowBannerAd());
}

TEST_F(Calendar, DealsTheSelectedDayAndNamesItOnTheWayBack)
{
    OpenGameWith(DailyHistory().Crowns(2026, 3, 1));
    // The places are noted before the calendar opens, so that the taps further down can hit these
    // spots whatever covers them by then.
    const Vector2 bars[] = {PlaceOf("toolbar/play"), PlaceOf("toolbar/looks"), PlaceOf("header/gear")};
    OpenCalendar();
    Choose("dailyCalendar/day5");
    // Kept as a point, because the second of the two quick taps has to land on the same spot even
    // if the button has gone.
    const Vector2 play = PlaceOf("details/play");
    // The delayed answer keeps the deal under way during the taps that follow, seven on each of
    // the three places.
    TestServer::Delay("/daily/board", 0.45);
    Tap(play);
    Tap(play);
    for (int tap = 0; tap < 21; ++tap)
    {
        Tap(bars[tap % 3]);
        ASSERT_FALSE(screens().WillAnyViewBeShowing()) << "nothing may open over the deal";
    }
    WaitFor("toast");
    EXPECT_EQ(board.game().gameDate(), KVNDateTime(2026, 3, 5));
    EXPECT_EQ(Reads("toast/label"), "Daily challenge 3/5/26");
    Wait(5);

    Choose("header/calendar");
    // A day whose board was dealt but not solved offers to start over, unlike an untouched one,
    // which offers to play.
    EXPECT_EQ(Details(), "Mar 5, Not solved yet, Start over");
    Choose("dailyCalendar/done");
    EXPECT_EQ(Reads("toast/label"), "Back to daily challenge 3/5/26");
}

TEST_F(Calendar, IsSparedANewcomerWhoGetsTodaysBoardAtOnce)
{
    // With no history the first choice skips the calendar and deals the board of today; the same
    // choice made again afterwards opens it.
    OpenGameWith({});
    Choose("toolbar/play");
    Choose("playMenu/VYK_DAILY_CHALLENGE");
    EXPECT_FALSE(Sees("dailyCalendar"));
    WaitFor("toast");
    EXPECT_EQ(board.game().gameDate(), KVNDateTime(2026, 3, 14));

    board.WaitUntil([&] { return board.CanPlay() && CanTouch("toolbar/play"); }, "the toolbar");
    Settle();
    Choose("toolbar/play");
    Choose("playMenu/VYK_DAILY_CHALLENGE");
    EXPECT_TRUE(Sees("dailyCalendar"));
}

TEST_F(Calendar, OpensOnlyOnTheServersTimeAndNotAfterTheWaitWasCancelled)
{
    TestServer::Refuse("/time", 500);
    OpenGameWith(DailyHistory());
    screens().ShowDailyChallengeCalendar();
    Settle();
    EXPECT_TRUE(Spots(Get(LocKey::VYK_NO_INTERNET_TEXT)));
    GoBack();

    TestServer::Delay("/time", 2);
    screens().ShowDailyChallengeCalendar();
    // Going back at 1.2 seconds falls before the answer at 2 seconds. By the check the answer has
    // come, and it must not open the calendar any more.
    Wait(1.2f);
    PressBack();
    Wait(2);
    EXPECT_FALSE(screens().IsViewDisplayed());

    // The server still delays by 2 seconds, yet the calendar is there after 0.1: the time learned
    // from the cancelled attempt is used.
    screens().ShowDailyChallengeCalendar();
    Wait(0.1f);
    EXPECT_TRUE(Sees("dailyCalendar")) << "the late answer has told the time";
}

TEST_F(Calendar, WarnsABusyPlayerWhenLastMonthIsAboutToLeave)
{
    struct Case
    {
        const char* story;
        int day, crowns, crownsLastMonth;
        bool warns;
    };
    // A warning needs at most seven days left, at least 5 crowns this month and a previous month
    // that is not complete. On 24 March 31 - 24 = 7 days are left, on the 23rd still 8.
    const Case cases[] = {{"eight days left", 23, 5, 0, false}, {"seven days left", 24, 5, 0, true},
        {"too few crowns", 24, 4, 0, false}, {"last month nearly done", 31, 5, 27, true},
        {"last month is golden", 31, 5, 28, false}};
    OpenGameWith(DailyHistory());
    for (const auto& [story, day, crowns, crownsLastMonth, warns] : cases)
    {
        // Crowns from the case before would count towards this one, and the numbers here do not
        // only rise. Asking alone does not use the warning up, so one object serves all cases.
        challenges().archives().ClearAllData();
        DailyHistory().Crowns(2026, 3, crowns).Crowns(2026, 2, crownsLastMonth).AddTo(challenges().archives());
        EXPECT_EQ(challenges().monthExpirationNotification.ShouldShow({2026, 3, day}), warns) << story;
    }

    challenges().archives().ClearAllData();
    // Only 28 February has a crown, which makes the 27th the latest unsolved day, the one dealt
    // further down.
    DailyHistory().Crowns(2026, 3, 5).Month(2026, 2, std::string(27, '.') + "c").AddTo(challenges().archives());
    screens().ShowLevelUpDialog(2, /*rewardPicture*/ nullptr, "A bow", /*onDone*/ {});
    EXPECT_FALSE(challenges().monthExpirationNotification.ShouldShow({2026, 3, 24})) << "one popup at a time";
    WaitFor("levelUp/primary");
    Choose("levelUp/primary");
    EXPECT_TRUE(challenges().monthExpirationNotification.ShouldShow({2026, 3, 24}));

    // Eleven days later it is 25 March with six days left, so opening the calendar really shows
    // the warning.
    LetDaysPass(11);
    OpenCalendar();
    Settle();
    EXPECT_TRUE(Spots("When April begins, the boards of February will be gone. Would you like to play one now?"));
    Choose("messageBox/button2");
    WaitFor("toast");
    EXPECT_EQ(board.game().gameDate(), KVNDateTime(2026, 2, 27));

    // A fresh object that loads the saved data stands for the next start of the game. It knows
    // that March has been warned about, but is free to warn in another month, even an earlier one.
    VYKDailyChallengeMonthExpirationNotification nextRun;
    KVNDictionaryStorage save;
    challenges().monthExpirationNotification.SaveMyData(save);
    nextRun.LoadMyData(save);
    EXPECT_FALSE(nextRun.ShouldShow({2026, 3, 31}));
    DailyHistory().Crowns(2026, 4, 5).Crowns(2025, 12, 5).AddTo(challenges().archives());
    EXPECT_TRUE(nextRun.ShouldShow({2026, 4, 23}));
    EXPECT_TRUE(nextRun.ShouldShow({2025, 12, 31})) << "the clock was set back";
    // The object that showed its warning stays silent for the rest of the run, although the loaded
    // one agrees to the very same day.
    EXPECT_FALSE(challenges().monthExpirationNotification.ShouldShow({2026, 4, 23})) << "once a run";
}

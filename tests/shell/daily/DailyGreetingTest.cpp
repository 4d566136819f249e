/*
 * Starts the game on a simulated phone and checks what it offers unasked: a message box, the daily
 * calendar, or crowns from a launch link. A test installs with a prepared save, changes the phone,
 * the clock or the settings, and then restarts or resumes the engine, so that the game meets the
 * change on its way in. Results are read from named objects on the screen and from the date of the
 * board.
 */
#include "core/values/KVNHash.h"
#include "device/Phone.h"
#include "engine/files/Settings.h"
#include "engine/text/Label.h"
#include "game/daily/DailyPlayer.h"

using namespace std::chrono_literals;

namespace
{
/// What leads a player to the daily challenges when the game starts or comes back.
struct DailyGreeting : DailyPlayer
{
    static void BetweenGames(KVNIStorageWriter& save) { save.SetBool("GameLogic_Game_In_Progress", false); }

    void InstallWithReminders(const BoardPlayer::SaveChange& change = {})
    {
        // Granted before the install, so the reminders can be switched on below without asking the
        // system.
        Phone::instance().notifications = SimulatedNotifications::Granted;
        Install(change);
        daily().hasViewedDailyChallengeMenu = true;
        daily().EnableNotifications({}, "", /*askTheOS*/ false);
    }
    bool SeesABox() { return robot->Wait(1), robot->Sees("messageBox"); }
    void AnswerYesAndExpectTheBoardOf(KVNDateTime day)
    {
        robot->Tap("messageBox/button2");
        // The box may go before its board has arrived, so the date is read only once the board can
        // be played.
        HurryUntil([this] { return board->CanPlay(); });
        robot->Wait(1);
        EXPECT_EQ(board->game().gameDate(), day);
        EXPECT_FALSE(robot->Sees("playMenu") || robot->Sees("xpBar"));
    }
    bool ComesBackToTheCalendar(bool hasTappedReminder)
    {
        robot->engine.SetPaused(true);
        // The payload changes while the engine is paused, so that it is in place when the game
        // resumes.
        Phone::instance().notificationPayload = hasTappedReminder ? R"({"isDailyChallengeReminder": true})" : "";
        robot->engine.SetPaused(false);
        robot->Wait(1);
        return robot->Sees("dailyCalendar");
    }
};
}  // namespace

TEST_F(DailyGreeting, AnnouncesThemOnceAfterAnUpdate)
{
    Install(
        [](KVNIStorageWriter& save)
        {
            BetweenGames(save);
            save.SetBool("IsExistingUser", true);
        });
    ASSERT_TRUE(SeesABox());
    AnswerYesAndExpectTheBoardOf(March(14));

    logic().LoadNextRandomGame();
    Restart();
    EXPECT_FALSE(SeesABox());
}

TEST_F(DailyGreeting, AnnouncesNothingToWhoeverBeganWithThem)
{
    Install();
    robot->engine.Quit();
    // Quit, SwitchOn and OpenGame are called one by one so that the version can change between two
    // runs.
    SwitchOn();
    Settings::Replace("version", "9.0.0");
    board->OpenGame();
    EXPECT_FALSE(SeesABox());
}

TEST_F(DailyGreeting, RemindsOnlyBetweenGames)
{
    InstallWithReminders();
    Restart(24h);
    EXPECT_FALSE(SeesABox());

    PlaceCats();
    Restart(25h);
    ASSERT_TRUE(SeesABox());
    AnswerYesAndExpectTheBoardOf(March(15));
}

TEST_F(DailyGreeting, OpensTheCalendarForATappedReminderNowOrNever)
{
    InstallWithReminders(BetweenGames);
    Phone::instance().tappedNotification = 100;
    Restart(36h);
    robot->Wait(1);
    EXPECT_TRUE(robot->Sees("dailyCalendar")) << "at a start";
    robot->PressBack();
    robot->Wait(1);
    EXPECT_TRUE(ComesBackToTheCalendar(/*hasTappedReminder*/ true)) << "over the play menu";

    ASSERT_TRUE(Play(March(15)));
    robot->Wait(1);
    robot->Tap("header/gear");
    robot->Wait(1);
    EXPECT_FALSE(ComesBackToTheCalendar(/*hasTappedReminder*/ true)) << "over the settings";
    robot->PressBack();
    robot->Wait(1);
    // The reminder refused over the settings must not be kept: resuming without a new one leaves
    // the calendar shut.
    EXPECT_FALSE(ComesBackToTheCalendar(/*hasTappedReminder*/ false)) << "out of the blue";
    EXPECT_TRUE(ComesBackToTheCalendar(/*hasTappedReminder*/ true)) << "over a board";
}

TEST_F(DailyGreeting, NamesTheBoardThatTheBoxBringsAndNotTheFormerOne)
{
    Install(DailyHistory().Crowns(2026, 3, 5));
    ASSERT_TRUE(Play(March(14)));
    Restart(10 * 24h);
    ASSERT_TRUE(SeesABox()) << "of the month that is about to leave";
    // Holds the new board back for a while, so that a toast naming the board still on the table,
    // 14 March, would be caught.
    TestServer::Delay(BOARDS, 1);
    robot->Tap("messageBox/button2");
    HurryUntil([this] { return robot->Sees("toast"); });
    EXPECT_EQ(robot->Find("toast/label")->Need<Label>().text(), "Daily challenge 2/28/26");
}

TEST_F(DailyGreeting, SavesRestoredCrownsAtOnce)
{
    Install();
    TestServer::ShiftClock(48h);  // the device's lags
    // One byte each for day and month, with the year above them. The code holds the first day in
    // its upper 32 bits and the last in its lower ones, here 10 to 19 March, which is why 64 bits
    // are needed.
    const std::int64_t march10 = 2026 << 16 | 3 << 8 | 10;
    const std::string code = std::to_string(march10 << 32 | (march10 + 9));
    Phone::instance().launchLink =
        "cats://launch?dccr=" + code + "&dccrh=" + CalcMD5(code + Settings::Text("crownRestoreSalt"));
    Restart();
    // Without the link, the second start can show only crowns that the first one saved.
    Phone::instance().launchLink.clear();
    Restart();
    // Nine empty days, then the 10th to the 16th: the server's clock is 48 hours ahead of the
    // 14th, and the link's last three days are still to come.
    EXPECT_EQ(DaysOfMarch(), ".........JJJJJJJ") << "up to today";
}

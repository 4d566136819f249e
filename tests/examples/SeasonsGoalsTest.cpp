/*
 * Follows the daily goals through games, midnight, reminders, toasts and restarts. A goal goes
 * from InProgress to Achieved, then Awarded, and becomes AwardedAndSeen once the goals screen has
 * shown it; until then its award waits in goalsProgressionDeltas. Some tests play by the buttons a
 * player would use, others set goals and calendar directly to reach a rare moment. Tests that need
 * the goals screen free mostly call ReadTutorial first, because the tutorial comes up at the first
 * opening.
 */
#include <gmock/gmock.h>

#include "SeasonsPlayer.h"
#include "device/services/KVNNotificationServices.h"
#include "engine/files/Files.h"
#include "engine/text/Label.h"
#include "events/goals/VYKGoalsManager.h"
#include "events/weekly/VYKWeeklyEventsManager.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "progression/levels/VYKProgressionManager.h"
#include "seasons/SeasonsGame.h"
#include "seasons/SeasonsGoalStats.h"

using testing::Each;
using testing::ElementsAre;

namespace
{
/// The first goals are always the same: a win, a win without an undo, and one on a large board. So one win can bring
/// all three, and the bonus.
struct GoalsPlayer : SeasonsPlayer
{
    GoalsPlayer() { Start(); }

    // Looked up anew at each call, so that no test holds on to a manager across a restart.
    static VYKGoalsManager& goals() { return *VYKGoalsManager::instance(); }
    static std::vector<GoalState> States()
    {
        std::vector<GoalState> states;
        for (int slot = 0; slot < VYKGoalsManager::numGoalSlots; ++slot)
            states.push_back(goals().GetActiveGoalAtIndex(slot)->currentGoalState());
        return states;
    }
    // Only marks the goals as achieved. The awards follow from ProcessCompletedGoals or from a
    // refresh.
    static void ReachAll()
    {
        for (int slot = 0; slot < VYKGoalsManager::numGoalSlots; ++slot)
            goals().GetActiveGoalAtIndex(slot)->SetCurrentGoalState(GoalState::Achieved);
    }
    // Slots count from 0, but the buttons from 1: slot 0 is "goals/goal1" on the screen.
    static std::string NameOf(int slot) { return goals().GetActiveGoalAtIndex(slot)->name; }

    void OpenGoals() { TapWhenPossible("toolbar/games"); }
    void CloseGoals()
    {
        TapWhenPossible("goals/doneButton");
        // Returns only when the panel is out of sight, so the next tap doesn't meet a screen on
        // its way out.
        WaitUntil([&] { return !robot->Sees("goals/panel"); }, "the end of the goals screen");
    }
    void ReadTutorial()
    {
        OpenGoals();
        TapWhenPossible("goalsTutorial/close");
        CloseGoals();
    }
    /// With it all goals of the first day are reached.
    void WinLargeBoard()
    {
        // Starts from the third goal's own button, as that is the goal that asks for a large
        // board. The tutorial has to be read before, or it would lie over the button.
        OpenGoals();
        TapWhenPossible("goals/goal3/play");
        WaitUntil([&] { return SeasonsGame::instance()->isGameInProgress(); }, "a game");
        TapWhenPossible("place/move");
        TapWhenPossible("place/win");
    }
    /// Whatever still asks for an answer gets one, until the panel can be used again.
    void ReturnToPanel()
    {
        WaitUntil(
            [&]
            {
                // More than one button may be tapped in one look, but each is checked just before
                // its tap, after the effects of the one before.
                for (const char* way :
                    {"messageBox/button1", "levelUp/primary", "goalsTutorial/close", "goals/doneButton"})
                    if (CanUse(way))
                        robot->Tap(way);
                // A usable button alone isn't enough: the end of a game may still be playing, or
                // the goals screen may still be in sight.
                return CanUse("place/nextDay") && !robot->Sees("goals/panel") &&
                       !SeasonsGame::instance()->isEndGameFlowPlaying();
            },
            "the panel", /*longestSeconds*/ 60);
    }
};
}  // namespace

TEST_F(GoalsPlayer, ReachesTheFirstDaysGoalsAndGetsNewOnesAtMidnight)
{
    ReadTutorial();
    EXPECT_TRUE(goals().hasEverShownGoalsTutorial());
    WinLargeBoard();
    // The awards are given at once with the win. The screen that is waited for next only shows
    // them.
    EXPECT_THAT(States(), ElementsAre(GoalState::Awarded, GoalState::Awarded, GoalState::Awarded));
    WaitUntil([&] { return robot->Sees("goals/panel"); }, "the awards");
    ReturnToPanel();
    EXPECT_THAT(States(), Each(GoalState::AwardedAndSeen));
    EXPECT_EQ(goals().numTimesBonusEarned(), 1);
    // Both queues have to be empty, that of the goals and that of the levels, or the same award
    // would be shown again.
    EXPECT_TRUE(goals().goalsProgressionDeltas.empty());
    EXPECT_FALSE(VYKProgressionManager::instance()->PeekProgressionDeltaQueue());

    robot->Tap("place/nextDay");
    WaitUntil([&] { return NameOf(0) == "second_easy"; }, "new goals");
    WaitUntil([&] { return robot->Sees("newGoalsToast"); }, "a toast");
    OpenGoals();
    // The first skip asks: button1 leaves the goal as it is, button2 exchanges it. After one
    // agreement the second goal is exchanged without a box.
    TapWhenPossible("goals/goal1/skip");
    EXPECT_FALSE(goals().hasOldGoals());
    TapWhenPossible("messageBox/button1");
    EXPECT_EQ(NameOf(0), "second_easy") << "cancelled";
    TapWhenPossible("goals/goal1/skip");
    TapWhenPossible("messageBox/button2");
    WaitUntil([&] { return NameOf(0) != "second_easy"; }, "another goal");
    TapWhenPossible("goals/goal2/skip");
    WaitUntil([&] { return NameOf(1) != "second_medium"; }, "another goal, without a question");
    CloseGoals();
}

TEST_F(GoalsPlayer, StartsAfreshOnEachBoard)
{
    using enum KVNLogicOperatorInt::LogicalOperators;
    const auto moves = std::make_shared<SeasonsGoalStatMoves>();
    const auto undos = std::make_shared<SeasonsGoalStatUndos>();
    // Together they ask for at least five moves with at most one undo.
    moves->backingLogicalOp = {GreaterThanOrEqual, 5};
    undos->backingLogicalOp = {LessThanOrEqual, 1};
    goals().GetActiveGoalAtIndex(0)->stats = {moves, undos};
    const auto play = [](int numUndos)
    {
        SeasonsGame& game = *SeasonsGame::instance();
        game.DealGame(SeasonsGame::Deal::Plain);
        for (int undo = 0; undo < numUndos; ++undo)
        {
            game.Move();
            game.Undo();
        }
        for (int move = 0; move < 5; ++move)
            game.Move();
    };
    // Two moves are taken back before the five that stay, so the 2 undos exceed the 1 allowed. The
    // second board has none and reaches the goal; it couldn't if the 2 were carried over.
    play(/*numUndos*/ 2);
    EXPECT_EQ(States()[0], GoalState::InProgress);
    play(/*numUndos*/ 0);
    EXPECT_EQ(States()[0], GoalState::Achieved);
}

TEST_F(GoalsPlayer, CountsTheMovesOfAGameOnce)
{
    const auto moves = std::make_shared<SeasonsGoalStatMoves>();
    // A progressive stat adds up over several games, which makes it possible to count one game
    // twice.
    moves->isProgressive = true;
    moves->backingLogicalOp = {KVNLogicOperatorInt::LogicalOperators::GreaterThanOrEqual, 2};
    goals().GetActiveGoalAtIndex(0)->stats = {moves};
    SeasonsGame& game = *SeasonsGame::instance();
    game.DealGame(SeasonsGame::Deal::Plain);
    game.Move();
    game.Lose();
    // The lost game has already been counted with its one move. Evaluating again must leave 1; a
    // second count would give 2 and reach the goal without another move.
    goals().EvaluateGoals(nullptr);
    EXPECT_EQ(moves->progressCurVal(), 1);
}

TEST_F(GoalsPlayer, IsNotRemindedOnADayOnWhichItHasPlayed)
{
    goals().EnableDailyGoalNotifications({}, /*onlyEnableIfPermissionGranted*/ false);
    // The reminders were set the day before, so the game played now has to move them.
    robot->engine.clock().ShiftCalendar(std::chrono::days(1));
    SeasonsGame::instance()->DealGame(SeasonsGame::Deal::Plain);
    SeasonsGame::instance()->Lose();
    // This is 24 hours after the shifted time, so a reminder later today would fail the comparison
    // below.
    const auto tomorrow = (robot->engine.clock().CalendarNow() + std::chrono::days(1)).time_since_epoch();
    const auto reminders = KVNNotificationServices::alarms();
    // Also keeps the loop from passing over an empty list.
    EXPECT_EQ(reminders.size(), 5u);
    for (const auto& reminder : reminders)
        EXPECT_GT(std::chrono::milliseconds(reminder.fireTime), tomorrow);
}

TEST_F(GoalsPlayer, SwitchesRemindersAndToasts)
{
    TapWhenPossible("header/gear");
    // Each tap flips the switch. Reminders begin switched off, so the first tap turns them on and
    // the second off.
    for (const bool isOn : {true, false})
    {
        TapWhenPossible("SETTINGS_MENU/GoalReminders");
        robot->Wait(1);
        EXPECT_EQ(goals().goalNotificationsEnabled(), isOn);
    }
    TapWhenPossible("SETTINGS_MENU/GoalToasts");
    EXPECT_FALSE(goals().goalAnimationsEnabled());
    TapWhenPossible("SETTINGS_MENU/done");
    Start();
    EXPECT_FALSE(goals().goalAnimationsEnabled()) << "also after a restart";
    // The toasts were left off before the restart, so the three taps give on, off, on. The badge
    // has to follow the switch each time.
    for (const bool isOn : {true, false, true})
    {
        TapWhenPossible("header/gear");
        TapWhenPossible("SETTINGS_MENU/GoalToasts");
        TapWhenPossible("SETTINGS_MENU/done");
        robot->Wait(0.5f);
        EXPECT_EQ(robot->Sees("toolbar/games/badge"), isOn);
    }
}

TEST_F(GoalsPlayer, FindsTheBadgeAlsoWhenAScreenCutsTheToastsFlightShort)
{
    WaitUntil([&] { return robot->Sees("newGoalsToast"); }, "the toast");
    // One second into its flight the toast is covered by the menu. The 6 seconds below give the
    // flight time to end while the menu is open.
    robot->Wait(1);
    TapWhenPossible("toolbar/play");
    robot->Wait(6);
    TapWhenPossible("playMenu/cancel");
    EXPECT_TRUE(robot->Sees("toolbar/games/badge"));
}

TEST_F(GoalsPlayer, FeelsNothingOfAToastThatHasVanished)
{
    // Waits until the toast can be touched, so that the refusal after the turn comes from its
    // vanishing and not from its being late.
    WaitUntil([&] { return robot->Sees("newGoalsToast") && robot->CanTouch("newGoalsToast/body"); }, "the toast");
    robot->Turn(ScreenOrientation::LandscapeLeft);
    robot->Wait(0.5f);
    EXPECT_FALSE(robot->CanTouch("newGoalsToast/body"));
}

TEST_F(GoalsPlayer, MayPlayForTheNextGoalBeforeAnEventOrALeagueHasShownTheWin)
{
    ReadTutorial();
    const std::function<void()> deals[] = {[] { VYKWeeklyEventsManager::instance()->DealWeeklyEventGame(); },
        [] { VYKLeaguesManager::instance()->DealNextLeaguesGame(); }};
    for (const auto& deal : deals)
    {
        // Set again for each deal, because the goal of the first round has been awarded by then.
        // Together with the win it brings up the goals screen.
        goals().GetActiveGoalAtIndex(0)->SetCurrentGoalState(GoalState::Achieved);
        deal();
        TapWhenPossible("place/win");
        WaitUntil(
            [&]
            {
                // "goals/doneButton" is left out on purpose, unlike in ReturnToPanel: the goals
                // screen has to stay open for its play button.
                for (const char* way : {"messageBox/button1", "levelUp/primary"})
                    if (CanUse(way))
                        robot->Tap(way);
                return CanUse("goals/goal3/play");
            },
            "the goals");
        robot->Tap("goals/goal3/play");
        // Leaves time for a screen of the event or the league to come late and cover the new game.
        robot->Wait(8);
        EXPECT_EQ(SeasonsGame::instance()->currentDeal(), SeasonsGame::Deal::Goal);
        EXPECT_TRUE(CanUse("place/win")) << "nothing lies over the new game";
        EXPECT_TRUE(CanUse("toolbar/games"));
    }
}

TEST_F(GoalsPlayer, LosesNoTimeUnderAScreenAndWinsNoneByARestart)
{
    ReadTutorial();
    SeasonsGame::instance()->DealGame(SeasonsGame::Deal::Plain);
    robot->Wait(3);
    OpenGoals();
    robot->Wait(5);
    Start();
    // About 3 seconds were played and 5 spent under the goals screen. Were those counted, it would
    // be 8, well outside the tolerance of 1.
    EXPECT_NEAR(SeasonsGame::instance()->secondsPlayed(), 3, 1);
}

TEST_F(GoalsPlayer, IsAskedBeforeAGameIsLostAndMayWatchMidnightPass)
{
    ReadTutorial();
    SeasonsGame::instance()->DealGame(SeasonsGame::Deal::Plain);
    OpenGoals();
    TapWhenPossible("goals/goal3/play");
    // Declining keeps the running game; the same question is accepted further down with button2.
    TapWhenPossible("messageBox/button1");
    EXPECT_EQ(SeasonsGame::instance()->currentDeal(), SeasonsGame::Deal::Plain);

    // The question is left open on purpose while the day changes beneath it.
    TapWhenPossible("goals/goal1/skip");
    robot->engine.clock().ShiftCalendar(std::chrono::hours(24));
    WaitUntil([&] { return NameOf(2) == "second_hard"; }, "midnight");
    TapWhenPossible("messageBox/button2");
    EXPECT_EQ(NameOf(0), "second_easy") << "the question was about yesterday's goal";
    EXPECT_FALSE(CanUse("goals/doneButton")) << "while the rows turn over";
    TapWhenPossible("goals/goal1/play");
    TapWhenPossible("messageBox/button2");
    WaitUntil([&] { return !robot->Sees("goals/panel"); }, "the end of the goals screen");
    for (int moves = 0; moves < 5; ++moves)
        TapWhenPossible("place/move");
    EXPECT_EQ(States()[0], GoalState::Achieved);
    WaitUntil([&] { return robot->Sees("goalProgressToast"); }, "a toast");
}

TEST_F(GoalsPlayer, IsToldOfEachLevelOnceByYesterdaysAndTodaysAwards)
{
    ReadTutorial();
    VYKProgressionManager::instance()->SetTitleGender(KVNGender::Female);  // or some levels ask for it
    ReachAll();
    goals().RefreshGoalsIfNeeded(/*forceRefreshGoals*/ true);
    const unsigned levelOfYesterday = VYKProgressionManager::instance()->playerLevel();
    ReachAll();
    goals().ProcessCompletedGoals();
    const unsigned levelOfToday = VYKProgressionManager::instance()->playerLevel();
    // The test needs two different levels. If both days ended on the same one, the loop would wait
    // for a second notice that never comes.
    ASSERT_GT(levelOfToday, levelOfYesterday);

    OpenGoals();
    for (const unsigned level : {levelOfYesterday, levelOfToday})
    {
        WaitUntil([&] { return CanUse("levelUp/primary"); }, "a level", /*longestSeconds*/ 30);
        EXPECT_THAT(robot->Find("levelUp/title")->Need<Label>().text(), testing::HasSubstr(std::to_string(level)));
        robot->Tap("levelUp/primary");
        // After the first level a box offers reminders, and it has to be answered before the next
        // level can show.
        if (level == levelOfYesterday)
            TapWhenPossible("messageBox/button1");  // no reminders
    }
    CloseGoals();
}

TEST_F(GoalsPlayer, KeepsTodaysAwardsWhileMidnightEndsThoseOfYesterday)
{
    ReadTutorial();
    ReachAll();
    goals().RefreshGoalsIfNeeded(/*forceRefreshGoals*/ true);
    ReachAll();
    goals().ProcessCompletedGoals();
    OpenGoals();
    // Yesterday's awards are now being shown, and the refresh below brings another midnight into
    // the midst of it.
    robot->Wait(1.5f);
    goals().RefreshGoalsIfNeeded(/*forceRefreshGoals*/ true);
    // A copy, to compare with after the steps still running have had their time.
    const std::vector<VYKProgressionDelta> ofToday = goals().goalsProgressionDeltas;
    // Three goals and the bonus of the second day. Those of the first day must not be among them,
    // or there would be 8.
    EXPECT_EQ(ofToday.size(), 4u);
    robot->Wait(4);  // yesterday's steps go on
    EXPECT_EQ(goals().goalsProgressionDeltas, ofToday);
    ReturnToPanel();
    EXPECT_TRUE(goals().goalsProgressionDeltas.empty());
    EXPECT_FALSE(VYKProgressionManager::instance()->PeekProgressionDeltaQueue());
}

TEST_F(GoalsPlayer, GetsThroughTheAwardsHoweverTheyAreDisturbed)
{
    struct Case
    {
        const char* story;
        std::function<void()> disturb;
    };
    const Case cases[] = {
        {"turning the phone", [&] { robot->Turn(ScreenOrientation::LandscapeLeft); }},
        {"the back key", [&] { robot->PressBack(); }},
        {"a restart", [&] { Start(); }},
    };
    // Three disturbances at eight moments make 24 runs, from just after the win until 12 seconds
    // later.
    for (const auto& [story, disturb] : cases)
        for (const float moment : {0.05f, 0.8f, 1.7f, 3.0f, 5.2f, 7.5f, 9.5f, 12.0f})
        {
            SCOPED_TRACE(std::string(story) + " after seconds: " + std::to_string(moment));
            // The robot goes before its files, so that nothing still running can write into the
            // emptied folder. Each run then begins as a new player.
            robot.reset();
            for (const auto& entry : std::filesystem::directory_iterator(DataFolder::Path()))
                std::filesystem::remove_all(entry);
            Start();
            ReadTutorial();
            const std::uint64_t exp = VYKProgressionManager::instance()->GetTotalPlayerExp();
            WinLargeBoard();
            robot->Wait(moment);
            disturb();
            ReturnToPanel();
            // The three goals and the bonus bring 440 together. A lost award would leave less, and
            // one given twice more.
            EXPECT_EQ(VYKProgressionManager::instance()->GetTotalPlayerExp(), exp + 20 + 40 + 80 + 300);
            EXPECT_TRUE(goals().goalsProgressionDeltas.empty());
            // Opened once more, as a disturbance may have kept the screen from showing every
            // award.
            OpenGoals();
            CloseGoals();
            EXPECT_THAT(States(), Each(GoalState::AwardedAndSeen));
        }
}

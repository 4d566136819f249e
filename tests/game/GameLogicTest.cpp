/*
 * Checks the rules behind the board: which cat lies in front, what a move is, which time counts,
 * when a game is won or lost and how it returns from a save. A larger zCoord lies further in
 * front. Wins, hints and dealt games are read from the shared statistics, which show what the game
 * reported and not just what it displays. Tests that need a prepared save or a restart set up
 * their own player, as Crown would already have opened a game.
 */
#include "ConsoleWatch.h"
#include "Crown.h"
#include "content/NimbrelUserSettings.h"
#include "core/save/KVNPrefbook.h"
#include "presentation/screens/KVNUIManager.h"
#include "puzzle/NimbrelMove.h"
#include "statistics/NimbrelStatistics.h"

using TheGame = Crown;

namespace
{
const NimbrelStatistics& Statistics()
{
    return NimbrelStatistics::instance();
}
}  // namespace

TEST_F(TheGame, HidesNoCatUnderAnother)
{
    // SMALL takes (0, 0) and (0, 1), both of which LEFT covers as well. In front of it LEFT would
    // hide it completely, so LEFT goes beneath.
    Put(SMALL, {0, 0});
    PutRight(LEFT);
    EXPECT_LT(Cat(LEFT).zCoord, Cat(SMALL).zCoord);

    // At (2, 1) only the lower half of SMALL meets BAR, so the cat dropped last may lie in front.
    Put(SMALL, {2, 1});
    PutRight(BAR);
    EXPECT_GT(Cat(BAR).zCoord, Cat(SMALL).zCoord) << "both can be seen";

    // Sends BAR back to the bar, so that it can be dropped once more with the setting switched on.
    Tap(board.PlaceOfCat(BAR));
    board.WaitForCats();
    NimbrelUserSettings::instance().isConfirmPlacementEnabled = true;
    PutRight(BAR);
    EXPECT_LT(Cat(BAR).zCoord, Cat(SMALL).zCoord) << "a locked cat lies under those that are still to be moved";
    ExpectEverythingAgrees();
}

TEST_F(TheGame, HidesNoCatUnderSeveral)
{
    // SMALL takes (1, 1) and (1, 2). LEFT covers the first and BAR the second, so neither hides it
    // alone but both together would. BAR, which comes later, has to go beneath.
    Put(SMALL, {1, 1});
    PutRight(LEFT);
    EXPECT_GT(Cat(LEFT).zCoord, Cat(SMALL).zCoord) << "half of it can be seen";
    PutRight(BAR);
    EXPECT_LT(Cat(BAR).zCoord, Cat(SMALL).zCoord);
    ExpectEverythingAgrees();
}

TEST_F(TheGame, LetsNoDroppedCatVanishUnderTheOthers)
{
    for (const int catIndex : {SMALL, BAR, RIGHT})
        PutRight(catIndex);
    // All four cells of LEFT are taken here: (2, 0) and (2, 1) by SMALL, (3, 1) by RIGHT and (2,
    // 2) by BAR. In front of RIGHT it can still be seen at (3, 1).
    Put(LEFT, board.SolutionCellOf(SMALL));
    EXPECT_GT(Cat(LEFT).zCoord, Cat(RIGHT).zCoord);
}

TEST_F(TheGame, KeepsDepthsSmallAndEveryMove)
{
    NimbrelGameLogic& logic = board.logic();
    for (int round = 0; round < 40; ++round)
    {
        // The remainder alternates between 0 and 1, so each call changes a place and counts: 40
        // rounds of two make 80 moves.
        logic.AttemptMoveCatToBoard(SMALL, 2, round % 2);
        logic.AttemptMoveCatToBoard(BAR, round % 2, 2);
        ASSERT_LE(Cat(BAR).zCoord, 12);
        ASSERT_GT(Cat(BAR).zCoord, Cat(SMALL).zCoord);
    }
    EXPECT_EQ(numMoves(), 80);
    // Entries that only note depths are allowed four times in all. If they were written every
    // round, the history and the save would grow with them.
    EXPECT_EQ(board.game().moveHistory().size(), 80 + 4) << "depths are noted anew, not again and again";
    ExpectEverythingAgrees();
}

TEST_F(TheGame, CountsOnlyTheTimeInWhichItIsPlayed)
{
    Wait(2);
    // The clock stands still until the first move.
    EXPECT_EQ(board.logic().gameSeconds(), 0);
    for (const int seconds : {2, 4})
    {
        board.logic().AttemptMoveCatToBoard(SMALL, 0, 0);
        Wait(1.5f);
        KVNUIManager::instance()->ShowInternetConnectionRequired();
        Wait(2);
        PressBack();
        Wait(2);
        // Each round waits 5.5 seconds but adds only 2 to the time, as what passes under the popup
        // is left out.
        EXPECT_EQ(board.logic().gameSeconds(), seconds);
    }
}

TEST_F(TheGame, IsWonOnceWhateverHappensToTheLastCatInTheAir)
{
    // The win is entered when the last cat is dropped, not when it lands, so the statistics and
    // the save are complete while it still flies.
    board.Solve();
    EXPECT_EQ(Statistics().totalWins(), 1);
    ASSERT_TRUE(board.view().IsAnyCatInTheAir());
    // The default is true, so a missing key would fail here as well.
    EXPECT_FALSE(BoardPlayer::ReadSave().GetBool("GameLogic_Game_In_Progress", true));
    EXPECT_FALSE(IsUsable("toolbar/play"));

    EXPECT_FALSE(board.Grab(SMALL));
    Turn(ScreenOrientation::LandscapeLeft);
    Wait(1.2f);
    EXPECT_TRUE(Sees("victoryBanner"));
    for (const int catIndex : {SMALL, LEFT, BAR, RIGHT})
        EXPECT_EQ(MoodOf(catIndex), CatAnimationState::Happy);

    // Grab caught no cat but did put the finger down. Letting go of it is the touch that ends the
    // banner.
    Lift();
    EXPECT_FALSE(Sees("victoryBanner")) << "a touch skips it";
    EXPECT_EQ(Statistics().totalWins(), 1);
}

TEST_F(TheGame, LeavesTheCheeringBehindWithTheBoard)
{
    board.Solve();
    // The new board is dealt in the middle of the cheering, so moods and banner would show if
    // anything were carried over.
    board.WaitUntil([this] { return Sees("victoryBanner"); }, "the banner");
    board.Deal("first-crown");
    Wait(1);
    for (const int catIndex : {SMALL, LEFT, BAR, RIGHT})
        EXPECT_EQ(MoodOf(catIndex), CatAnimationState::Idle);
    EXPECT_FALSE(Sees("victoryBanner"));
    EXPECT_TRUE(IsUsable("toolbar/hint"));
}

TEST_F(TheGame, GoesOnDealingWhenTheDeviceIsTurned)
{
    PutRight(SMALL);
    board.logic().ReplayGame();
    // Refused while the cats are still being dealt, which also keeps the number of moves at 0.
    EXPECT_FALSE(board.logic().AttemptMoveCatToBoard(SMALL, 0, 0));
    for (const ScreenOrientation held : {ScreenOrientation::LandscapeLeft, ScreenOrientation::Portrait})
    {
        Wait(0.2f);
        Turn(held);
    }
    ExpectEverythingAgrees();
    EXPECT_EQ(numMoves(), 0);
    EXPECT_EQ(Statistics().totalWinsAndLosses(), 0) << "a replay is no loss";

    // Unlike a replay, going on to another board closes the unfinished game in the totals.
    board.logic().LoadNextRandomGame();
    EXPECT_EQ(Statistics().totalWinsAndLosses(), 1);
    EXPECT_EQ(Statistics().numberOfGamesDealt(), 2);
}

TEST_F(TheGame, OffersThePlayMenuWhenThereIsNoBoardToDeal)
{
    ConsoleWatch::ExpectError("null board");
    board.logic().LoadGame(nullptr, GameType::Random, /*isGameReplayed*/ false, /*isHardMode*/ false);
    EXPECT_TRUE(Sees("playMenu"));
}

TEST_F(Player, WinsASavedGameThatIsSolvedAlready)
{
    BoardPlayer board(*this);
    board.OpenGameOn("first-two",
        [](KVNIStorageWriter& save)
        {
            // The saved moves already solve the board, so the win has to be noticed on loading,
            // without another move. The time of 42.5 seconds is entered as 42.
            save.SetString("GameModel_Moves_Array",
                MovesList::Serialize({NimbrelMove::OfCat(0, {0, 0, 0}, true), NimbrelMove::OfCat(1, {1, 1, 1}, true)}));
            save.SetFloat("GameLogic_Game_Timer_Time", 42.5f);
        });
    EXPECT_TRUE(board.logic().IsEndGameSequencePlaying());
    EXPECT_EQ(Statistics().totalWinTime(), 42);
}

TEST(ASavedGame, GoesOnWithItsHintsAndAsAReplay)
{
    // Held in an optional, so that the first player can be destroyed before the second is built.
    std::optional<RobotPlayer> robot(std::in_place);
    // A passing BoardPlayer for each call, so that none is left referring to the robot that goes
    // away below.
    BoardPlayer(*robot).OpenGameOn("first-crown");
    BoardPlayer(*robot).logic().ReplayGame();
    robot->Wait(5);
    BoardPlayer(*robot).PlaceCats(1);
    robot->Wait(3);
    robot->Tap("toolbar/hint");

    robot.reset();  // as if it had been killed right then
    robot.emplace();
    BoardPlayer board(*robot);
    // Opens from what the first player left behind, without preparing a save.
    board.OpenGame();
    EXPECT_TRUE(board.logic().isGameReplayed());
    EXPECT_GE(board.logic().gameSeconds(), 3);
    board.Solve();
    EXPECT_EQ(Statistics().totalWins(), 1);
    // The hint was taken before the restart, but must still count against the win after it.
    EXPECT_EQ(Statistics().winsWithoutHints(), 0);

    board.Deal("first-crown");
    // The same board dealt anew is no replay and has forgotten the hint, so this win does count as
    // one without.
    EXPECT_FALSE(board.logic().isGameReplayed());
    board.Solve();
    EXPECT_EQ(Statistics().winsWithoutHints(), 1);
}

TEST(ASavedGame, ThatCannotGoOnCostsNoLoss)
{
    ConsoleWatch::ExpectError("Could not find board");
    ConsoleWatch::ExpectError("Unable to resume game");
    const std::pair<const char*, const char*> damages[] = {
        {"GameModel_Board_ID", "gone"}, {"LastAppVersionRan", "1.1.9"}};
    for (const auto& [key, value] : damages)
    {
        SCOPED_TRACE(key);
        // Each damage gets a player of its own, so the second one meets nothing left over from the
        // first.
        RobotPlayer robot;
        BoardPlayer board(robot);
        board.OpenGameOn("first-crown",
            [&](KVNIStorageWriter& save)
            {
                save.SetString(key, value);
                save.SetBool("HasShownDailyChallengeNewFeaturePrompt", true);
            });
        EXPECT_FALSE(board.logic().isGameInProgress());
        // Nothing is expected of this call directly; it must get by without a game in progress.
        board.logic().PerformHints();

        robot.Wait(1);
        robot.Tap("playMenu/CAT_NEW_PUZZLE");
        board.WaitUntil([&] { return board.CanPlay(); }, "a board");
        // Neither the game that was given up nor the new one may appear in the totals.
        EXPECT_EQ(Statistics().totalWinsAndLosses(), 0);
    }
}

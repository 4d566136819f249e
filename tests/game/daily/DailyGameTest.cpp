/*
 * Plays daily challenges through the whole game: dealing, winning, being killed and resumed, and
 * giving up on a slow or silent server. Results are read from the game model, the screen and the
 * month drawn as letters, where J is a day won on the day itself, c one won later and v one that
 * was begun but not won. Restarts count their hours from the first start on 14 March, not from the
 * restart before.
 */
#include "ConsoleWatch.h"
#include "DailyPlayer.h"
#include "content/NimbrelUserSettings.h"
#include "core/save/KVNPrefbook.h"
#include "engine/text/Label.h"
#include "robots/Referee.h"

using namespace std::chrono_literals;

namespace
{
constexpr const char* CURRENT_BOARD_KEY = "KEY_HLK_DCM_CurrentDailyChallengeServerResponse";

struct DailyGame : DailyPlayer
{
    void WaitForResults()
    {
        // The results can be seen before their button takes a touch, so both are waited for.
        HurryUntil([this] { return robot->Sees("results") && robot->CanTouch("results/next"); });
    }
    void Choose(std::string_view button)
    {
        // Waits on both sides of the tap, so that what is opening can be touched and what the tap
        // sets off has time to happen.
        robot->Wait(0.6f);
        robot->Tap(button);
        robot->Wait(0.6f);
    }
};
}  // namespace

TEST_F(DailyGame, GoesFromTodayToYesterdayAndThenToOtherBoards)
{
    // Leaves just the 13th and 14th open, so the game must offer first one, then the other, and
    // then run out of days.
    Install(DailyHistory().Crowns(2026, 2, 28).Crowns(2026, 3, 12));
    EXPECT_FALSE(robot->Sees("header/calendar"));
    daily().DealNextBestDailyChallengeGame();
    HurryUntil([this] { return board->game().gameDate() == March(14) && board->CanPlay(); });
    EXPECT_EQ(board->game().boardID(), "DC:40520628");
    EXPECT_TRUE(robot->Sees("header/calendar"));

    board->Solve();
    WaitForResults();
    EXPECT_EQ(robot->Find("results/date")->Need<Label>().text(), "Daily challenge 3/14/26");
    Choose("results/next");
    HurryUntil([this] { return board->CanPlay(); });
    EXPECT_EQ(board->game().gameDate(), March(13));

    PlaceCats();
    EXPECT_EQ(DaysOfMarch(), "JJJJJJJJJJJJcJ");
    logic().LoadNextGameFromCurrentGameType();
    HurryUntil([this] { return board->CanPlay(); });
    // No open day is left, so the next game is a random one and nothing of the daily challenge
    // stays behind.
    EXPECT_EQ(board->game().gameType(), GameType::Random);
    EXPECT_FALSE(daily().currentDCBoard || robot->Sees("header/calendar"));
}

TEST_F(DailyGame, SurvivesAKillAtEveryStep)
{
    Install();
    ASSERT_TRUE(Play(March(13)));

    // Killed as the next deal begins, and back the day after without a network.
    daily().PlayDailyChallengeGame(March(14));
    board->WaitUntil([] { return logic().isDealing(); }, "the deal");
    // Holds on to the model beyond the restart, to compare it with the game that is resumed.
    auto left = logic().activeGameModel();
    Restart(24h, Network::None);
    EXPECT_NO_THROW(Referee::CheckSameGame(*left, board->game()));
    EXPECT_EQ(board->game().board()->shape, left->board()->shape);
    board->WaitUntil([this] { return robot->Sees("toast"); }, "the toast");

    PlaceCats(2);
    left = logic().activeGameModel();
    Restart(25h, Network::None);
    EXPECT_NO_THROW(Referee::CheckSameGame(*left, board->game()));

    // The win is booked when this returns, but its results haven't been shown when the game is
    // killed.
    PlaceCats();
    Restart(26h, Network::None);
    EXPECT_FALSE(logic().isGameInProgress());
    // The 14th was begun on its day and finished on the 15th, and still earns a J. The 13th was
    // left for it and stays a v.
    EXPECT_EQ(DaysOfMarch(), "............vJ");

    Choose("playMenu/VYK_REPLAY");
    HurryUntil([this] { return board->CanPlay(); });
    EXPECT_EQ(board->game().boardID(), left->boardID());
    PlaceCats();
    // Winning the same day again doesn't add to the count.
    EXPECT_EQ(daily().archives().GetTotalNumOfCompletedChallenges(), 1);
}

TEST_F(DailyGame, IsNotResumedOnABoardThatIsNotItsOwn)
{
    Install();
    ASSERT_TRUE(Play(March(13)));
    const std::string otherDay = daily().currentDCBoard->serverResponse.ToJson();
    ASSERT_TRUE(Play(March(14)));
    const std::string rightId = std::to_string(daily().currentDCBoard->serverResponse.id);

    ConsoleWatch::AllowErrors();
    // The record of another day, one that doesn't parse, and one with the right date and id but no
    // board.
    for (const std::string& record : {otherDay, std::string("{]"), R"({"date":"3/14/2026","id":)" + rightId + "}"})
    {
        SCOPED_TRACE(record);
        // The save is changed between switching on and opening, because the game reads it when it
        // opens.
        SwitchOn();
        KVNPrefbook save = BoardPlayer::ReadSave();
        save.SetBool("GameLogic_Game_In_Progress", true);
        save.SetString(CURRENT_BOARD_KEY, record);
        save.SavePrefs();
        board->OpenGame();
        EXPECT_TRUE(!logic().isGameInProgress() && robot->Sees("playMenu"));
    }
}

TEST_F(DailyGame, EarnsNothingByTheDevicesClock)
{
    // The device says 14 March, and the server knows that it is the 12th.
    TestServer::ShiftClock(-48h);
    Install();
    EXPECT_FALSE(Play(March(14)));
    EXPECT_EQ(daily().GetBestDailyChallengeSelection(), March(12));

    TestServer::ShiftClock(48h);
    Restart();
    ASSERT_TRUE(Play(March(14)));
    PlaceCats();
    // The device still says the 14th, but the server's clock is now ahead of it, so the win is a
    // late one.
    EXPECT_EQ(DaysOfMarch(), ".............c");

    Restart({}, Network::None);
    EXPECT_FALSE(Play(March(14))) << "not even a cached board is dealt without the server's time";
}

TEST_F(DailyGame, OffersAnotherBoardWhenItCannotCome)
{
    Install();
    TestServer::Hang(BOARDS);
    const auto running = logic().activeGameModel();
    EXPECT_FALSE(Play(March(1)));
    Choose("messageBox/button1");
    // The first button goes back to the very same game; the second, below, deals another.
    EXPECT_TRUE(board->CanPlay() && logic().activeGameModel() == running);

    TestServer::Refuse(BOARDS, 500);
    EXPECT_FALSE(Play(March(1)));
    Choose("messageBox/button2");
    EXPECT_NE(logic().activeGameModel(), running);
    // Days that were asked for but never came leave no trace in the archives.
    EXPECT_FALSE(daily().archives().HasAnyArchives());
}

TEST_F(DailyGame, LeavesTheMenuToWhoeverGivesUpWaiting)
{
    Install();
    ASSERT_TRUE(Play(March(1)));
    PlaceCats();
    WaitForResults();
    TestServer::Delay(BOARDS, 3);
    Choose("results/next");
    robot->Wait(1);
    robot->PressBack();

    // Back is pressed about 1.6 seconds after the request, and the answer takes 3. This wait lets
    // it arrive, and it must not deal a board over the menu.
    robot->Wait(3);
    EXPECT_EQ(board->game().gameDate(), March(1));
    Choose("playMenu/cancel");
    EXPECT_TRUE(robot->CanTouch("toolbar/play"));
}

TEST_F(DailyGame, FollowsTheModeAndEndsTheStarterBoards)
{
    Install(
        [](KVNIStorageWriter& save)
        {
            // Puts the player among the starter boards, which a daily challenge must end.
            save.SetBool("GameLogic_Has_Completed_Easy_FTUE", false);
            save.SetInt("GameLogic_FTUE_Index", 3);
        });
    ASSERT_TRUE(Play(March(14)));
    EXPECT_TRUE(logic().hasCompletedEasyFTUE());
    const auto normal = board->game().board();

    NimbrelUserSettings::instance().isHardMode = true;
    ASSERT_TRUE(Play(March(14)));
    EXPECT_TRUE(board->game().isGameHardMode());
    EXPECT_EQ(board->game().board()->difficulty, Board::Difficulty::Hard);
    EXPECT_NE(board->game().board()->shape, normal->shape);
}

TEST_F(DailyGame, DealsTheLargestBoardThatAServerMaySend)
{
    // Forty square cats, far apart.
    NimbrelDailyChallengeServerResponse record{.date = "3/1/2026", .boardShape = KVN2DIntArray(32, 32)};
    record.boardShape->FillArrayWithValue(Board::EMPTY_CELL_SENTINEL);
    record.cats.emplace();
    for (int index = 0; index < 40; ++index)
    {
        // Seven cats in a row, 5 columns and 6 rows apart. The largest x is 6 * 5 = 30, and index
        // 39 has y = 39 / 7 * 6 = 30, so the 2 by 2 squares just fit into 32 by 32.
        const int x = index % 7 * 5, y = index / 7 * 6;
        record.cats->push_back({x, y, CatDefinition::CatType::squareBlock});
        for (int cell = 0; cell < 4; ++cell)
            record.boardShape->Set(x + cell % 2, y + cell / 2, index);
    }
    Install();
    TestServer::Answer(BOARDS, record.ToJson());
    ConsoleWatch::ExpectError("different date");
    ASSERT_TRUE(Play(March(1)));
    // The server still answers with the record of 1 March, which causes the error expected above.
    daily().GetDailyChallengeServerResponseForDayAndDifficulty(March(2), /*isHardMode*/ false);
    robot->Look();
    PlaceCats();
    EXPECT_EQ(DaysOfMarch(), "c");
    robot->Wait(0.1f);
}

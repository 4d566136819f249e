/*
 * Checks which board is dealt next, first on a bare series with small marked collections, then in
 * a running game that asks questions between boards. The Series tests set the state by loading a
 * save dictionary and take boards directly. The Offers tests open a game with chosen flags, enter
 * five wins, go on to the next board and answer the message boxes that come up. What they look at
 * in the end is the board's ID, the settings and whether a box is shown.
 */
#include <deque>
#include <set>

#include "ConsoleWatch.h"
#include "Player.h"
#include "content/NimbrelUserSettings.h"
#include "core/save/KVNDictionaryStorage.h"
#include "game/NimbrelGameLogic.h"
#include "puzzle/NimbrelGameWonResults.h"
#include "robots/BoardPlayer.h"
#include "statistics/NimbrelStatistics.h"

namespace
{
/// Every collection has two boards, named by its letter and their number.
struct Series : testing::Test
{
    // Declared before the series, so it is built first and destroyed last.
    Engine engine{std::make_unique<ManualClock>()};
    NimbrelBoardSeries series;

    Series()
    {
        series.FTUEBoards = TwoBoards("s");
        series.hardFTUEBoards = TwoBoards("S");
        series.easyBoards = TwoBoards("e");
        series.mediumEasyBoards = TwoBoards("m");
        series.mediumHardBoards = TwoBoards("M");
        series.hardBoards = TwoBoards("H");
    }

    // The ID and the cat's type share a number: for "e" this gives e1 with a cat of type 1 and e2
    // with one of type 2. A test can thus tell from the ID both the collection and the cat.
    static NimbrelBoardSeries::CollectionPtr TwoBoards(const std::string& letter)
    {
        auto collection = std::make_shared<BoardCollection>();
        for (const int number : {1, 2})
        {
            Board board;
            board.boardID = letter + std::to_string(number);
            board.cats.push_back({.type = CatDefinition::CatType(number)});
            collection->boards.push_back(std::make_shared<Board>(board));
        }
        return collection;
    }

    /// Random boards are only a question mark.
    std::string Deal(std::string_view modes)
    {
        std::string dealt;
        for (const char mode : modes)
        {
            // Both series are told the mode of this deal before a starter is taken, as a change of
            // mode can end the one that was running.
            series.EndEasySeriesIfOver(mode == 'h');
            series.EndHardSeriesIfOver(mode == 'h');
            const BoardCollection::BoardPtr starter = series.TakeStarterBoard(mode == 'h');
            dealt += starter ? starter->boardID : "?";
        }
        return dealt;
    }

    // Goes through a save in which both starter series are over, so that the boards come from the
    // given place on the curve.
    void BeginAtCurveIndex(int index)
    {
        KVNDictionaryStorage save;
        save.SetBool("GameLogic_Has_Completed_Easy_FTUE", true);
        save.SetBool("GameLogic_Has_Completed_Hard_FTUE", true);
        save.SetInt("GameLogic_Difficulty_Curve_Index", index);
        series.LoadMyData(save);
    }
};

/// A player between two boards who has five wins.
struct Offers : Player
{
    BoardPlayer board{*this};
    NimbrelUserSettings& settings = NimbrelUserSettings::instance();

    void Begin(std::initializer_list<std::pair<const char*, bool>> flags)
    {
        // The flags are written into the save that the game is opened from, so they count from its
        // first moment.
        board.OpenGameOn("first-two",
            [&](KVNIStorageWriter& save)
            {
                for (const auto& [key, value] : flags)
                    save.SetBool(key, value);
            });
    }
    void WinFiveAndGoOn(bool isHardMode)
    {
        settings.isHardMode = isHardMode;
        // The mode is given when a board is loaded, so the same board is loaded again in the mode
        // asked for.
        board.logic().LoadGame(board.game().board(), GameType::Random, /*isGameReplayed*/ false, isHardMode);
        board.WaitForCats();
        // The wins go straight into the statistics, without five boards being solved. The offers
        // come only with the GoOn that follows.
        for (int win = 0; win < 5; ++win)
            NimbrelStatistics::instance().UpdateGameWonStatistics({board.logic().activeGameModel(), 10, 0, false});
        GoOn();
    }
    void GoOn()
    {
        board.logic().LoadNextRandomGame();
        Wait(1.6f);
    }
    /// Without a button, by the back key.
    void Answer(std::string_view button = "")
    {
        // A failed assertion leaves only this method; the test that called it goes on.
        ASSERT_TRUE(Sees("messageBox"));
        button.empty() ? PressBack() : Tap("messageBox/" + std::string(button));
        Wait(2);
    }
};
}  // namespace

TEST_F(Series, DealStarterBoardsInOrderUntilTheModeChanges)
{
    // Each letter is one deal, n for normal and h for hard. In nhhhn the change to hard ends the
    // easy series after s1, so the last n brings a random board and not s2. In nnnhnh the n after
    // S1 ends the hard series in the same way.
    const std::pair<const char*, const char*> cases[] = {
        {"nnnnhhhn", "s1s2??S1S2??"},
        {"nhhhn", "s1S1S2??"},
        {"nnnhnh", "s1s2?S1??"},
    };
    for (const auto& [modes, expected] : cases)
    {
        // An empty save takes the series back to its beginning, as one fixture serves all the
        // cases.
        KVNDictionaryStorage nothing;
        series.LoadMyData(nothing);
        EXPECT_EQ(Deal(modes), expected) << modes;
    }
}

TEST_F(Series, GetHarderAfterTenAndAfterTwentyBoards)
{
    struct Case
    {
        int boardsSoFar;
        bool isHardMode;
        char letter;
        float share;
    };
    // The indices stand on both sides of each step: 9 and 10, 19 and 20. The share of medium-easy
    // boards is 0.2 before the first step, 0.4 between them and 0.5 after the second, while hard
    // mode splits evenly between two collections.
    const Case cases[] = {{9, false, 'm', 0.2f}, {10, false, 'm', 0.4f}, {19, false, 'm', 0.4f}, {20, false, 'm', 0.5f},
        {0, true, 'M', 0.5f}, {0, true, 'H', 0.5f}};
    for (const auto& [boardsSoFar, isHardMode, letter, share] : cases)
    {
        // A share measured over 4000 independent draws has a standard deviation of at most 0.008,
        // so the tolerance of 0.04 is about five of them. Chance hardly ever breaks it, and yet
        // 0.4 and 0.5 stay apart.
        constexpr int DRAWS = 4000;
        float count = 0;
        for (int draw = 0; draw < DRAWS; ++draw)
        {
            // Set back before every draw, because a normal deal moves the index on and would
            // change the very share that is measured.
            BeginAtCurveIndex(boardsSoFar);
            count += series.TakeRandomBoard(isHardMode)->boardID[0] == letter;
        }
        EXPECT_NEAR(count / DRAWS, share, 0.04f) << boardsSoFar << letter;

        KVNDictionaryStorage save;
        series.SaveMyData(save);
        // Every draw began at the same index, so only the last one shows: in normal mode 9 becomes
        // 10, in hard mode 0 stays 0.
        EXPECT_EQ(save.GetInt("GameLogic_Difficulty_Curve_Index", -1), boardsSoFar + !isHardMode);
    }
}

TEST_F(Series, BringNoBoardAgainAndNoFigureSoonEvenAfterRestarts)
{
    // The real collections are needed here, as 300 days of three games take 900 different boards.
    series.easyBoards = BoardCollection::Load("boards/easy.txt");
    series.mediumEasyBoards = BoardCollection::Load("boards/medium-easy.txt");
    BeginAtCurveIndex(20);
    std::set<std::string> ids;
    std::deque<KVN2DBoolArray> lastFigures;
    for (int day = 0; day < 300; ++day)
    {
        for (int game = 0; game < 3; ++game)
        {
            const BoardCollection::BoardPtr board = series.TakeRandomBoard(/*isHardMode*/ false);
            // Reports the board between 1 and 12 times. Twelve reports would push everything else
            // out of a memory of ten that noted each of them, and older figures would return too
            // soon.
            for (int timesPlayed = 0; timesPlayed <= day % 12; ++timesPlayed)
                series.OnBoardDealt(*board);
            EXPECT_TRUE(ids.insert(board->boardID).second) << board->boardID << " again on day " << day;
            EXPECT_EQ(std::ranges::count(lastFigures, board->GetBoolShape()), 0) << board->boardID << " too soon";
            lastFigures.push_back(board->GetBoolShape());
            // Trimmed after the new figure is added, so the next board is compared with the last
            // ten.
            if (lastFigures.size() > 10)
                lastFigures.pop_front();
        }
        KVNDictionaryStorage save;
        series.SaveMyData(save);
        series.LoadMyData(save);
    }
}

TEST_F(Series, BringTheCatWhoseSkinIsNew)
{
    BeginAtCurveIndex(0);
    // If both boards were equally likely, e2 would come ten times in a row only once in 1024 runs.
    for (int round = 0; round < 10; ++round)
    {
        // Both collections are filled again, as one shared object, so e2 can be had whichever of
        // them is drawn from.
        series.easyBoards = series.mediumEasyBoards = TwoBoards("e");
        series.justUnlockedSkin = CatDefinition::CatType(2);
        EXPECT_EQ(series.TakeRandomBoard(/*isHardMode*/ false)->boardID, "e2");
        EXPECT_FALSE(series.justUnlockedSkin);
    }
}

TEST_F(Offers, LeadToABoardEvenByTheBackKey)
{
    Begin({{"GameLogic_Hard_Mode_FTUE_Offer_Needed", true}});
    WinFiveAndGoOn(/*isHardMode*/ false);
    // The question holds the deal back, so the old board is still there.
    EXPECT_EQ(board.game().boardID(), "first-two");
    // Two boxes come one after the other. Leaving both by the back key must bring a new board and
    // keep the normal mode.
    Answer();
    Answer();
    EXPECT_TRUE(board.CanPlay());
    EXPECT_NE(board.game().boardID(), "first-two");
    EXPECT_FALSE(settings.isHardMode);

    GoOn();
    EXPECT_FALSE(Sees("messageBox")) << "it is asked once";
}

TEST_F(Offers, AskAgainAfterTheHardStarterBoards)
{
    // With the hard starters still unplayed, saying yes leads through them first.
    Begin({{"GameLogic_Hard_Mode_FTUE_Offer_Needed", true}, {"GameLogic_Has_Completed_Hard_FTUE", false}});
    WinFiveAndGoOn(/*isHardMode*/ false);
    Answer("button2");
    const auto starters = BoardCollection::Load("boards/hard-starter.txt");
    for (const auto& starter : starters->boards)
    {
        // The starter is on the table already when it is checked. GoOn then asks for the next one,
        // and after the last it brings up the question answered below.
        EXPECT_EQ(board.game().boardID(), starter->boardID);
        GoOn();
    }
    Answer("button1");
    EXPECT_TRUE(board.CanPlay());
    EXPECT_FALSE(board.game().isGameHardMode());
}

TEST_F(Offers, SuggestToPlayWithoutLocks)
{
    Begin({{"GameLogic_Confirm_Placement_Popup_Needed", true}});
    settings.isConfirmPlacementEnabled = true;
    WinFiveAndGoOn(/*isHardMode*/ true);
    EXPECT_NE(board.game().boardID(), "first-two") << "the deal goes on underneath";
    Answer("button2");
    EXPECT_FALSE(settings.isConfirmPlacementEnabled);
}

TEST_F(Offers, SayNothingOfLocksToWhoHasNone)
{
    Begin({{"GameLogic_Confirm_Placement_Popup_Needed", true}});
    // Off when the question would fall due and on again before the next deal, which shows that the
    // question is dropped and not just put off.
    settings.isConfirmPlacementEnabled = false;
    WinFiveAndGoOn(/*isHardMode*/ true);
    settings.isConfirmPlacementEnabled = true;
    GoOn();
    EXPECT_FALSE(Sees("messageBox"));
}

TEST_F(Offers, EndTheSeriesWhenAStarterBoardIsAskedForTooLate)
{
    Begin({{"GameLogic_Has_Completed_Easy_FTUE", true}});
    // Announced before the call that causes it, and again below, as each mode has a series of its
    // own that must end.
    ConsoleWatch::ExpectError("Something went wrong choosing game type");
    EXPECT_NE(board.logic().GetNextBoard(GameType::FTUE), nullptr) << "there is always a board";
    EXPECT_TRUE(board.logic().hasCompletedEasyFTUE());
    settings.isHardMode = true;
    ConsoleWatch::ExpectError("Something went wrong choosing game type");
    EXPECT_NE(board.logic().GetNextBoard(GameType::FTUE), nullptr) << "the hard series is over too";
    settings.isHardMode = false;
}

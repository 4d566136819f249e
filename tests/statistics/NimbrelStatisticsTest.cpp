/*
 * Plays wins and losses through the statistics and checks the counts, times and streaks for all
 * games together and for each mode. A win goes through the start of a game first and then its end,
 * as both update the records. Restarting saves, replaces the statistics with a new object and
 * loads again, so what is checked afterwards has survived the save.
 */
#include "statistics/NimbrelStatistics.h"

#include <gtest/gtest.h>

#include "core/save/KVNDictionaryStorage.h"
#include "puzzle/NimbrelGameWonResults.h"
#include "puzzle/Puzzles.h"

using enum NimbrelStatistics::Games;

struct Statistics : testing::Test
{
    static std::shared_ptr<NimbrelGameModel> GameIn(NimbrelStatistics::Games mode)
    {
        // Only HardMode makes a hard game; another value, All included, gives a normal one.
        return std::make_shared<NimbrelGameModel>(
            std::make_shared<Board>(DrawnBoard("one-cat Easy\nA\nA\n")), GameType::Random, AllCats(), mode == HardMode);
    }
    void Win(NimbrelStatistics::Games mode, int seconds, int hints = 0)
    {
        statistics.UpdateGameStartStatistics(*GameIn(mode), /*isReplay*/ false);
        statistics.UpdateGameWonStatistics({GameIn(mode), seconds, hints, /*isReplay*/ false});
    }
    void Restart()
    {
        statistics.SaveMyData(save);
        statistics = NimbrelStatistics();
        statistics.LoadMyData(save);
    }

    NimbrelStatistics statistics;
    KVNDictionaryStorage save;
};

TEST_F(Statistics, CountAWinForAllGamesAndForItsMode)
{
    Win(HardMode, 75);
    Win(NormalMode, 20, /*hints*/ 2);
    Restart();
    Win(NormalMode, 45);

    struct Case
    {
        NimbrelStatistics::Games games;
        int wins, withoutHints, shortest, longest;
        float average;
    };
    // All wins take 75 + 20 + 45 = 140 seconds, the normal ones 20 + 45 = 65, which is 32.5 on
    // average. The win with two hints counts as a win but not among those without hints.
    const Case cases[] = {
        {All, 3, 2, 20, 75, 140 / 3.0f}, {NormalMode, 2, 1, 20, 45, 32.5f}, {HardMode, 1, 1, 75, 75, 75}};
    for (const auto& [games, wins, withoutHints, shortest, longest, average] : cases)
    {
        SCOPED_TRACE(static_cast<int>(games));
        EXPECT_EQ(statistics.totalWins(games), wins);
        EXPECT_EQ(statistics.winsWithoutHints(games), withoutHints);
        EXPECT_EQ(statistics.shortestWinTime(games), shortest);
        EXPECT_EQ(statistics.longestWinTime(games), longest);
        EXPECT_FLOAT_EQ(statistics.avgWinTime(games), average);
    }
}

TEST_F(Statistics, EndOnlyTheStreaksThatAGivenUpGameBelongsTo)
{
    Win(NormalMode, 10);
    Win(HardMode, 10);
    Win(NormalMode, 10);
    // The lost hard game ends the streak of its mode and the one over all games, while the two
    // normal wins stay in a row. Its 5 seconds count as time played, 30 + 5 = 35, but not as win
    // time.
    statistics.UpdateGameLostStatistics(*GameIn(HardMode), 5);

    EXPECT_EQ(statistics.currWinStreak(All), 0);
    EXPECT_EQ(statistics.currWinStreak(HardMode), 0);
    EXPECT_EQ(statistics.currWinStreak(NormalMode), 2);
    EXPECT_EQ(statistics.longestWinStreak(All), 3);
    EXPECT_EQ(statistics.longestWinStreak(HardMode), 1);
    EXPECT_EQ(statistics.totalWinsAndLosses(), 4);
    EXPECT_EQ(statistics.totalTimePlayed(), 35);
    EXPECT_EQ(statistics.totalWinTime(), 30);
}

TEST_F(Statistics, BeginAnewAfterAResetButRememberHowManyGamesThereWere)
{
    Win(NormalMode, 10);
    statistics.isHardModeHeaderCollapsed = true;
    statistics.ResetAllRecords();
    Restart();

    // A best time without a win is stored as the largest int, so that the next win is shorter
    // whatever it takes. To the outside it reads as 0.
    EXPECT_EQ(save.GetInt("KVNStat.normal_bestTime", 0), 2147483647);
    EXPECT_FALSE(save.HasKey("KVNStat.avgTimeSum"));
    EXPECT_EQ(statistics.shortestWinTime(), 0);
    EXPECT_EQ(statistics.avgWinTime(), 0);
    EXPECT_EQ(statistics.numGamesPlayedEver(), 1);
    EXPECT_TRUE(statistics.isHardModeHeaderCollapsed);

    Win(NormalMode, 90);
    EXPECT_EQ(statistics.shortestWinTime(), 90);
}

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "SeasonsPlayer.h"
#include "robots/RudeSeasonsPlayer.h"

/// `tools/soak seasons` does the same for as long as one likes.
TEST(ARudeSeasonsPlayer, WinsWhileWeeksPass)
{
    ConsoleWatch::AllowErrors(Surroundings::HasProvoked);
    RudeSeasonsPlayer player(/*seed*/ 1);
    player.WinGames(4);
}

TEST_F(SeasonsPlayer, LosesNoWinWhenItIsKilled)
{
    Start();
    SeasonsGame::instance()->DealGame(SeasonsGame::Deal::Plain);
    SeasonsGame::instance()->Win();
    robot.reset();
    Start();
    EXPECT_EQ(SeasonsGame::instance()->numGamesWon(), 1);
    EXPECT_FALSE(SeasonsGame::instance()->isGameInProgress());
}

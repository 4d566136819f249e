#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "robots/RudeSeasonsPlayer.h"

/// `tools/soak seasons` does the same for as long as one likes.
TEST(ARudeSeasonsPlayer, WinsWhileWeeksPass)
{
    ConsoleWatch::AllowErrors(Surroundings::HasProvoked);
    RudeSeasonsPlayer player(/*seed*/ 1);
    player.WinGames(4);
}

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "robots/RudePlayer.h"

/// `tools/soak` does the same for as long as one likes.
TEST(ARudePlayer, GetsFromTheFirstStartPastTheStarterBoardsWhileDaysPass)
{
    ConsoleWatch::AllowErrors(Surroundings::HasProvoked);
    RudePlayer player(/*seed*/ 7, "phone");
    player.WinBoards(5);
}

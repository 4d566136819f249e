#include <gtest/gtest.h>

#include "robots/RudePlayer.h"

/// `tools/soak` does the same for as long as one likes.
TEST(ARudePlayer, GetsFromTheFirstStartPastTheStarterBoards)
{
    RudePlayer player(/*seed*/ 1, "phone");
    player.WinBoards(7);
}

/*
 * Plays one level through to its results and checks that goals, weekly events and leagues stay out
 * of it: no manager exists, and neither the console nor any key in the save mentions them.
 */
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "core/save/KVNPrefbook.h"
#include "events/goals/VYKGoalsManager.h"
#include "events/weekly/VYKWeeklyEventsManager.h"
#include "leagues/rules/VYKLeaguesManager.h"
#include "robots/BoardPlayer.h"

TEST(DormantFeatures, LeaveNoTraceInThisGame)
{
    RobotPlayer player;
    BoardPlayer board(player);
    board.OpenGameOn("first-heart");
    board.Solve();
    board.WaitUntil([&] { return player.Sees("results/next"); }, "the results");
    // Gives whatever acts on pausing or resuming its chance to leave a trace before the save is
    // read.
    player.engine.SetPaused(true);
    player.engine.SetPaused(false);

    EXPECT_FALSE(VYKGoalsManager::instance());
    EXPECT_FALSE(VYKWeeklyEventsManager::instance());
    EXPECT_FALSE(VYKLeaguesManager::instance());
    const KVNPrefbook save = BoardPlayer::ReadSave();
    for (const char* feature : {"GoalsManager", "WeeklyEvent", "SagaMap", "League"})
    {
        EXPECT_FALSE(ConsoleWatch::HasSeen(feature));
        for (const auto& [key, value] : save.entries())
            EXPECT_EQ(key.find(feature), std::string::npos) << key;
    }
}

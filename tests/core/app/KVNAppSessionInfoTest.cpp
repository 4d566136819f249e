/*
 * Plays six launches of one installation on a clock that the test moves by hand. Each round builds
 * a new session info, loads it from the store that the round before has filled, compares it and
 * saves it again, so the rows build on one another and their order matters.
 */
#include "core/app/KVNAppSessionInfo.h"

#include <gtest/gtest.h>

#include "core/save/KVNDictionaryStorage.h"
#include "engine/Engine.h"
#include "engine/files/Settings.h"

using namespace std::chrono_literals;

TEST(KVNAppSessionInfo, KnowsTheInstallationFromRunToRun)
{
    ManualClock* clock = new ManualClock;
    Engine engine{std::unique_ptr<Clock>(clock)};
    KVNDictionaryStorage store;
    const KVNDateTime begin = KVNDateTime::Now();

    struct Case
    {
        const char* story;
        const char* version;
        std::chrono::hours later;
        bool isFreshInstall, isExistingUser;
        int daysPlayed;
        // Both count from `begin`, like `later`. `lastRan` is the `later` of the row above: the
        // run at 49h expects 48h.
        std::chrono::hours versionSince, lastRan;
    };
    const Case cases[] = {
        {"the first run", "1.0.0", 0h, true, false, 0, 0h, 0h},
        {"the same day", "1.0.0", 1h, false, false, 1, 0h, 0h},
        {"once more", "1.0.0", 2h, false, false, 1, 0h, 1h},
        {"two days later", "1.0.0", 48h, false, false, 2, 0h, 2h},
        {"an update", "1.1.0", 49h, false, true, 1, 49h, 48h},
        {"the day after", "1.1.0", 72h, false, true, 2, 49h, 49h},
    };
    for (const Case& run : cases)
    {
        SCOPED_TRACE(run.story);
        Settings::Replace("version", run.version);
        // Advances by what is still missing: from the row at 2h to the one at 48h that is 46
        // hours.
        clock->Advance(std::chrono::duration<double>(run.later - (KVNDateTime::Now() - begin)).count());
        KVNAppSessionInfo info;
        info.LoadMyData(store);
        EXPECT_EQ(info.isFreshInstall, run.isFreshInstall);
        EXPECT_EQ(info.isExistingUser, run.isExistingUser);
        EXPECT_EQ(info.realDaysPlayedSinceLastUpdate, run.daysPlayed);
        EXPECT_EQ(info.freshInstallDateTime, begin);
        EXPECT_EQ(info.currVersionInstallDateTime, begin + run.versionSince);
        EXPECT_EQ(info.gameLastRanDateTime, begin + run.lastRan);
        EXPECT_EQ(info.oldestAppVersionRan, "1.0.0");
        // Emptied, so the next run sees only what this one saves.
        store = {};
        info.SaveMyData(store);
    }
    Settings::Replace("version", "1.0.0");
}

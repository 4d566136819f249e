/*
 * Feeds six kinds of statistics records with the same numbers and checks what they show, save,
 * load and merge. Other devices are played by separate AllKinds objects that write into a
 * dictionary storage, which then serves as the cloud's data. A merge takes two such saves, the new
 * one and the one before it, because only their difference tells what has been played elsewhere in
 * the meantime.
 */
#include "statistics/KVNStatistics.h"

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "core/save/KVNDictionaryStorage.h"
#include "engine/Engine.h"
#include "engine/text/Culture.h"

namespace
{
/// One record of each kind.
struct AllKinds : KVNStatistics
{
    AllKinds()
    {
        AddRecord<KVNCumulativeIntRecord>("total");
        AddRecord<KVNIntRecord>("last");
        AddRecord<KVNMaximumIntTimeRecord>("longest");
        AddRecord<KVNMinimumIntRecord>("fewest");
        AddRecord<KVNAverageRecord>("average");
        AddRecord<KVNRecentValuesRecord>("recent", /*maxValuesAllowed*/ 3);
    }
    void AddAgain() { AddRecord<KVNIntRecord>("total"); }

    void UpdateAll(int value)
    {
        // Each updater gets all the keys and must pick out the records of its own kind; the others
        // have to stay as they are, or the values expected below would be off.
        const std::vector<std::string> keys{"total", "last", "longest", "fewest", "average", "recent"};
        UpdateCumulativeRecord(value, keys);
        UpdateIntRecord(value, keys);
        UpdateMinMaxRecord(value, keys);
        UpdateAverageRecord(value, keys);
        UpdateRecentValuesRecord(value, keys);
    }
    std::string Show(std::string_view key) const { return GetRecord(key)->ValueString(Culture("en", "US")); }
};

struct AllRecords : testing::Test
{
    Engine engine;
    AllKinds here;
};

/// What another device has saved.
KVNDictionaryStorage SavedAfter(std::vector<int> values, int resets = 0)
{
    AllKinds elsewhere;
    for (const int value : values)
        elsewhere.UpdateAll(value);
    KVNDictionaryStorage save;
    elsewhere.SaveMyData(save);
    // Set after saving, so that it replaces whatever counter the records themselves may have
    // written.
    if (resets > 0)
        save.SetInt("latestResetRequestCounter", resets);
    return save;
}
}  // namespace

TEST_F(AllRecords, ShowEachKindInItsOwnWayAlsoAfterARestart)
{
    for (const int value : {1500, 62, 10, 15})
        here.UpdateAll(value);
    KVNDictionaryStorage save;
    here.SaveMyData(save);
    AllKinds restarted;
    restarted.LoadMyData(save);
    KVNDictionaryStorage nothing;
    restarted.LoadMyData(nothing);

    // The sum is 1500 + 62 + 10 + 15 = 1587, and a quarter of it is 396.75. The longest time, 1500
    // seconds, is 25 minutes. The recent values hold three at most, so 1500 has dropped out.
    const std::pair<const char*, const char*> cases[] = {{"total", "1,587"}, {"last", "15"}, {"longest", "25m 0s"},
        {"fewest", "10"}, {"average", "396.75"}, {"recent", "62, 10, 15, "}};
    for (const auto& [key, text] : cases)
    {
        EXPECT_EQ(here.Show(key), text);
        EXPECT_EQ(restarted.Show(key), text) << "a save without the record leaves it as it is";
    }
    // The whole number is rounded, not cut off: 396.75 gives 397. The recent average is (62 + 10 +
    // 15) / 3 = 29.
    EXPECT_EQ(here.GetRecord<KVNAverageRecord>("average")->intValue(), 397);
    EXPECT_EQ(here.GetRecord<KVNRecentValuesRecord>("recent")->averageValue(), 29);
}

TEST_F(AllRecords, AnswerForEveryKeyAndLeaveOtherKindsAlone)
{
    const std::vector<std::string> keys{"total", "fewest"};
    here.UpdateCumulativeRecord(4, keys);
    // The answers come in the order of the keys, with 0 or false for a record of another kind.
    EXPECT_EQ(here.UpdateCumulativeRecord(1, keys), (std::vector{5, 0}));
    EXPECT_EQ(here.UpdateMinMaxRecord(30, keys), (std::vector{false, true}));
    EXPECT_EQ(here.UpdateMinMaxRecord(40, keys), (std::vector{false, false}));

    // A known key of the wrong kind gives null, but an unknown key throws when a kind is asked for
    // and gives null when none is.
    EXPECT_EQ(here.GetRecord<KVNIntRecord>("total"), nullptr);
    EXPECT_EQ(here.GetRecord("hats"), nullptr);
    EXPECT_THROW(here.GetRecord<KVNIntRecord>("hats"), std::out_of_range);
    EXPECT_THROW(here.AddAgain(), std::invalid_argument);

    here.CopyRecord("fewest", "total");
    // The kinds don't match, so the total keeps the 30 that it has just got from the fewest.
    here.CopyRecord("average", "total");
    EXPECT_EQ(here.Show("total"), "30");
    ConsoleWatch::ExpectError("****** Failed to copy stat from [hats] to [total]");
    here.CopyRecord("hats", "total");
}

TEST_F(AllRecords, TakeInWhatThePlayerHasDoneElsewhere)
{
    struct Case
    {
        const char* story;
        std::vector<int> here, before, now;
        int total, longest, fewest;
        float average;
    };
    // In the first case the other device went from 10 to 15, so the total is 12 + 5 = 17 and the
    // average (12 + 2 + 3) / 3. In the third, 3 + 5 = 8 is less than the 15 over there, so the
    // total becomes 15, yet the average is (3 + 5) / 2 = 4. In the last the other sum has shrunk
    // from 20 to 4: the total stays 12 and the average becomes 4.
    const Case cases[] = {
        {"two more games there", {12}, {10}, {10, 2, 3}, 17, 12, 2, 17 / 3.0f},
        {"a fresh device", {}, {}, {10, 20}, 30, 20, 10, 15},
        {"more there than here", {3}, {10}, {10, 5}, 15, 10, 3, 4},
        {"nothing new", {12}, {10}, {10}, 12, 12, 10, 12},
        {"begun anew there", {12}, {10, 10}, {4}, 12, 12, 4, 4},
    };
    for (const auto& [story, ownGames, before, now, total, longest, fewest, average] : cases)
    {
        SCOPED_TRACE(story);
        AllKinds own;
        for (const int game : ownGames)
            own.UpdateAll(game);
        KVNDictionaryStorage newData = SavedAfter(now), previousData = SavedAfter(before);
        own.MergeNewDataFromCloud(newData, previousData);
        EXPECT_EQ(own.GetRecord<KVNSingleIntRecordBase>("total")->value(), total);
        EXPECT_EQ(own.GetRecord<KVNSingleIntRecordBase>("longest")->value(), longest);
        EXPECT_EQ(own.GetRecord<KVNSingleIntRecordBase>("fewest")->value(), fewest);
        EXPECT_FLOAT_EQ(own.GetRecord<KVNAverageRecord>("average")->value(), average);
    }
}

TEST_F(AllRecords, FollowAResetThatWasAskedForElsewhereOnce)
{
    here.UpdateAll(50);
    KVNDictionaryStorage newData = SavedAfter({7}, /*resets*/ 1), previousData;
    here.MergeNewDataFromCloud(newData, previousData);
    EXPECT_EQ(here.Show("total"), "7");

    KVNDictionaryStorage save;
    here.SaveMyData(save);
    AllKinds restarted;
    restarted.LoadMyData(save);
    restarted.UpdateAll(5);
    // The same reset comes again, but the save remembers that it was followed. Otherwise the 5
    // played since would be lost and the total would be 7, not 7 + 5 = 12.
    restarted.MergeNewDataFromCloud(newData, newData);
    EXPECT_EQ(restarted.Show("total"), "12");
}

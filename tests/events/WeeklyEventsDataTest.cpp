/*
 * Checks the event data objects: deal metadata from a text file, badge colours, goal limits and
 * the header's progress text. The first three tests write an asset, load it through LoadDataObject
 * and question the typed object without starting a game. The last one calls Start, because it
 * needs the goal behind a running deal.
 */
#include "ConsoleWatch.h"
#include "WeeklyRules.h"
#include "engine/text/Label.h"

using BadgeStatus = VYKWeeklyEventBadgeStatus;

TEST_F(WeeklyRules, KnowMoreOfADealFromATextFile)
{
    // Deal 13 has a number and no text yet counts as known, so the line ending must not spoil the
    // number. The 7 has a space behind it and is not found.
    Write("deals.txt", "Deal\tKnown\r\n12\teasy\tfor sure\r\n13\r\n7 \thard\r\n");
    Write("known.xml", "<VYKWeeklyEventsData dealMetadataFilePaths='deals.txt'/>");
    const auto data = std::static_pointer_cast<VYKWeeklyEventsData>(LoadDataObject("known.xml"));
    data->LoadDealMetadata();
    EXPECT_EQ(data->GetMetadata(12, 0), "easy");
    EXPECT_TRUE(data->HasMetadata(13, 0));
    EXPECT_FALSE(data->HasMetadata(7, 0));
    // The third column of deal 12 does not serve as the text for deal type 1; asking for that logs
    // an error and yields an empty text.
    ConsoleWatch::ExpectError("Deal metadata not found for deal number 12 and deal type 1");
    EXPECT_EQ(data->GetMetadata(12, 1), "");
}

TEST_F(WeeklyRules, ColourBadgesThatMayBeColoured)
{
    Write("badges.xml", "<VYKWeeklyEventsData><sagaMapBadgeNodeConfig><sagaMapBadgeConfigs>"
                        "<item badgeStatus='FirstBadge' badgeColor='#FF0000' badgeRecolorMode='RecolorLocked'/>"
                        "<item badgeStatus='SecondBadge' badgeColor='#00FF00' badgeRecolorMode='RecolorUnlocked'/>"
                        "<item badgeStatus='ThirdBadge' badgeColor='#0000FF' badgeRecolorMode='RecolorBoth'"
                        " shouldRecolorBorder='true'/>"
                        "</sagaMapBadgeConfigs></sagaMapBadgeNodeConfig></VYKWeeklyEventsData>");
    const auto data = std::static_pointer_cast<VYKWeeklyEventsData>(LoadDataObject("badges.xml"));
    struct Case
    {
        BadgeStatus status;
        Color locked, earned, border;
    };
    const Color red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1};
    // White is the answer for whatever is left alone: a badge state outside its recolour mode, a
    // border without shouldRecolorBorder, a status without an item.
    const Case cases[] = {{BadgeStatus::FirstBadge, red, Color::white, Color::white},
        {BadgeStatus::SecondBadge, Color::white, green, Color::white}, {BadgeStatus::ThirdBadge, blue, blue, blue},
        {BadgeStatus::NONE, Color::white, Color::white, Color::white}};
    for (const auto& [status, locked, earned, border] : cases)
    {
        EXPECT_EQ(data->GetBadgeColorForStatus(status, /*locked*/ true), locked);
        EXPECT_EQ(data->GetBadgeColorForStatus(status, /*locked*/ false), earned);
        EXPECT_EQ(data->GetBorderColorForStatus(status), border);
    }
}

TEST_F(WeeklyRules, HoldDesignersToTheLimitsOfAGoal)
{
    Write("goal.xml",
        "<VYKObjectiveGoal requiresMetadata='true'>"
        "<statConstraints statValueMin='1' statValueMax='60' secondaryValueMax='9' allowSameValues='false'/>"
        "</VYKObjectiveGoal>");
    const auto goal = std::static_pointer_cast<VYKObjectiveGoal>(LoadDataObject("goal.xml"));
    // Both ends of the range are allowed: 1 and 60 pass, 0 and 61 do not. The secondary value may
    // be 9 but not 10, and -1 is accepted.
    const std::tuple<int, int, const char*, const char*> cases[] = {{1, 9, "known", ""}, {60, -1, "known", ""},
        {0, 2, "known", "Stat value 0 is outside the acceptable range"},
        {61, 2, "known", "Stat value 61 is outside the acceptable range"},
        {5, 10, "known", "Secondary stat value 10 is outside the acceptable range"},
        {5, 5, "known", "Stat value and secondary stat value are identical"},
        {5, 6, "", "Runtime metadata is required but is not available"}};
    for (const auto& [value, secondary, metadata, complaint] : cases)
        EXPECT_EQ(goal->ValidateStatValues(value, secondary, "", 0, false, metadata), complaint);
}

TEST_F(WeeklyRules, ShowProgressAsTheKindOfObjectiveAsks)
{
    Start();
    Label& label = engine->world().root().AddComponent<Label>();
    const VYKObjectiveGoal& goal = *events->currentDealObjective()->backingGoal();
    const auto shown = [&](const VYKObjectiveHeaderDisplayStatSO& kind)
    {
        kind.UpdateObjectiveProgressDisplay(label, goal);
        return label.text();
    };
    // The test deals have a statValue of 40 and no move has been made, so one kind shows 0 of 40
    // and the other takes the same 40 as seconds.
    EXPECT_EQ(shown(VYKObjectiveHeaderDisplayStatSO()), "0/40");
    EXPECT_EQ(shown(VYKObjectiveHeaderDisplayTimeSO()), "0m 40s");
}

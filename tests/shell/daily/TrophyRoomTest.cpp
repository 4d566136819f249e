/*
 * Opens the trophy room over archives filled by hand and reads it as a player would: tiles,
 * counts, metals and the line on what is still needed. The fixture's tests put their history into
 * the manager before the room is shown, then tap, turn the phone or go back, and compare short
 * texts made from the scene. The last test builds its own player instead and reaches the room
 * through the calendar, to check the way in and out.
 */
#include "content/loading/KVNAssetBundleAssetLoader.h"
#include "daily/art/VYKTrophyMonthConfig.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "daily/trophies/VYKTrophyRoomController.h"
#include "daily/trophies/VYKTrophyRoomMonthButton.h"
#include "engine/controls/Button.h"
#include "engine/interface/RawImage.h"
#include "robots/BoardPlayer.h"
#include "robots/DailyHistory.h"
#include "shell/menus/MenuPlayer.h"

namespace
{
/// It is the 14th of March 2026.
struct TrophyRoom : MenuTest
{
    VYKDailyChallengeManager& manager = *VYKDailyChallengeManager::instance();

    void OpenRoom(const DailyHistory& history = {})
    {
        // The archives are filled before the room is shown, so that it opens on the new history.
        // They belong to the manager and are not emptied here, so a test that opens the room
        // repeatedly builds on what it added before.
        history.AddTo(manager.archives());
        screens().ShowTrophyRoom();
        Settle();
    }
    VYKTrophyRoomController& room() { return Find("trophyRoom")->Need<VYKTrophyRoomController>(); }
    bool IsInUse(std::string_view button) { return Find(button)->Need<Button>().isInteractable(); }

    /// In the order in which one reads them; the selected one in brackets.
    std::string Tiles()
    {
        auto tiles = room().object().GetComponentsInChildren<VYKTrophyRoomMonthButton>();
        // Height grows upwards, so its negative puts the top row first; within a row the tiles go
        // from left to right.
        std::ranges::sort(tiles, {},
            [&](const auto* tile) { return std::pair(-PlaceOf(tile->object()).y, PlaceOf(tile->object()).x); });
        std::string seen;
        for (const auto* tile : tiles)
        {
            const std::string name = tile->object().name.substr(0, 3);
            seen += (seen.empty() ? "" : " ") + (tile->selected() ? "[" + name + "]" : name);
        }
        return seen;
    }
    // Tells an empty place, "None", from one where neither a figurine nor the empty mark is seen.
    // A figurine's metal is found by comparing its material with the one the manager has for each
    // trophy type; the first type in the list is passed over.
    std::string MetalIn(const std::string& place)
    {
        const SceneObject* figurine = Find(place + "/figurine");
        if (!figurine)
            return Sees(place + "/empty") ? "None" : "(nothing at all)";
        for (const auto& [type, name] : NamesOf(VYKDailyChallengeTrophyType{}) | std::views::drop(1))
            if (figurine->Need<RawImage>().material() == manager.trophies->GetMaterialForTrophyType(type))
                return std::string(name);
        return "(no metal)";
    }
};
}  // namespace

TEST_F(TrophyRoom, ShowsANewcomerTheMonthsThatCanBePlayed)
{
    OpenRoom();
    EXPECT_EQ(Tiles(), "Feb [Mar]");
    EXPECT_EQ(Reads("overview/next"), "Crowns still needed for Bronze: 10");
    // February and March share one year, so there is no page to turn to on either side.
    EXPECT_FALSE(IsInUse("album/previous"));
    EXPECT_FALSE(IsInUse("album/next"));
    EXPECT_FALSE(manager.hasViewedFirstTrophy);
}

TEST_F(TrophyRoom, TellsWhatEachMonthHasEarnedAndWhatItStillNeeds)
{
    struct Case
    {
        const char* story;
        int month, crowns;
        const char *tile, *count, *metal, *next;
    };
    // Bronze takes 10 crowns, silver 20 and gold every day of the month. In March 12 crowns leave
    // 20 - 12 = 8 to silver; in February 27 leave 28 - 27 = 1 to gold. January is over, so its 9
    // crowns end in "No trophy". The archives last through all rows, so the counts of a month may
    // only grow from row to row: 9 then 20, 27 then 28.
    const Case cases[] = {
        {"too few, and too late", 1, 9, "January", "9/31", "None", "No trophy"},
        {"nothing more to be had", 1, 20, "January", "20/31", "Silver", "(not there)"},
        {"on the way", 3, 12, "March", "12/31", "Bronze", "Crowns still needed for Silver: 8"},
        {"nearly there", 2, 27, "February", "27/28", "Silver", "Crowns still needed for Gold: 1"},
        {"every day", 2, 28, "February", "28/28", "Gold", "(not there)"},
    };
    for (const auto& [story, month, crowns, tile, count, metal, next] : cases)
    {
        SCOPED_TRACE(story);
        OpenRoom(DailyHistory().Crowns(2026, month, crowns));
        Choose(tile);
        EXPECT_EQ(Reads(std::string(tile) + "/count"), count);
        EXPECT_EQ(MetalIn(tile), metal);
        EXPECT_EQ(MetalIn("overview"), metal);
        EXPECT_EQ(Reads("overview/month"), std::string(tile) + " 2026");
        EXPECT_THAT(Reads("overview/solved"), testing::StartsWith(std::to_string(crowns) + " of "));
        EXPECT_EQ(Reads("overview/next"), next);
        // Leaves the room, so that the next row opens it afresh with its own crowns.
        GoBack();
    }
    EXPECT_TRUE(manager.hasViewedFirstTrophy);
}

TEST_F(TrophyRoom, KeepsTheYearsHoweverThePhoneIsTurned)
{
    // The oldest crowns decide where the album begins: October 2024 here, so January 2026 appears
    // too, which a newcomer does not see.
    OpenRoom(DailyHistory().Crowns(2024, 10, 31).Crowns(2025, 10, 10));
    EXPECT_EQ(Tiles(), "Jan Feb [Mar]");

    Choose("album/previous");
    EXPECT_EQ(Tiles(), "[Jan] Feb Mar Apr May Jun Jul Aug Sep Oct Nov Dec");
    Choose("October");
    TurnSideways();
    EXPECT_EQ(Tiles(), "Jan Feb Mar Apr May Jun Jul Aug Sep [Oct] Nov Dec");
    EXPECT_EQ(Reads("overview/month"), "October 2025");
    EXPECT_EQ(MetalIn("overview"), "Bronze");

    // Looked up after the turn, since the button may have moved, and only once, so that both taps
    // land on one spot without settling in between. The first leads from 2025 to 2024 and the
    // second must do nothing.
    const Vector2 previous = PlaceOf("album/previous");
    Tap(previous), Tap(previous), Settle();
    EXPECT_EQ(Reads("album/year"), "2024") << "there is none before it";
    EXPECT_EQ(Tiles(), "[Oct] Nov Dec");
    EXPECT_EQ(MetalIn("overview"), "Gold");

    Choose("album/next");
    Choose("album/next");
    EXPECT_EQ(Tiles(), "Jan Feb [Mar]");
    EXPECT_FALSE(IsInUse("album/next"));

    Choose("album/previous");
    // Called while the album shows 2025, so it has to bring back both the year and the selected
    // month.
    room().ResetTrophyRoom();
    EXPECT_EQ(Tiles(), "Jan Feb [Mar]");
    EXPECT_EQ(Reads("overview/month"), "March 2026");
}

TEST_F(TrophyRoom, OpensOnceAndLeavesNothingBehind)
{
    // Asked for twice without a pause; inactive rooms are counted as well, so a hidden second one
    // would show up.
    screens().ShowTrophyRoom();
    OpenRoom();
    EXPECT_EQ(world.root().GetComponentsInChildren<VYKTrophyRoomController>(/*includeInactive*/ true).size(), 1u);
    GoBack();

    OpenRoom(DailyHistory().Crowns(2026, 1, 10).Crowns(2026, 2, 20));
    // No settling between the taps and the turn, so the room is closed while it may still be busy
    // with January. Neither a controller nor a loaded asset may remain.
    Tap("January");
    Tap("trophyRoom/close");
    Turn(ScreenOrientation::LandscapeLeft);
    Settle();
    EXPECT_THAT(
        world.root().GetComponentsInChildren<VYKTrophyRoomController>(/*includeInactive*/ true), testing::IsEmpty());
    EXPECT_EQ(KVNAssetBundleAssetLoader::numAssets(), 0);
}

TEST_F(TrophyRoom, MakesRoomForABannerAndTakesItBack)
{
    OpenRoom();
    const float belowTheBanner = PlaceOf("trophyRoom/close").y;
    room().HideBannerAd();
    NextFrame();
    // Larger means higher up: the close button moves into the space that the banner gave back.
    EXPECT_GT(PlaceOf("trophyRoom/close").y, belowTheBanner + 100);
}

TEST(TrophyCollector, ComesFromTheCalendarAsksForHelpAndGoesBack)
{
    MenuPlayer player("tablet");
    BoardPlayer(player).OpenGameOn("first-heart", DailyHistory().Crowns(2026, 3, 10));
    player.screens().ShowDailyChallengeCalendar();
    player.Wait(1);
    EXPECT_TRUE(player.Sees("meter/badge"));
    player.Choose("meter/trophies");
    // The reference is used again after the turn, so the same controller must live through it. It
    // is not touched once the room is closed.
    const auto& room = player.Find("trophyRoom")->Need<VYKTrophyRoomController>();
    EXPECT_TRUE(room.ShouldShowBannerAd());
    player.TurnSideways();
    EXPECT_FALSE(room.ShouldShowBannerAd());

    player.Choose("trophyRoom/help");
    EXPECT_TRUE(player.Sees("dailyHelp/trophies"));
    player.GoBack();
    player.Choose("trophyRoom/close");
    EXPECT_TRUE(player.CanTouch("dailyCalendar/done"));
    // The badge was there before the visit; seeing the room takes it away.
    EXPECT_FALSE(player.Sees("meter/badge"));
}

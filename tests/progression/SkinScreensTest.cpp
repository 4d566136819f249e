/*
 * Plays through the screens that show and change the looks of the cats: the collection with its
 * picker, the first choice of a style, and the statistics with their two resets. Most tests open
 * the game at a chosen level, tap objects by name or place, wait for the screen to settle and then
 * compare what is visible with what the cat or progression manager reports. Several tap again, or
 * turn the phone, before a change has finished, so the waits are part of what they check.
 */
#include "ConsoleWatch.h"
#include "Winner.h"
#include "engine/interface/Image.h"
#include "engine/interface/UIRect.h"
#include "progression/skins/NimbrelSkinImage.h"
#include "statistics/NimbrelStatistics.h"

using SkinType = NimbrelCatManager::SkinType;

struct Collector : Winner
{
    // Level 2 is just enough for Rusty's pirate and leaves other looks locked.
    void OpenCollection()
    {
        OpenAt(2);
        TapAndWait("toolbar/looks");
    }
    std::shared_ptr<const Texture> PictureOn(const std::string& card) const
    {
        // The card and its picture must exist, while a picture without a sprite gives null.
        const SpritePtr& sprite = Find(card + "/picture")->Need<Image>().sprite();
        return sprite ? sprite->texture : nullptr;
    }
};

TEST_F(Collector, DressesOneCatInWhatHasBeenEarned)
{
    OpenCollection();
    // There is nothing to reset as long as all cats wear their default looks.
    EXPECT_FALSE(IsInUse("collection/reset"));
    TapAndWait("collection/reverseLargeLBlock");
    EXPECT_EQ(Read("picker/header"), "Rusty’s looks\n<size=70%>2 still to earn</size>");
    // The firefighter shares the pirate's column and the ladybird's row, so the cards stand in a
    // grid.
    EXPECT_EQ(
        PlaceOf("cat_rusty_firefighter"), Vector2(PlaceOf("cat_rusty_pirate").x, PlaceOf("cat_rusty_ladybird").y));
    EXPECT_TRUE(Sees("cat_rusty/worn") && Sees("cat_rusty_ladybird/locked"));

    // A locked look can't be put on. The tap must not close the picker either, or Back would meet
    // the collection, which has to stay open.
    Tap(PlaceOf("cat_rusty_ladybird"));
    Wait(0.7f);
    PressBack();
    Wait(0.7f);
    EXPECT_TRUE(Sees("collection") && !Sees("picker") && cats().AreAllCatsUsingDefaultSkins());

    TapAndWait("collection/reverseLargeLBlock");
    // Taken before the choice, and held by a shared pointer so that its name can still be read for
    // the comparison afterwards.
    const auto pirate = PictureOn("cat_rusty_pirate");
    TapAndWait("cat_rusty_pirate");
    EXPECT_EQ(SkinOfRusty(), "cat_rusty_pirate");
    EXPECT_EQ(PictureOn("collection/reverseLargeLBlock")->name(), pirate->name());

    TapAndWait("collection/reset");
    EXPECT_TRUE(cats().AreAllCatsUsingDefaultSkins());
    EXPECT_FALSE(IsInUse("collection/reset"));
}

TEST_F(Collector, SwitchesToBlocksAndLeavesNoPictureBehind)
{
    OpenCollection();
    // Held weakly, so the test doesn't keep alive the picture it later expects to be gone.
    const std::weak_ptr catPicture = PictureOn("collection/tBlock");
    Tap("collection/blocks");
    // The phone turns right after the tap, while the switch may still be under way.
    Turn(ScreenOrientation::LandscapeLeft);
    Wait(0.7f);
    EXPECT_EQ(SkinOfRusty(), "block_rusty");
    EXPECT_TRUE(Sees("collection/blocks/chosen") && !Sees("collection/cats/chosen"));
    EXPECT_EQ(Read("collection/instruction"), "Tap a block to change its look");
    const std::weak_ptr blockPicture = PictureOn("collection/tBlock");
    // Without this, the check for released pictures could pass on one that was never loaded.
    EXPECT_FALSE(blockPicture.expired());

    TapAndWait("collection/done");
    Wait(0.5f);
    EXPECT_TRUE(catPicture.expired() && blockPicture.expired());
    // The board must still be playable after the visit to the collection.
    board.Solve();
}

TEST_F(Collector, SeesTheLastPictureAskedForOrAPlaceholder)
{
    OpenCollection();
    auto& image = Find("collection/tBlock/skin")->Need<NimbrelSkinImage>();
    ConsoleWatch::AllowErrors();
    const NimbrelCatSkinDefinition lost{.id = "lost", .assetBundlePath = "skins/lost"};

    // The second picture is there already, so it overtakes the first.
    image.ShowPreview(RUSTY, lost);
    image.ShowPreview(RUSTY, *cats().GetSkinForCatType(RUSTY));
    Wait(0.5f);
    // Both cards must share one texture, even after the first request has come to its end.
    EXPECT_EQ(PictureOn("collection/tBlock"), PictureOn("collection/reverseLargeLBlock"));

    image.ShowPreview(RUSTY, lost);
    Wait(0.5f);
    EXPECT_EQ(PictureOn("collection/tBlock")->name(), "ui/paw_print.svg");
    // A failed load has to end the waiting as well, or the spinner would turn for good behind the
    // placeholder.
    EXPECT_FALSE(Sees("collection/spinner"));
}

TEST_F(Collector, MustChooseAStyleAfterTheFirstBoardAndTheFirstAnswerCounts)
{
    board.OpenGame();
    WaitFor("howToPlay");
    Wait(1);
    TapAndWait("howToPlay/close");
    board.Solve();
    const Vector2 onTheBanner(320, 1080);
    // Taps on like an impatient player until the choice appears, and once more when it is there.
    for (; !Sees("styleChoice"); Wait(0.3f))
        Tap(onTheBanner);
    Tap(onTheBanner);
    Wait(1);
    // Shows that the hasty tap did land on the card for the cats, so the choice ignored it and
    // didn't just lie elsewhere.
    EXPECT_TRUE(Find("styleChoice/cats/card")->uiRect()->ContainsScreenPoint(onTheBanner));
    // Neither Back nor a tap near the corner may get round the choice.
    PressBack();
    Tap(Vector2(10, 10));
    Wait(1);
    EXPECT_EQ(progression().GetTotalPlayerExp(), 0u);
    const int numDealt = NimbrelStatistics::instance().numberOfGamesDealt();

    // Looked up beforehand, because the second answer has to follow the first without a pause.
    const Vector2 catsButton = PlaceOf("styleChoice/cats/button");
    Press(PlaceOf("styleChoice/blocks/card"));
    Lift();
    Tap(catsButton);
    board.WaitUntil([&] { return board.CanPlay(); }, "the next board");
    // Leaves time for a second board, which would show in the count below if both answers had been
    // taken.
    Wait(2);
    EXPECT_EQ(cats().currentSkinType(), SkinType::Block);
    EXPECT_EQ(NimbrelStatistics::instance().numberOfGamesDealt(), numDealt + 1);
}

TEST_F(Collector, ReadsTheStatisticsAndResetsThemAndThenAllProgress)
{
    board.OpenGameOn("first-two",
        [](KVNIStorageWriter& save)
        {
            save.SetUInt("Progression_Level", 8);
            save.SetUInt("Progression_Exp", 20);
            save.SetInt("KVNStat.hard_bestTime", 75);
            save.SetInt("KVNStat.normal_bestTime", -75);  // damaged
        });
    // Puts on one look of each family, so the final reset has something to undo in both.
    cats().AdoptSkin(RUSTY, "cat_rusty_pirate");
    cats().AdoptSkin(CatDefinition::CatType::horizontalBlock, "block_marmalade_biscuit");
    TapAndWait("header/gear");
    TapAndWait("SETTINGS_MENU/Statistics");
    const auto figures = [&]
    {
        std::string text;
        for (const std::string row : {"ShortestTime_False", "ShortestTime_True", "CAT_SKINS", "BLOCK_SKINS", "TITLES",
                 "LEVEL", "TOTAL_XP", "XP_TO_NEXT_LEVEL"})
            text += Read("STATISTICS_MENU/" + row + "/value") + "; ";
        return text;
    };
    // The totals come from the game's tables, so a new skin doesn't break the expected texts.
    const int catSkins = progression().CountUnlockedAndTotalSkinsForType(SkinType::Cat).total;
    const int blockSkins = progression().CountUnlockedAndTotalSkinsForType(SkinType::Block).total;
    const auto expected = [&](const char* pattern) { return FormatText(pattern, catSkins, blockSkins); };
    EXPECT_EQ(figures(), expected("0m 0s; 1m 15s; 3/{0}; 1/{1}; 4/220; 8; 1,670; 280; "));

    // The first yes clears the times and leaves the levels. A second question follows, and only
    // its yes takes levels, skins and titles too.
    TapAndWait("STATISTICS_MENU/reset");
    TapAndWait("messageBox/button1");
    EXPECT_EQ(figures(), expected("0m 0s; 0m 0s; 3/{0}; 1/{1}; 4/220; 8; 1,670; 280; "));
    TapAndWait("messageBox/button1");
    EXPECT_EQ(figures(), expected("0m 0s; 0m 0s; 0/{0}; 0/{1}; 1/220; 1; 0; 150; "));

    EXPECT_TRUE(cats().AreAllCatsUsingDefaultSkins());
    // The looks of the other family must be back to their defaults as well, not just those on
    // show.
    cats().SwitchToSkinType(SkinType::Block);
    Wait(0.2f);
    EXPECT_TRUE(cats().AreAllCatsUsingDefaultSkins());
}

TEST_F(Collector, KeepsAllLevelsAfterADoubleTapOnTheFirstYes)
{
    OpenAt(8);
    TapAndWait("header/gear");
    TapAndWait("SETTINGS_MENU/Statistics");
    TapAndWait("STATISTICS_MENU/reset");

    const Vector2 yes = PlaceOf("messageBox/button1");
    // The first tap answers the first question. The others come within a quarter of a second at
    // the same place, where the second question appears, and must not answer it.
    for (int tap = 0; tap < 5; ++tap, Wait(0.05f))
        Tap(yes);
    Wait(1);
    EXPECT_EQ(progression().playerLevel(), 8u);
    // The second question is still open and can be answered after the pause.
    EXPECT_TRUE(CanTouch("messageBox/button1"));
}

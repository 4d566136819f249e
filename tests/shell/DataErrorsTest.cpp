/*
 * Plants one mistake in the assets, starts the game on them and checks that the log or the screen
 * reports it and that the player's save survives. Small mistakes must leave the game playable from
 * a win to the next board, while grave ones stop at the loading screen. The changed assets are
 * made before the robot in each case, since the game reads them as it starts.
 */
#include "ConsoleWatch.h"
#include "OwnAssets.h"
#include "board/cats/NimbrelCatManager.h"
#include "core/save/KVNPrefbook.h"
#include "engine/files/Settings.h"
#include "robots/BoardPlayer.h"
#include "statistics/NimbrelStatistics.h"

#include <gtest/gtest.h>

namespace
{
/// What a careless designer does to one file, and what the log then says.
struct Mistake
{
    // The text in right is swapped for wrong; message is the piece of the log entry to look for,
    // such as a file name with its colon.
    const char *file, *right, *wrong, *message;
};

/// The game's assets with one mistake in them.
struct FaultyAssets : ChangedAssets
{
    explicit FaultyAssets(const Mistake& mistake)
    {
        Change(mistake.file, mistake.right, mistake.wrong);
        ConsoleWatch::AllowErrors();
        ConsoleWatch::ExpectError(mistake.message);
    }
};

// GoogleTest finds this by the argument's namespace, so it has to stay beside Mistake; without it
// a failing case would be printed as raw bytes.
void PrintTo(const Mistake& mistake, std::ostream* out)
{
    *out << mistake.file;
}

using SmallDataError = testing::TestWithParam<Mistake>;
using GraveDataError = testing::TestWithParam<Mistake>;
}  // namespace

TEST_P(SmallDataError, IsToldAndTheGameGoesOnFromAWinToTheNextBoard)
{
    const FaultyAssets assets(GetParam());
    RobotPlayer player;
    BoardPlayer board(player);
    board.OpenGameOn("first-heart");
    board.Solve();
    // The tap depends on the button because a mistake may keep the results from coming up. The
    // limit of 15 rounds lets a game that hangs fail at the check below instead of looping for
    // ever.
    for (int second = 0; second < 15 && !board.CanPlay(); ++second)
    {
        player.Wait(1);
        if (player.CanTouch("results/next"))
            player.Tap("results/next");
    }
    player.Wait(1);
    EXPECT_TRUE(board.CanPlay() && player.CanTouch("toolbar/play"));
    EXPECT_EQ(NimbrelStatistics::instance().totalWins(), 1);
}

// Some of these break the syntax, as "{," does in JSON; others leave the file well-formed but
// misspell a name or give an outsized number.
INSTANTIATE_TEST_SUITE_P(Designer, SmallDataError,
    testing::Values(Mistake{"screens/win/banner.xml", "</ui>", "</iu>", "screens/win/banner.xml:"},
        Mistake{"screens/results/upright.xml", "name=\"gauge\"", "name=\"meter\"", "it needs rewardBar"},
        Mistake{"screens/progression/bar/upright.xml", "sliderXP=", "slider=", "it needs sliderXP"},
        Mistake{"screens/toolbar/labelled_button.xml", "height=\"410\"", "height=\"1e9\"", "labelled_button.xml:1: "},
        Mistake{"screens/toolbar/screen.xml", "portraitOffset=\"50\"", "portraitOffset=\"1e20\"", "portraitOffset: "},
        Mistake{"cats/quips.json", "{", "{,", "cats/quips.json holds no quips"},
        Mistake{"cats/skins.json", "\"assetBundlePath\"", "\"path\"", "catSkins.0.assetBundlePath"},
        Mistake{"screens/parts/confetti.xml", "heart.svg", "haert.svg", "haert.svg"},
        Mistake{"screens/catalogue.xml", "name=\"resultsTray\"", "name=\"resultTray\"", "no screen \"resultsTray\""},
        Mistake{"sound/sounds.json", "{", "{,", "sound/sounds.json"},
        Mistake{"sound/sounds.json", "\"sameAs\"", "\"volum\": 1, \"sameAs\"",
            "sagaMapPlayfieldButton.volum: There is no such field"},
        Mistake{"server/ad-params.json", "true,", "true,,", "ad-params.json: "}));

TEST(DataError, LeavesThePlayersLevelAndSkinsInTheSave)
{
    // Each mistake clashes with the save made below: a maximum of 3 lies under the saved level 9,
    // and the misspelt skin is the one the player owns.
    const Mistake mistakes[] = {
        {"progression/progression.xml", "maxLevel=\"9999\"", "maxLevel=\"3\"", "maxLevel lies below"},
        {"cats/skins.json", "\"cat_rusty_pirate\"", "\"cat_rusty_pirat\"", "awards an unknown skin: cat_rusty_pirate"},
        {"progression/progression.xml", "levelEarned=\"4\" skinId", "levelEarned=\"5\" skinId",
            "Level 5 awards a title, so it can't award the skin"},
    };
    {
        // The inner block ends this first run on sound assets before a faulty one begins.
        RobotPlayer player;
        BoardPlayer(player).OpenGameOn(
            "first-heart", [](KVNIStorageWriter& save) { save.SetUInt("Progression_Level", 9); });
        NimbrelCatManager& cats = *NimbrelCatManager::instance();
        cats.AdoptSkin(cats.catSkins().GetCatTypeForID("cat_rusty_pirate"), "cat_rusty_pirate");
        player.Wait(0.5f);
    }
    for (const Mistake& mistake : mistakes)
    {
        // Made before the robot and so destroyed after it, which keeps the mistake in place for
        // the whole run. The save passes from run to run, so a loss in one would show in the later
        // ones too.
        const FaultyAssets assets(mistake);
        RobotPlayer player;
        BoardPlayer(player).OpenGame();
        player.engine.Quit();
        KVNPrefbook save = BoardPlayer::ReadSave();
        EXPECT_EQ(save.GetUInt("Progression_Level", 0), 9u);
        EXPECT_NE(save.GetString("CatManager_CatSkinDefinitionsList", "").find("cat_rusty_pirate"), std::string::npos);
    }
}

TEST_P(GraveDataError, IsToldOnTheScreenAndCostsThePlayerNothing)
{
    const FaultyAssets assets(GetParam());
    RobotPlayer player;
    BoardPlayer::WriteSave("first-heart");
    // Opens the first scene directly and waits for the failure, as no board can be expected here.
    player.Open(Settings::Text("firstScene"));
    BoardPlayer(player).WaitUntil([&] { return player.Sees("loading/failure"); }, "the bad news");
    player.engine.Quit();
    // The board written before the start must still be there after quitting.
    EXPECT_EQ(BoardPlayer::ReadSave().GetString("GameModel_Board_ID", ""), "first-heart");
}

INSTANTIATE_TEST_SUITE_P(Designer, GraveDataError,
    testing::Values(Mistake{"cats/skins.json", "{", "{,", "cats/skins.json is no catalogue"},
        Mistake{"cats/cat.xml", "<NimbrelSkinController", "<SkinController", "has no NimbrelSkinController"}));

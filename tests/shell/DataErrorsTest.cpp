#include "ConsoleWatch.h"
#include "OwnAssets.h"
#include "core/save/KVNPrefbook.h"
#include "engine/files/Settings.h"
#include "robots/BoardPlayer.h"
#include "statistics/NimbrelStatistics.h"

#include <gtest/gtest.h>

namespace
{
/// What a careless designer does to one file, and what the log then says.
struct Slip
{
    const char *file, *right, *wrong, *message;
};

/// The game's assets with one slip in them.
struct SlippedAssets : OwnAssets
{
    explicit SlippedAssets(const Slip& slip)
    {
        using enum std::filesystem::copy_options;
        std::filesystem::remove_all(folder);
        std::filesystem::copy(original, folder, recursive);
        std::string text = Assets::Read(slip.file);
        Write(slip.file, text.replace(text.find(slip.right), std::string_view(slip.right).size(), slip.wrong));
        ConsoleWatch::AllowErrors();
        ConsoleWatch::ExpectError(slip.message);
    }
};

void PrintTo(const Slip& slip, std::ostream* out)
{
    *out << slip.file;
}

using SmallSlip = testing::TestWithParam<Slip>;
using GraveSlip = testing::TestWithParam<Slip>;
}  // namespace

TEST_P(SmallSlip, IsToldAndTheGameGoesOnFromAWinToTheNextBoard)
{
    const SlippedAssets assets(GetParam());
    RobotPlayer player;
    BoardPlayer board(player);
    board.OpenGameOn("first-heart");
    board.Solve();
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

INSTANTIATE_TEST_SUITE_P(Designer, SmallSlip,
    testing::Values(Slip{"screens/win/banner.xml", "</ui>", "</iu>", "screens/win/banner.xml:"},
        Slip{"screens/results/upright.xml", "name=\"gauge\"", "name=\"meter\"", "it needs rewardBar"},
        Slip{"screens/progression/bar/upright.xml", "sliderXP=", "slider=", "it needs sliderXP"},
        Slip{"cats/quips.json", "{", "{,", "cats/quips.json holds no quips"},
        Slip{"cats/skins.json", "\"assetBundlePath\"", "\"path\"", "catSkins.0.assetBundlePath"},
        Slip{"sound/sounds.json", "{", "{,", "sound/sounds.json"}));

TEST_P(GraveSlip, IsToldOnTheScreenAndCostsThePlayerNothing)
{
    const SlippedAssets assets(GetParam());
    RobotPlayer player;
    BoardPlayer::WriteSave("first-heart");
    player.Open(Settings::Text("firstScene"));
    BoardPlayer(player).WaitUntil([&] { return player.Sees("loading/failure"); }, "the bad news");
    player.engine.Quit();
    EXPECT_EQ(BoardPlayer::ReadSave().GetString("GameModel_Board_ID", ""), "first-heart");
}

INSTANTIATE_TEST_SUITE_P(Designer, GraveSlip,
    testing::Values(Slip{"cats/skins.json", "{", "{,", "cats/skins.json is no catalogue"},
        Slip{"cats/cat.xml", "<NimbrelSkinController", "<SkinController", "has no NimbrelSkinController"}));

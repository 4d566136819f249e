/*
 * Plays a newcomer's first steps on three devices, from the instructions to the third board, once
 * in one go and once with the game cut off again and again. Start() replaces the robot but leaves
 * the save, so the second test shows what is kept without an orderly end.
 */
#include <optional>

#include <gtest/gtest.h>

#include "engine/controls/Button.h"
#include "engine/scene/SceneObject.h"
#include "game/NimbrelGameLogic.h"
#include "robots/BoardPlayer.h"

using enum ScreenOrientation;

namespace
{
/// Has just installed the game, and knows only what the screen tells her.
struct NewPlayer : testing::TestWithParam<std::tuple<std::string_view, ScreenOrientation>>
{
    std::optional<RobotPlayer> robot;
    std::optional<BoardPlayer> board;

    NewPlayer() { Start(); }

    /// Also after the program was killed.
    void Start()
    {
        const auto [device, held] = GetParam();
        // emplace() destroys the running robot without a Quit(). The board player refers to the
        // robot, so it has to be made anew after it.
        robot.emplace(device);
        // Turned before the game opens, so that the first layout is already made for this way of
        // holding.
        robot->engine.screen().TurnDevice(held);
        board.emplace(*robot);
        board->OpenGame();
    }

    void TapWhenOffered(const char* button)
    {
        board->WaitUntil([&] { return robot->CanTouch(button); }, button);
        robot->Wait(0.6f);
        robot->Tap(button);
    }

    void ExpectBoard(const char* boardID)
    {
        board->WaitUntil([&] { return board->CanPlay(); }, boardID);
        robot->Wait(0.3f);
        EXPECT_EQ(board->game().boardID(), boardID);
        for (const char* button : {"header/gear", "toolbar/games", "toolbar/looks", "toolbar/play", "toolbar/hint"})
            EXPECT_TRUE(robot->CanTouch(button) && robot->Find(button)->Need<Button>().IsUsable()) << button;
    }
};
}  // namespace

TEST_P(NewPlayer, IsLedFromHowToPlayToTheThirdBoard)
{
    // Three taps on next, for pages 1 to 3; the last page offers done instead.
    for (int page = 1; page < 4; ++page)
        TapWhenOffered("howToPlay/next");
    TapWhenOffered("howToPlay/done");
    ExpectBoard("first-two");

    board->Solve();
    TapWhenOffered("styleChoice/cats/button");
    ExpectBoard("first-heart");

    board->Solve();
    TapWhenOffered("results/next");
    ExpectBoard("first-rocket");
}

TEST_P(NewPlayer, GetsThereAlsoWhenTheGameIsKilledOnEveryScreen)
{
    Start();
    TapWhenOffered("howToPlay/close");
    // Closing the instructions early must count as having seen them, even though the game is
    // killed right after.
    Start();
    ExpectBoard("first-two");

    board->Solve();
    Start();
    TapWhenOffered("styleChoice/blocks/button");
    // Kills the game in the middle of the deal, when the new board has been chosen but can't be
    // played yet.
    board->WaitUntil([&] { return board->logic().isDealing(); }, "the deal");
    Start();
    ExpectBoard("first-heart");

    board->Solve();
    Start();
    // The results are gone after the restart, so the way on leads through the play menu.
    TapWhenOffered("playMenu/CAT_NEW_PUZZLE");
    ExpectBoard("first-rocket");
}

INSTANTIATE_TEST_SUITE_P(On, NewPlayer,
    testing::Values(
        std::tuple{"phone", Portrait}, std::tuple{"small-phone", LandscapeLeft}, std::tuple{"tablet", LandscapeLeft}));

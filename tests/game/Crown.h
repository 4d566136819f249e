/*
 * Opens the first-crown board before each test and offers short ways to place cats, to ask where
 * they are and to compare game, picture and save. The queries read the live game or view at every
 * call.
 */
#pragma once

#include "Player.h"
#include "board/NimbrelGameView.h"
#include "engine/controls/Selectable.h"
#include "game/NimbrelGameLogic.h"
#include "robots/BoardPlayer.h"
#include "robots/Referee.h"

/// A player in the middle of the game, with this board and its four cats in the bar:
///
///     L.S.R
///     LLSRR
///     LBBBR
struct Crown : Player
{
    // These index both the game's positions and the view's cats, so both must keep the same order.
    static constexpr int SMALL = 0, LEFT = 1, BAR = 2, RIGHT = 3;

    BoardPlayer board{*this};

    Crown() { board.OpenGameOn("first-crown"); }

    const NimbrelGameModel::CatPosition& Cat(int catIndex) const { return board.game().catPositions()[catIndex]; }
    /// Empty in the bar.
    std::optional<Vector2Int> CellOf(int catIndex) const
    {
        return Cat(catIndex).isInBar ? std::nullopt
                                     : std::optional(Vector2Int(Cat(catIndex).xCoord, Cat(catIndex).yCoord));
    }
    CatAnimationState MoodOf(int catIndex) const { return board.view().CatAt(catIndex).activeAnimation(); }
    int numMoves() const { return board.game().GetMoveCount(); }
    bool IsUsable(std::string_view button) const { return Find(button)->GetComponent<Selectable>()->IsUsable(); }

    // Returns only when the cats have settled. A test that needs one in flight calls board.Drop
    // itself.
    void Put(int catIndex, Vector2Int cell)
    {
        board.Drop(catIndex, cell);
        board.WaitForCats();
    }
    void PutRight(int catIndex) { Put(catIndex, board.SolutionCellOf(catIndex)); }
    void ExpectEverythingAgrees()
    {
        board.WaitForCats();
        // The referee objects by throwing, which is turned into a failed expectation here, so the
        // test runs on.
        EXPECT_NO_THROW(Referee::CheckPicture(board));
        EXPECT_NO_THROW(Referee::CheckSave(board));
    }
};

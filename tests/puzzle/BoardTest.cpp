/*
 * Checks that boards drawn as text are read correctly, can be written back and are refused when
 * malformed. A heading gives the id, the difficulty and any decoys; below it letters mark the
 * cells of the cats and dots the holes. Boards that are then spoiled in memory must fail
 * ValidateBoard.
 */
#include <climits>

#include <gtest/gtest.h>

#include "Puzzles.h"

using enum CatDefinition::CatType;

// The letters count as indexes: A is cat 0, B 1, C 2 and D 3. C has no cells, only its type in the
// heading, which makes it the decoy.
static constexpr std::string_view THREE_CATS_AND_A_DECOY = "sofa Easy C=tBlock\n"
                                                           "A.D\n"
                                                           "ABD\n"
                                                           "BBD\n";

TEST(Board, IsDrawnWithItsSolution)
{
    const Board board = DrawnBoard(THREE_CATS_AND_A_DECOY);
    EXPECT_EQ(board.boardID, "sofa");
    EXPECT_EQ(board.shape.At(1, 0), Board::EMPTY_CELL_SENTINEL);
    EXPECT_FALSE(board.GetBoolShape().At(1, 0));
    EXPECT_TRUE(board.GetBoolShape().At(0, 0));

    ASSERT_EQ(board.cats.size(), 4u);
    EXPECT_EQ(board.cats[1].type, thinReverseLBlock);
    // A cat's position is the corner of the box around it: B covers (1,1), (0,2) and (1,2), so it
    // stands at (0,1), although that cell belongs to A.
    EXPECT_EQ(board.cats[1].xCoord, 0);
    EXPECT_EQ(board.cats[1].yCoord, 1);
    EXPECT_TRUE(board.cats[2].isRedHerring);
    EXPECT_EQ(board.cats[3].type, horizontalBlock_90);

    EXPECT_EQ(DrawBoard(board), std::string(THREE_CATS_AND_A_DECOY).append("\n"));
}

TEST(Board, DrawingsThatAreNoBoardAreRefused)
{
    // Each drawing breaks a rule of its own. "gap", for instance, uses C while A and B are neither
    // drawn nor named as decoys.
    for (const char* drawing : {"no-difficulty\nAA\n", "odd Odd\nAA\n", "no-cat-looks-so Easy\nA.A\n", "gap Easy\nCC\n",
             "decoy Easy B=none\nAA\n", "no-cells Easy A=tBlock\n..\n", "small Easy\naa\n"})
    {
        SCOPED_TRACE(drawing);
        EXPECT_THROW(DrawnBoard(drawing), std::exception);
    }
}

TEST(Board, WhatAServerSendsIsCheckedBeforeItIsPlayed)
{
    struct Case
    {
        const char* story;
        void (*damage)(Board&);
    };
    // Cells hold the index of their cat, so 9 points past the list and 2 at the decoy. Moving D to
    // row 1 makes its three cells end in row 3 of a board with rows 0 to 2. Positions near the
    // limits of int must be refused too, where adding a cell's offset could overflow.
    const Case cases[] = {
        {"a cell of a strange kind", [](Board& board) { board.shape.Set(1, 0, -2); }},
        {"a cell that no cat covers", [](Board& board) { board.shape.Set(1, 0, 9); }},
        {"a cell of the decoy", [](Board& board) { board.shape.Set(1, 0, 2); }},
        {"a cat on another's cells", [](Board& board) { board.cats[0].xCoord = 1; }},
        {"a cat over the edge", [](Board& board) { board.cats[3].yCoord = 1; }},
        {"a cat far away", [](Board& board) { board.cats[0].xCoord = INT_MAX; }},
        {"a cat far away on the other side", [](Board& board) { board.cats[0].yCoord = INT_MIN; }},
        {"an unknown cat", [](Board& board) { board.cats[0].type = CatDefinition::CatType(50); }},
        {"an unknown decoy", [](Board& board) { board.cats[2].type = CatDefinition::CatType(-1); }},
        {"no cats", [](Board& board) { board.cats.clear(); }},
        {"no cells", [](Board& board) { board.shape = {}; }},
        {"only holes", [](Board& board) { board.shape.FillArrayWithValue(Board::EMPTY_CELL_SENTINEL); }},
        {"a crowd of cats", [](Board& board) { board.cats.resize(41, {.isRedHerring = true}); }},
        {"a board that fits no screen", [](Board& board) { board.shape = KVN2DIntArray(33, 1); }},
    };
    for (const auto& [story, damage] : cases)
    {
        SCOPED_TRACE(story);
        // Drawn anew for each case, so that one damage can't hide behind another.
        Board board = DrawnBoard(THREE_CATS_AND_A_DECOY);
        damage(board);
        EXPECT_FALSE(board.ValidateBoard(*AllCats()));
        EXPECT_FALSE(board.isValid);
        // Tells only that the check has run; isValid holds its result.
        EXPECT_TRUE(board.wasValidated);
    }
}

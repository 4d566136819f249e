#pragma once

#include "boards/Floor.h"

/// What it takes a person to solve a board.
///
/// People first put down cats that can lie nowhere else. When there are none, they look for the spot with the fewest
/// possibilities, put a cat there in their mind, and follow what it forces until a cell can't be covered any more.
struct Thinking
{
    static Thinking Through(const Floor& floor, const CatCounts& cats);

    /// A fair board is solved by trying one cat after another. On others, one would have to try within a try.
    bool isFair() const { return cellsLeft == 0; }

    /// Where thinking ended.
    int cellsLeft = 0;
    /// Cats put down in the mind and taken back, over the whole board.
    int effort = 0;
    /// The longest chain of cats that has to be followed to see that the first one lies wrong.
    int depth = 0;
    /// The part of the effort before the first cat is clear.
    int effortForFirstCat = 0;
    /// How often one has to think before the next cat is clear.
    int insights = 0;
};

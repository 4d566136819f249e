#pragma once

#include "boards/Bitboard.h"

/// What it takes a person to solve a board.
///
/// People first put down cats that can lie nowhere else. When there are none, they go through the spots with the fewest
/// possibilities, put a cat there in their mind, and follow what it forces until a cell can't be covered any more. They
/// don't know beforehand which spot will help, so those that tell nothing cost them too.
struct Thinking
{
    static Thinking Through(const Bitboard& bitboard, const CatCounts& cats);

    /// A fair board is solved by trying one cat after another. On others, one would have to try within a try.
    bool isFair() const { return cellsLeft == 0; }

    /// Where thinking ended.
    int cellsLeft = 0;
    /// Cats put down in the mind and taken back, over the whole board.
    int effort = 0;
    /// The part of the effort before the first cat is clear.
    int effortForFirstCat = 0;
    /// The most that any one cat takes.
    int effortAtWorst = 0;
    /// How often one has to think before the next cat is clear.
    int insights = 0;
    /// Insights at which the cat that fits most snugly is the wrong one, and one or two further cats show it.
    int traps = 0;
};

/// What a board takes somebody who never thinks ahead, but goes on at the tightest cell until stuck: all the wrong cats
/// that can be put down that way.
int CountDetours(const Bitboard& bitboard, const CatCounts& cats);

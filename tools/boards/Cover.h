#pragma once

#include <optional>
#include <vector>

#include "boards/Bitboard.h"
#include "boards/Random.h"

/// The places of cats that cover a bitboard exactly.
using Cover = std::vector<Bitboard::Place>;

struct CoverWishes
{
    int fewestCats = 1, mostCats = 13;
    int mostOfOneType = 2, mostOfOneFamily = 2;
    /// How readily a cat is taken. 0: never.
    std::array<int, std::tuple_size_v<CatCounts>> weights{};
};

/// Covers what the kept cats leave free, at random. Empty when that doesn't work out soon.
std::optional<Cover> CoverAtRandom(
    const Bitboard& bitboard, const CoverWishes& wishes, Random& random, const Cover& kept = {});

CatCounts CountCats(const Cover& cover);

#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "boards/Silhouette.h"
#include "puzzle/CatDefinition.h"

class Board;
class CatDefinitionCollection;

/// How many cats of each type there are, in the order of `CatDefinition::allCatTypeList`.
using CatCounts = std::array<std::int8_t, std::tuple_size_v<decltype(CatDefinition::allCatTypeList)>>;
/// Its decoys too.
CatCounts CountCats(const Board& board);
/// Trays that differ in fewer than two cats: on the same outline they feel like the same puzzle.
bool AreNearlyTheSame(const CatCounts& some, const CatCounts& others);

/// A board's cells as the bits of one number, and every place where a cat can lie on them: what an exact-cover solver
/// needs to be fast.
class Bitboard
{
public:
    using Cells = std::uint64_t;
    static constexpr int MOST_CELLS = 64;

    struct Place
    {
        Cells cells;
        /// The type's index in `CatDefinition::allCatTypeList`.
        int cat;
        /// The board cell under the top-left cell of the cat's shape.
        int x, y;
    };

    /// Throws when there are too many cells.
    Bitboard(const Silhouette& silhouette, const CatDefinitionCollection& definitions);

    int cellCount() const { return _cellCount; }
    Cells allCells() const { return _cellCount == MOST_CELLS ? ~Cells(0) : (Cells(1) << _cellCount) - 1; }
    /// The places of which this cell is the first.
    std::span<const Place> PlacesFrom(int cell) const
    {
        return {places.data() + firstPlace[cell], places.data() + firstPlace[cell + 1]};
    }
    const std::vector<Place>& allPlaces() const { return places; }
    /// The cells that share a side with these.
    Cells NeighboursOf(Cells cells) const;
    int CatSize(int cat) const { return catSizes[cat]; }
    /// From 0 to 11: turned variants look alike and belong together.
    int CatFamily(int cat) const { return catFamilies[cat]; }

private:
    int _cellCount = 0;
    std::array<Cells, MOST_CELLS> neighboursOfCell{};
    std::vector<Place> places;
    std::array<int, MOST_CELLS + 1> firstPlace{};
    std::array<int, std::tuple_size_v<CatCounts>> catSizes{}, catFamilies{};
};

/// Counts the ways to cover the bitboard, up to a limit. Cats may be left over; cats of one type are the same.
int CountSolutions(const Bitboard& bitboard, const CatCounts& cats, int limit);

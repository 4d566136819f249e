/*
 * Turns a silhouette into bits, lists the places where cats can lie on it and counts the ways to
 * cover it completely. The places are sorted by their lowest cell, with an index of where each
 * cell's places begin. The search relies on this order: it takes the lowest free cell, tries the
 * places that start there and goes on with the cells that remain. Trays of cats are compared by
 * their counts per type.
 */
#include "boards/Bitboard.h"

#include <algorithm>
#include <bit>
#include <stdexcept>

#include "puzzle/Board.h"
#include "puzzle/CatDefinitionCollection.h"

Bitboard::Bitboard(const Silhouette& silhouette, const CatDefinitionCollection& definitions)
{
    if (silhouette.CellCount() > MOST_CELLS)
        throw std::invalid_argument("A board has too many cells to solve it fast");

    // Numbered along the shorter side, so that a half-covered bitboard has a short edge and dead ends show early.
    std::array<std::array<int, Silhouette::LONGEST_SIDE>, Silhouette::LONGEST_SIDE> numbers{};
    const bool isWide = silhouette.width() > silhouette.height();
    for (int far = 0; far < std::max(silhouette.width(), silhouette.height()); ++far)
        for (int near = 0; near < std::min(silhouette.width(), silhouette.height()); ++near)
        {
            const int x = isWide ? far : near, y = isWide ? near : far;
            if (silhouette.Has(x, y))
                numbers[y][x] = _cellCount++;
        }

    for (int y = 0; y < silhouette.height(); ++y)
        for (int x = 0; x < silhouette.width(); ++x)
            for (const auto& [nextX, nextY] : {std::pair{x - 1, y}, {x + 1, y}, {x, y - 1}, {x, y + 1}})
                if (silhouette.Has(x, y) && silhouette.Has(nextX, nextY))
                    neighboursOfCell[numbers[y][x]] |= Cells(1) << numbers[nextY][nextX];

    for (int cat = 0; cat < static_cast<int>(CatDefinition::allCatTypeList.size()); ++cat)
    {
        const KVN2DBoolArray& shape = definitions.GetDefinitionForType(CatDefinition::allCatTypeList[cat]).shape();
        catSizes[cat] = shape.GetValueCount(true);
        catFamilies[cat] = static_cast<int>(CatDefinition::GetBaseCatType(CatDefinition::allCatTypeList[cat]));
        for (int y = 0; y + shape.height() <= silhouette.height(); ++y)
            for (int x = 0; x + shape.width() <= silhouette.width(); ++x)
            {
                Cells cells = 0;
                bool fits = true;
                for (int shapeY = 0; shapeY < shape.height(); ++shapeY)
                    for (int shapeX = 0; shapeX < shape.width(); ++shapeX)
                        if (shape.At(shapeX, shapeY))
                        {
                            // Cells off the silhouette have the number 0 and would set the bit of
                            // the first cell. That does no harm, because such a place doesn't fit
                            // and is dropped.
                            fits &= silhouette.Has(x + shapeX, y + shapeY);
                            cells |= Cells(1) << numbers[y + shapeY][x + shapeX];
                        }
                if (fits)
                    places.push_back({cells, cat, x, y});
            }
    }
    // Stable, so that places with the same first cell stay ordered by type and then by position,
    // and the order doesn't hang on the sorting algorithm.
    std::stable_sort(places.begin(), places.end(),
        [](const Place& left, const Place& right)
        { return std::countr_zero(left.cells) < std::countr_zero(right.cells); });
    // Counts the places of each cell one slot further on; the sums below then turn the counts into
    // starts. With three places from cell 0 and two from cell 1, the slots 0, 3, 2 become 0, 3, 5,
    // so cell 1 owns the places 3 and 4.
    for (const Place& place : places)
        ++firstPlace[std::countr_zero(place.cells) + 1];
    for (int cell = 0; cell < MOST_CELLS; ++cell)
        firstPlace[cell + 1] += firstPlace[cell];
}

Bitboard::Cells Bitboard::NeighboursOf(Cells cells) const
{
    Cells neighbours = 0;
    // Each round drops the lowest bit that is set: 0110 becomes 0100 and then 0.
    for (Cells rest = cells; rest; rest &= rest - 1)
        neighbours |= neighboursOfCell[std::countr_zero(rest)];
    // Adjacent cells within the set are neighbours of each other and have to be taken out again.
    return neighbours & ~cells;
}

CatCounts CountCats(const Board& board)
{
    CatCounts counts{};
    for (const Board::BoardSolutionCatPosition& cat : board.cats)
    {
        const auto& types = CatDefinition::allCatTypeList;
        ++counts[std::find(types.begin(), types.end(), cat.type) - types.begin()];
    }
    return counts;
}

bool AreNearlyTheSame(const CatCounts& some, const CatCounts& others)
{
    int more = 0, fewer = 0;
    for (std::size_t cat = 0; cat < some.size(); ++cat)
    {
        more += std::max(0, some[cat] - others[cat]);
        fewer += std::max(0, others[cat] - some[cat]);
    }
    // One cat swapped for another gives one more and one fewer, which is still nearly the same;
    // two swaps give two of each and are not.
    return std::max(more, fewer) < 2;
}

namespace
{
class Counter
{
public:
    Counter(const Bitboard& bitboard, const CatCounts& cats, int limit) : cats(cats), limit(limit)
    {
        for (int cell = 0; cell < bitboard.cellCount(); ++cell)
        {
            for (const Bitboard::Place& place : bitboard.PlacesFrom(cell))
                if (cats[place.cat])
                    places.push_back({place.cells, place.cat});
            firstPlace[cell + 1] = places.size();
        }
    }

    void Cover(Bitboard::Cells freeCells)
    {
        if (!freeCells)
        {
            ++solutions;
            return;
        }
        // Some cat must cover this cell. All lower cells are taken, so a cat that fits here has it
        // as its first cell, and the places from this cell are enough. It also means that each
        // covering is found in one order only and counted once.
        const int cell = std::countr_zero(freeCells);
        for (std::size_t index = firstPlace[cell]; index < firstPlace[cell + 1] && solutions < limit; ++index)
        {
            const auto [cells, cat] = places[index];
            if (cells & ~freeCells || !cats[cat])
                continue;
            // The cat is lent for the deeper search and given back afterwards, so the counts are
            // right for the next place.
            --cats[cat];
            Cover(freeCells & ~cells);
            ++cats[cat];
        }
    }

    int solutions = 0;

private:
    struct Place
    {
        Bitboard::Cells cells;
        int cat;
    };

    CatCounts cats;
    int limit;
    std::vector<Place> places;
    std::array<std::size_t, Bitboard::MOST_CELLS + 1> firstPlace{};
};
}  // namespace

int CountSolutions(const Bitboard& bitboard, const CatCounts& cats, int limit)
{
    Counter counter(bitboard, cats, limit);
    counter.Cover(bitboard.allCells());
    return counter.solutions;
}

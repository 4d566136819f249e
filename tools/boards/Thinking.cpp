#include "boards/Thinking.h"

#include <algorithm>
#include <array>
#include <bit>
#include <climits>

namespace
{
using Cells = Floor::Cells;
using Place = Floor::Place;

/// Nobody weighs more possibilities than this for one spot.
constexpr int MOST_POSSIBILITIES = 5;

/// A half-solved board, in a person's mind or for real.
struct Position
{
    Cells freeCells = 0;
    CatCounts cats{};
    /// Cells that the remaining cats have more than the board needs: above 0 there are decoys.
    int spareCells = 0;
    /// Where cats can still lie.
    std::vector<const Place*> places;

    void Put(const Place& place)
    {
        freeCells &= ~place.cells;
        --cats[place.cat];
        std::erase_if(places, [&](const Place* other) { return !cats[other->cat] || other->cells & ~freeCells; });
    }
};

/// What a look at a position tells.
struct Look
{
    explicit Look(const Position& position)
    {
        std::array<Cells, MOST_POSSIBILITIES + 1> coveredBy{};  // cells with more than that many places
        for (const Place* place : position.places)
        {
            for (int more = MOST_POSSIBILITIES; more > 0; --more)
                coveredBy[more] |= coveredBy[more - 1] & place->cells;
            coveredBy[0] |= place->cells;
            ++placesOfCat[place->cat];
            catSize[place->cat] = std::popcount(place->cells);
        }
        isDeadEnd = (position.freeCells & ~coveredBy[0]) != 0;
        for (int more = 0; more < MOST_POSSIBILITIES; ++more)
            cellsWithPlaces[more] = coveredBy[more] & ~coveredBy[more + 1];

        for (std::size_t cat = 0; cat < position.cats.size(); ++cat)
            if (position.cats[cat] && !placesOfCat[cat])
                isDeadEnd |= position.spareCells == 0;
    }

    /// The only place for a cell, or for a cat that has to be used.
    const Place* Certain(const Position& position) const
    {
        const Cells cells = cellsWithPlaces[0];
        for (const Place* place : position.places)
            if (place->cells & cells || (placesOfCat[place->cat] == 1 && IsNeeded(position, place->cat)))
                return place;
        return nullptr;
    }
    bool IsNeeded(const Position& position, int cat) const { return catSize[cat] > position.spareCells; }

    bool isDeadEnd = false;
    /// By the number of places that cover them, less one.
    std::array<Cells, MOST_POSSIBILITIES> cellsWithPlaces{};
    std::array<int, std::tuple_size_v<CatCounts>> placesOfCat{}, catSize{};
};

/// How many cats have to be put down, this one first, to see that it lies wrong. 0 when that doesn't show.
int StepsToContradiction(Position position, const Place& first)
{
    const Place* next = &first;
    for (int steps = 1; next; ++steps)
    {
        position.Put(*next);
        const Look look(position);
        if (look.isDeadEnd)
            return steps;
        next = look.Certain(position);
    }
    return 0;
}

/// Looks for the spot whose answer takes the least thinking. When none has an answer yet, it at least finds the place
/// that is ruled out with the least thinking.
class Search
{
public:
    Search(const Position& position, const Look& look) : position(position), steps(position.places.size(), -1)
    {
        for (Cells cells : look.cellsWithPlaces)
            for (; cells; cells &= cells - 1)
                Weigh([cell = cells & -cells](const Place& place) { return (place.cells & cell) != 0; });
        for (std::size_t cat = 0; cat < position.cats.size(); ++cat)
            if (position.cats[cat] == 1 && look.placesOfCat[cat] <= MOST_POSSIBILITIES &&
                look.IsNeeded(position, static_cast<int>(cat)))
                Weigh([cat](const Place& place) { return place.cat == static_cast<int>(cat); });
        if (answer)
            return;
        for (std::size_t index = 0; index < steps.size(); ++index)
            if (steps[index] > 0 && steps[index] < effort)
            {
                ruledOut = position.places[index];
                effort = depth = steps[index];
            }
    }

    const Place* answer = nullptr;
    const Place* ruledOut = nullptr;
    int effort = INT_MAX, depth = 0;

private:
    template <class IsPossibility>
    void Weigh(IsPossibility isPossibility)
    {
        const Place* remaining = nullptr;
        int spotEffort = 0, spotDepth = 0;
        for (std::size_t index = 0; index < steps.size(); ++index)
        {
            const Place& place = *position.places[index];
            if (!isPossibility(place))
                continue;
            if (steps[index] < 0)
                steps[index] = StepsToContradiction(position, place);
            if (steps[index] == 0 && remaining)
                return;
            if (steps[index] == 0)
                remaining = &place;
            spotEffort += steps[index];
            spotDepth = std::max(spotDepth, steps[index]);
        }
        if (remaining && spotEffort < effort)
        {
            answer = remaining;
            effort = spotEffort;
            depth = spotDepth;
        }
    }

    const Position& position;
    std::vector<int> steps;
};
}  // namespace

Thinking Thinking::Through(const Floor& floor, const CatCounts& cats)
{
    Position position{.freeCells = floor.allCells(), .cats = cats, .spareCells = -floor.cellCount()};
    for (const Place& place : floor.allPlaces())
        if (cats[place.cat])
            position.places.push_back(&place);
    for (std::size_t cat = 0; cat < cats.size(); ++cat)
        position.spareCells += cats[cat] * floor.CatSize(static_cast<int>(cat));

    Thinking thinking;
    while (position.freeCells)
    {
        thinking.cellsLeft = std::popcount(position.freeCells);
        const Look look(position);
        if (look.isDeadEnd)
            return thinking;
        if (const Place* certain = look.Certain(position))
        {
            position.Put(*certain);
            continue;
        }
        const Search search(position, look);
        if (!search.answer && !search.ruledOut)
            return thinking;

        ++thinking.insights;
        thinking.effort += search.effort;
        thinking.depth = std::max(thinking.depth, search.depth);
        if (position.freeCells == floor.allCells())
            thinking.effortForFirstCat += search.effort;
        if (search.answer)
            position.Put(*search.answer);
        else
            std::erase(position.places, search.ruledOut);
    }
    thinking.cellsLeft = 0;
    return thinking;
}

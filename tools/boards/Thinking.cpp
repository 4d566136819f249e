#include "boards/Thinking.h"

#include <algorithm>
#include <array>
#include <bit>
#include <optional>

namespace
{
using Cells = Bitboard::Cells;
using Place = Bitboard::Place;

/// Nobody weighs more possibilities than this for one spot.
constexpr int MOST_POSSIBILITIES = 5;

/// A half-solved board, in a person's mind or for real.
struct Position
{
    Position(const Bitboard& bitboard, const CatCounts& cats) : freeCells(bitboard.allCells()), cats(cats)
    {
        for (const Place& place : bitboard.allPlaces())
            if (cats[place.cat])
                places.push_back(&place);
        spareCells = -bitboard.cellCount();
        for (std::size_t cat = 0; cat < cats.size(); ++cat)
            spareCells += cats[cat] * bitboard.CatSize(static_cast<int>(cat));
    }

    void Put(const Place& place)
    {
        freeCells &= ~place.cells;
        --cats[place.cat];
        std::erase_if(places, [&](const Place* other) { return !cats[other->cat] || other->cells & ~freeCells; });
    }

    Cells freeCells;
    CatCounts cats;
    /// Cells that the remaining cats have more than the board needs: above 0 there are decoys.
    int spareCells = 0;
    /// Where cats can still lie.
    std::vector<const Place*> places;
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

/// A cat put down in the mind, and all that it forces.
struct Try
{
    Try(Position position, const Place& first)
    {
        for (const Place* next = &first; next && !isWrong; ++cats)
        {
            position.Put(*next);
            const Look look(position);
            isWrong = look.isDeadEnd;
            next = look.Certain(position);
        }
    }

    int cats = 0;
    bool isWrong = false;
};

/// The next cat, found by thinking.
struct Insight
{
    const Place* answer = nullptr;
    int effort = 0;
    bool isTrap = false;
};

/// Goes through the spots of a position, the tightest first, until all possibilities of one are wrong but one.
class Search
{
public:
    Search(const Bitboard& bitboard, const Position& position, const Look& look)
        : bitboard(bitboard), position(position), look(look), tries(position.places.size())
    {
    }

    std::optional<Insight> Run()
    {
        int effortSoFar = 0;
        for (int possibilities = 2; possibilities <= MOST_POSSIBILITIES; ++possibilities)
        {
            std::optional<Insight> easiest;
            int helpfulSpots = 0, effortInVain = 0;
            for (const Spot& spot : SpotsWith(possibilities))
            {
                const Insight insight = Weigh(spot);
                if (!insight.answer)
                {
                    effortInVain += insight.effort;
                    continue;
                }
                ++helpfulSpots;
                if (!easiest || insight.effort < easiest->effort)
                    easiest = insight;
            }
            if (easiest)
            {
                // Equally tight spots come in any order: on average this share of the others before a helpful one.
                easiest->effort += effortSoFar + effortInVain / (helpfulSpots + 1);
                return easiest;
            }
            effortSoFar += effortInVain;
        }
        return std::nullopt;
    }

private:
    /// Indices of places of which exactly one is right: those that cover a cell, or those of a cat that has to be used.
    using Spot = std::vector<std::size_t>;

    std::vector<Spot> SpotsWith(int possibilities) const
    {
        std::vector<Spot> spots;
        const auto add = [&](auto isPossibility)
        {
            Spot spot;
            for (std::size_t index = 0; index < position.places.size(); ++index)
                if (isPossibility(*position.places[index]))
                    spot.push_back(index);
            if (std::find(spots.begin(), spots.end(), spot) == spots.end())
                spots.push_back(std::move(spot));
        };
        for (Cells cells = look.cellsWithPlaces[possibilities - 1]; cells; cells &= cells - 1)
            add([cell = cells & -cells](const Place& place) { return (place.cells & cell) != 0; });
        for (int cat = 0; cat < static_cast<int>(position.cats.size()); ++cat)
            if (position.cats[cat] == 1 && look.placesOfCat[cat] == possibilities && look.IsNeeded(position, cat))
                add([cat](const Place& place) { return place.cat == cat; });
        return spots;
    }

    /// Without an answer as soon as a second possibility can't be ruled out.
    Insight Weigh(const Spot& spot)
    {
        Insight insight;
        int effortForAnswer = 0;
        float snuggest = 0;
        for (std::size_t index : spot)
        {
            const Place& place = *position.places[index];
            const Try& attempt = tries[index] ? *tries[index] : tries[index].emplace(position, place);
            if (attempt.isWrong)
                insight.effort += attempt.cats;
            else if (insight.answer)
                return {.effort = insight.effort + effortForAnswer + attempt.cats};
            else
            {
                insight.answer = &place;
                effortForAnswer = attempt.cats;
            }

            if (const float snugness = Snugness(place); snugness >= snuggest)
            {
                const bool isTrap = attempt.isWrong && (attempt.cats == 2 || attempt.cats == 3);
                insight.isTrap = isTrap && (snugness > snuggest || insight.isTrap);
                snuggest = snugness;
            }
        }
        return insight;
    }

    /// The share of the cat's outline that touches the board's edge or other cats.
    float Snugness(const Place& place) const
    {
        int sides = 0, openSides = 0;
        for (Cells cells = place.cells; cells; cells &= cells - 1)
        {
            const Cells neighbours = bitboard.NeighboursOf(cells & -cells);
            sides += 4 - std::popcount(neighbours & place.cells);
            openSides += std::popcount(neighbours & position.freeCells & ~place.cells);
        }
        return static_cast<float>(sides - openSides) / static_cast<float>(sides);
    }

    const Bitboard& bitboard;
    const Position& position;
    const Look& look;
    /// By place, once it has been tried.
    std::vector<std::optional<Try>> tries;
};

/// Tries every way to go on at the tightest cell, and counts the cats that lead nowhere. True when one leads to the
/// end.
bool Fumble(const Position& position, int& detours)
{
    if (!position.freeCells)
        return true;
    const Look look(position);
    if (look.isDeadEnd)
        return false;

    const auto tightest = std::ranges::find_if(look.cellsWithPlaces, [](Cells cells) { return cells != 0; });
    const Cells cells = tightest != look.cellsWithPlaces.end() ? *tightest : position.freeCells;
    bool isSolved = false;
    for (const Place* place : position.places)
    {
        if (!(place->cells & cells & -cells))
            continue;
        Position next = position;
        next.Put(*place);
        if (Fumble(next, detours))
            isSolved = true;
        else
            ++detours;
    }
    return isSolved;
}
}  // namespace

Thinking Thinking::Through(const Bitboard& bitboard, const CatCounts& cats)
{
    Position position(bitboard, cats);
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
        const std::optional<Insight> insight = Search(bitboard, position, look).Run();
        if (!insight)
            return thinking;

        ++thinking.insights;
        thinking.traps += insight->isTrap;
        thinking.effort += insight->effort;
        thinking.effortAtWorst = std::max(thinking.effortAtWorst, insight->effort);
        if (position.freeCells == bitboard.allCells())
            thinking.effortForFirstCat = insight->effort;
        position.Put(*insight->answer);
    }
    thinking.cellsLeft = 0;
    return thinking;
}

int CountDetours(const Bitboard& bitboard, const CatCounts& cats)
{
    int detours = 0;
    Fumble(Position(bitboard, cats), detours);
    return detours;
}

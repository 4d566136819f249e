/*
 * Fills a bitboard by depth-first search: takes a place for the first free cell, lays the rest,
 * and gives the place back when that fails. The free cells, the counts and the cover change
 * together, so taking and giving back must mirror each other exactly. Kept cats are taken before
 * the search begins: they count towards the limits without being tested against them.
 */
#include "boards/Cover.h"

#include <bit>

namespace
{
constexpr int SMALLEST_CAT = 2, LARGEST_CAT = 5;

class Layer
{
public:
    Layer(const Bitboard& bitboard, const CoverWishes& wishes, Random& random)
        : bitboard(bitboard), wishes(wishes), random(random)
    {
    }

    void Take(const Bitboard::Place& place)
    {
        cover.push_back(place);
        freeCells &= ~place.cells;
        ++usedOfType[place.cat];
        ++usedOfFamily[bitboard.CatFamily(place.cat)];
    }

    /// Covers the first free cell in one way after the other, until the rest works out too.
    bool Lay()
    {
        if (!freeCells)
            return static_cast<int>(cover.size()) >= wishes.fewestCats;
        // The whole search shares this patience and doesn't refill it. Once it is used up, the
        // open levels fail one after the other.
        if (--patience < 0 || !CanCatCountFit())
            return false;
        for (std::vector<const Bitboard::Place*> choices = Choices(); !choices.empty();)
        {
            Take(*Draw(choices));
            if (Lay())
                return true;
            GiveBack();
        }
        return false;
    }

    Cover cover;

private:
    void GiveBack()
    {
        const Bitboard::Place& place = cover.back();
        freeCells |= place.cells;
        --usedOfType[place.cat];
        --usedOfFamily[bitboard.CatFamily(place.cat)];
        cover.pop_back();
    }

    // With 3 cats laid and 12 cells free, the cover ends up with at least 3 + 3 = 6 and at most 3
    // + 6 = 9 cats. Branches that can't meet the wishes end here.
    bool CanCatCountFit() const
    {
        const int cats = static_cast<int>(cover.size()), cells = std::popcount(freeCells);
        return cats + (cells + LARGEST_CAT - 1) / LARGEST_CAT <= wishes.mostCats &&
               cats + cells / SMALLEST_CAT >= wishes.fewestCats;
    }

    // Needs a free cell. Some cat has to cover the lowest one, so looking at that cell alone
    // misses no cover.
    std::vector<const Bitboard::Place*> Choices() const
    {
        std::vector<const Bitboard::Place*> choices;
        for (const Bitboard::Place& place : bitboard.PlacesFrom(std::countr_zero(freeCells)))
            if (!(place.cells & ~freeCells) && wishes.weights[place.cat] > 0 &&
                usedOfType[place.cat] < wishes.mostOfOneType &&
                usedOfFamily[bitboard.CatFamily(place.cat)] < wishes.mostOfOneFamily)
                choices.push_back(&place);
        return choices;
    }

    /// Takes one out at random, by its weight.
    const Bitboard::Place* Draw(std::vector<const Bitboard::Place*>& choices)
    {
        int ticket = 0;
        for (const Bitboard::Place* choice : choices)
            ticket += wishes.weights[choice->cat];
        ticket = random.Below(ticket);

        // Weights of 3, 1 and 2 make six tickets. Ticket 4 passes the first with 1 left and the
        // second with 0 left, and so draws the third.
        auto drawn = choices.begin();
        for (; ticket >= wishes.weights[(*drawn)->cat]; ++drawn)
            ticket -= wishes.weights[(*drawn)->cat];
        const Bitboard::Place* place = *drawn;
        choices.erase(drawn);
        return place;
    }

    const Bitboard& bitboard;
    const CoverWishes& wishes;
    Random& random;
    int patience = 3000;
    // Reads the bitboard, so it must stay declared below it.
    Bitboard::Cells freeCells = bitboard.allCells();
    CatCounts usedOfType{}, usedOfFamily{};  // there are no more families than types
};
}  // namespace

std::optional<Cover> CoverAtRandom(
    const Bitboard& bitboard, const CoverWishes& wishes, Random& random, const Cover& kept)
{
    Layer layer(bitboard, wishes, random);
    // The kept cats must not overlap.
    for (const Bitboard::Place& place : kept)
        layer.Take(place);
    if (!layer.Lay())
        return std::nullopt;
    return std::move(layer.cover);
}

CatCounts CountCats(const Cover& cover)
{
    CatCounts counts{};
    for (const Bitboard::Place& place : cover)
        ++counts[place.cat];
    return counts;
}

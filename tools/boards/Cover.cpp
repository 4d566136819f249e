#include "boards/Cover.h"

#include <algorithm>
#include <bit>

namespace
{
constexpr int SMALLEST_CAT = 2, LARGEST_CAT = 5;

struct Layer
{
    const Floor& floor;
    const CoverWishes& wishes;
    Random& random;
    int patience;
    Cover cover;
    CatCounts used = CountCats(cover);
    std::array<int, 12> usedOfFamily{};

    bool Lay(Floor::Cells freeCells)
    {
        const int cats = static_cast<int>(cover.size()), cells = std::popcount(freeCells);
        if (!freeCells)
            return cats >= wishes.fewestCats;
        if (--patience < 0 || cats + (cells + LARGEST_CAT - 1) / LARGEST_CAT > wishes.mostCats ||
            cats + cells / SMALLEST_CAT < wishes.fewestCats)
            return false;

        std::array<const Floor::Place*, std::tuple_size_v<CatCounts>> choices;
        int choiceCount = 0, weight = 0;
        for (const Floor::Place& place : floor.PlacesFrom(std::countr_zero(freeCells)))
            if (!(place.cells & ~freeCells) && used[place.cat] < wishes.mostOfOneType &&
                usedOfFamily[floor.CatFamily(place.cat)] < wishes.mostOfOneFamily && wishes.weights[place.cat])
            {
                choices[choiceCount++] = &place;
                weight += wishes.weights[place.cat];
            }
        while (choiceCount > 0)
        {
            int chosen = 0;
            for (int ticket = random.Below(weight); ticket >= wishes.weights[choices[chosen]->cat]; ++chosen)
                ticket -= wishes.weights[choices[chosen]->cat];

            const Floor::Place& place = *choices[chosen];
            cover.push_back(place);
            ++used[place.cat];
            ++usedOfFamily[floor.CatFamily(place.cat)];
            if (Lay(freeCells & ~place.cells))
                return true;
            --used[place.cat];
            --usedOfFamily[floor.CatFamily(place.cat)];
            cover.pop_back();
            weight -= wishes.weights[place.cat];
            choices[chosen] = choices[--choiceCount];
        }
        return false;
    }
};
}  // namespace

std::optional<Cover> CoverAtRandom(const Floor& floor, const CoverWishes& wishes, Random& random, Cover kept)
{
    Floor::Cells freeCells = floor.allCells();
    for (const Floor::Place& place : kept)
        freeCells &= ~place.cells;
    Layer layer{floor, wishes, random, /*patience*/ 3000, std::move(kept)};
    for (const Floor::Place& place : layer.cover)
        ++layer.usedOfFamily[floor.CatFamily(place.cat)];
    if (!layer.Lay(freeCells))
        return std::nullopt;
    return std::move(layer.cover);
}

CatCounts CountCats(const Cover& cover)
{
    CatCounts counts{};
    for (const Floor::Place& place : cover)
        ++counts[place.cat];
    return counts;
}

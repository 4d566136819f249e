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
    CatCounts used{};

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
            if (!(place.cells & ~freeCells) && used[place.cat] < wishes.mostOfOneType && wishes.weights[place.cat])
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
            if (Lay(freeCells & ~place.cells))
                return true;
            --used[place.cat];
            cover.pop_back();
            weight -= wishes.weights[place.cat];
            choices[chosen] = choices[--choiceCount];
        }
        return false;
    }
};
}  // namespace

std::optional<Cover> CoverAtRandom(const Floor& floor, const CoverWishes& wishes, Random& random)
{
    Layer layer{floor, wishes, random, /*patience*/ 500};
    if (!layer.Lay(floor.allCells()))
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

#pragma once

#include <optional>
#include <set>

#include "boards/Random.h"
#include "boards/Silhouette.h"

/// Makes silhouettes by rule: a few rectangles, mirrored or turned about the middle, some of them cut out again.
class FormMaker
{
public:
    /// The known ones, in their normal form, are not made again.
    FormMaker(int fewestCells, int mostCells, std::set<Silhouette> known, std::uint64_t seed)
        : fewestCells(fewestCells), mostCells(mostCells), known(std::move(known)), random(seed)
    {
    }

    /// A calm, well-knit one. No two are alike up to mirroring and turning. Empty when no more turn up.
    std::optional<Silhouette> Next();

private:
    int fewestCells, mostCells;
    std::set<Silhouette> known;
    Random random;
};

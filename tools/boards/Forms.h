#pragma once

#include <vector>

#include "boards/Random.h"
#include "boards/Silhouette.h"

/// Silhouettes made by rule: a few rectangles, mirrored or turned about the middle, some of them cut out again. Only
/// calm, well-knit ones are kept, no two alike up to mirroring and turning.
std::vector<Silhouette> MakeForms(int fewestCells, int mostCells, int count, Random& random);

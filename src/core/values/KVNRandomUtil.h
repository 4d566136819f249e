#pragma once

#include <vector>

#include "engine/basics/Random.h"
#include "engine/basics/Values.h"
#include "engine/data/EnumNames.h"

// Chance, beyond what `Random` and the lists offer.

namespace KVNRandomUtil
{
struct FloatRange
{
    float min = 0, max = 0;

    float range() const { return max - min; }
};

/// From any of the ranges, the wide ones more often; 0 without ranges.
float RandomFromFloatRanges(const std::vector<FloatRange>& ranges);
}  // namespace KVNRandomUtil

/// Each channel from the first to the second, without transparency.
Color GetRandomColor(float min, float max);

template <NamedEnum Enum>
Enum GetRandomEnumValue()
{
    const auto names = NamesOf(Enum{});
    return names[static_cast<std::size_t>(Random::Int(0, static_cast<int>(names.size())))].value;
}

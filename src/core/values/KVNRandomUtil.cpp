#include "core/values/KVNRandomUtil.h"

float KVNRandomUtil::RandomFromFloatRanges(const std::vector<FloatRange>& ranges)
{
    float total = 0;
    for (const FloatRange& range : ranges)
        total += range.range();
    float place = Random::Float(0, total);
    for (const FloatRange& range : ranges)
    {
        if (place <= range.range())
            return range.min + place;
        place -= range.range();
    }
    return ranges.empty() ? 0 : ranges.back().max;  // what rounding has left over
}

Color GetRandomColor(float min, float max)
{
    const float red = Random::Float(min, max), green = Random::Float(min, max);
    return {red, green, Random::Float(min, max)};
}

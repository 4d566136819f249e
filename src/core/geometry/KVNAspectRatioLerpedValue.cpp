/*
 * Finds the value for an aspect ratio by sorting a copy of the entries and mixing the two
 * neighbours. Outside the outermost entries, their values hold.
 */
#include "core/geometry/KVNAspectRatioLerpedValue.h"

#include <algorithm>

#include "core/flow/KVNLogger.h"
#include "core/geometry/KVNRects.h"

float KVNAspectRatioLerpedValue::GetValue(const Rect& cameraRect) const
{
    return GetValue(AspectRatio(cameraRect));
}

float KVNAspectRatioLerpedValue::GetValue(float aspectRatio) const
{
    if (entries.empty())
    {
        KVNLogger::LogError("KVNAspectRatioLerpedValue - Attempted to get a value without any entries");
        return 0;
    }
    std::vector<KVNAspectRatioValue> sorted = entries;
    std::ranges::stable_sort(sorted, {}, &KVNAspectRatioValue::aspectRatio);
    // The first entry strictly above. An equal ratio thus counts as below, and the division
    // further down can't be by zero, even with duplicates.
    const auto above = std::ranges::upper_bound(sorted, aspectRatio, {}, &KVNAspectRatioValue::aspectRatio);
    if (above == sorted.begin())
        return above->value;
    const KVNAspectRatioValue& below = *std::prev(above);
    if (above == sorted.end())
        return below.value;
    // Entries 1.5 with 10 and 2.0 with 20 give 14 for a ratio of 1.7.
    return glm::mix(
        below.value, above->value, (aspectRatio - below.aspectRatio) / (above->aspectRatio - below.aspectRatio));
}

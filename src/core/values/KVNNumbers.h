#pragma once

#include <cmath>

/// Whether they lie less than that apart.
inline bool Approximately(float one, float other, float epsilon)
{
    return std::abs(one - other) < epsilon;
}

/// Where the value lies in the second range if it lies there in the first one. It may lie outside.
inline float TranslateRange(float value, float fromMin, float fromMax, float toMin, float toMax)
{
    return fromMax == fromMin ? toMin : (value - fromMin) * (toMax - toMin) / (fromMax - fromMin) + toMin;
}

// What separates the parts of a text that holds data, those of their parts, and so on.
constexpr char STRING_DATA_SEPARATOR_CHAR_LEVEL1 = 0x1F;
constexpr char STRING_DATA_SEPARATOR_CHAR_LEVEL2 = 0x1E;
constexpr char STRING_DATA_SEPARATOR_CHAR_LEVEL3 = 0x1D;
constexpr char STRING_DATA_SEPARATOR_CHAR_LEVEL4 = 0x1C;

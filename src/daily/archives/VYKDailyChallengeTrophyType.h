#pragma once

#include <cstdint>

#include "engine/data/EnumNames.h"

/// What the crowns of one month have earned. A higher one is a better one.
enum class VYKDailyChallengeTrophyType : std::int32_t
{
    None = 0,
    Bronze = 1,
    Silver = 2,
    Gold = 3
};

constexpr auto NamesOf(VYKDailyChallengeTrophyType)
{
    using enum VYKDailyChallengeTrophyType;
    return std::to_array<EnumName<VYKDailyChallengeTrophyType>>(
        {{None, "None"}, {Bronze, "Bronze"}, {Silver, "Silver"}, {Gold, "Gold"}});
}

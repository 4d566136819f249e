#pragma once

#include <array>

#include "engine/data/EnumNames.h"

/// The best badge of a week; saved by its number.
enum class VYKWeeklyEventBadgeStatus
{
    NONE,
    FirstBadge,
    SecondBadge,
    ThirdBadge,
    FourthBadge,
    FifthBadge
};

constexpr auto NamesOf(VYKWeeklyEventBadgeStatus)
{
    using enum VYKWeeklyEventBadgeStatus;
    return std::to_array<EnumName<VYKWeeklyEventBadgeStatus>>(
        {{NONE, "NONE"}, {FirstBadge, "FirstBadge"}, {SecondBadge, "SecondBadge"}, {ThirdBadge, "ThirdBadge"},
            {FourthBadge, "FourthBadge"}, {FifthBadge, "FifthBadge"}});
}

/// What a recorded week was about; saved by its number. Every new week is a holiday.
enum class VYKWeeklyEventType
{
    TRAVEL = 1,
    HOLIDAY = 2
};

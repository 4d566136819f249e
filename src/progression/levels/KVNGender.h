#pragma once

#include <array>

#include "engine/data/EnumNames.h"

/// Some languages have a title in two forms. The numbers are saved.
enum class KVNGender
{
    Unknown = 0,
    Female = 1,
    Male = 2
};

constexpr auto NamesOf(KVNGender)
{
    using enum KVNGender;
    return std::to_array<EnumName<KVNGender>>({{Unknown, "Unknown"}, {Female, "Female"}, {Male, "Male"}});
}

/*
 * Pairs each kind of trophy stand with a text name, found through NamesOf by type.
 */
#pragma once

#include "engine/data/EnumNames.h"

enum class TrophyStandType
{
    Normal,
    /// For tall figures.
    Short
};

constexpr auto NamesOf(TrophyStandType)
{
    using enum TrophyStandType;
    return std::to_array<EnumName<TrophyStandType>>({{Normal, "Normal"}, {Short, "Short"}});
}

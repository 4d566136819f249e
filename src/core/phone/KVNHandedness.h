#pragma once

#include <array>

#include "engine/data/EnumNames.h"

/// The hand with which the player plays: sideways, the tray lies on its side.
enum class KVNHandedness
{
    Left = -1,
    Right = 1
};

constexpr auto NamesOf(KVNHandedness)
{
    return std::to_array<EnumName<KVNHandedness>>({{KVNHandedness::Left, "Left"}, {KVNHandedness::Right, "Right"}});
}

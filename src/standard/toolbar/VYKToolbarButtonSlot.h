#pragma once

#include <array>

/// The toolbar's five places, as a right-handed player sees them.
enum class VYKToolbarButtonSlot
{
    FarLeft,
    MidLeft,
    Center,
    MidRight,
    FarRight
};

inline constexpr std::array TOOLBAR_SLOTS = {VYKToolbarButtonSlot::FarLeft, VYKToolbarButtonSlot::MidLeft,
    VYKToolbarButtonSlot::Center, VYKToolbarButtonSlot::MidRight, VYKToolbarButtonSlot::FarRight};

#pragma once

#include <array>
#include <string_view>

#include "engine/system/Screen.h"

/// The phones and tablets that a window can play, by name.
struct NamedDevice
{
    std::string_view name;
    Screen::Facts facts;
};

inline constexpr std::array DEVICES = {
    NamedDevice{"phone", {1080, 2160, 420, /*topInset*/ 84, /*bottomInset*/ 48}},
    NamedDevice{"small-phone", {720, 1280, 320}},
    NamedDevice{"long-phone", {1080, 2520, 420, 96, 48}},
    NamedDevice{"tablet", {1600, 2560, 320}},
    NamedDevice{"small-tablet", {1200, 1920, 240}},
};

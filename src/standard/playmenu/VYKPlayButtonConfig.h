#pragma once

#include <cstdint>
#include <functional>

enum class LocKey : std::int32_t;

/// One entry of the play menu.
struct VYKPlayButtonConfig
{
    LocKey labelLocKey;
    std::function<void()> clickAction;
};

#pragma once

#include <cstdint>
#include <functional>
#include <type_traits>

#include "engine/pictures/Sprite.h"

enum class LocKey : std::int32_t;

/// One entry of the play menu.
struct VYKPlayButtonConfig
{
    VYKPlayButtonConfig(int id, LocKey labelLocKey, SpritePtr icon, std::function<void()> clickAction)
        : id(id), labelLocKey(labelLocKey), icon(std::move(icon)), clickAction(std::move(clickAction))
    {
    }
    /// Games number their entries with an enumeration.
    template <class Id>
    requires std::is_enum_v<Id> VYKPlayButtonConfig(
        Id id, LocKey labelLocKey, SpritePtr icon, std::function<void()> clickAction)
        : VYKPlayButtonConfig(static_cast<int>(id), labelLocKey, std::move(icon), std::move(clickAction))
    {
    }

    int id;
    LocKey labelLocKey;
    /// May be missing.
    SpritePtr icon;
    std::function<void()> clickAction;
};

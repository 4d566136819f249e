#pragma once

#include "core/phone/KVNHandedness.h"
#include "presentation/layouts/KVNLayout.h"

/// The hand that a variant of this game's bars is told: sideways they change sides, since the tray has the player's.
constexpr KVNHandedness MirroredWhenSideways(KVNHandedness hand, const KVNLayout& variant)
{
    if (variant.IsOrientationMatch(LayoutOrientations::Portrait))
        return hand;
    return hand == KVNHandedness::Left ? KVNHandedness::Right : KVNHandedness::Left;
}

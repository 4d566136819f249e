#pragma once

#include "puzzle/CatDefinition.h"

/// Where a cat of this type belongs: the board cell under the top-left cell of its shape.
struct NimbrelHint
{
    bool operator==(const NimbrelHint&) const = default;

    CatDefinition::CatType catType{};
    int destinationX = 0, destinationY = 0;
};

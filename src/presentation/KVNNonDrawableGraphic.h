#pragma once

#include "engine/Graphic.h"

/// Catches fingers without being seen.
class KVNNonDrawableGraphic : public Graphic
{
};

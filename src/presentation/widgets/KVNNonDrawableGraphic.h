#pragma once

#include "engine/interface/Graphic.h"

/// Catches fingers without being seen.
class KVNNonDrawableGraphic : public Graphic
{
};

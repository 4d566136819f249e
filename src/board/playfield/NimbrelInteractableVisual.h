#pragma once

#include "engine/scene/Component.h"

/// Something on the board that a finger can pick or that is put in its place: a cat, its skin, a cell.
class NimbrelInteractableVisual : public Component
{
};

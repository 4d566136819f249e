#pragma once

#include "presentation/widgets/VYKSpineController.h"

/// The game's hold on a figure of the world that moves by itself.
class VYKSpineSkeletonAnimationController : public VYKSpineController
{
};

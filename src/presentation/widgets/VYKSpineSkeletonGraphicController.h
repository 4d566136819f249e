#pragma once

#include "presentation/widgets/VYKSpineController.h"

/// Plays the clips of a figure of the interface, which is as large as this rectangle allows and stands in its middle.
class VYKSpineSkeletonGraphicController : public VYKSpineController
{
public:
    void DoStart() override { DoRectChanged(); }
    void DoRectChanged() override;
};

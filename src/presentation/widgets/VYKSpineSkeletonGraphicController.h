#pragma once

#include "presentation/widgets/VYKSpineController.h"

/// The same for a figure of the interface: it is as large as this rectangle allows, and stands in its middle.
class VYKSpineSkeletonGraphicController : public VYKSpineController
{
public:
    void DoStart() override { DoRectChanged(); }
    void DoRectChanged() override;
};

#pragma once

#include "standard/toolbar/VYKToolbarElements.h"

/// The toolbar as a column. Its buttons keep their order; the whole column goes to the edge that it is told.
class VYKVerticalToolbarElements : public VYKToolbarElements
{
public:
    /// The share of the height up to which the column reaches below a tablet's banner ad.
    static constexpr float VERTICAL_TOOLBAR_CONTAINER_OFFSET = 0.85f;

    void HandleHandednessChanged(KVNHandedness handedness) override;
};

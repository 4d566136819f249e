#pragma once

#include "standard/toolbar/VYKToolbarElements.h"

/// The toolbar as a column. Its buttons keep their order; the whole column goes to the edge that it is told.
class VYKVerticalToolbarElements : public VYKToolbarElements
{
public:
    void HandleHandednessChanged(KVNHandedness handedness) override;
};

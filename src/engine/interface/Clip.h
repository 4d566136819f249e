#pragma once

#include "engine/scene/ComponentClass.h"

/// Shows what is on its object and below it inside the object's rectangle only, as a list needs it.
class Clip : public Component
{
public:
    void DoPrepareDrawing(Painter& painter) override;
};

#pragma once

#include "engine/scene/ComponentClass.h"

/// Pictures on its object and below it that are shown for the first time come a few frames later, instead of holding up
/// the frame. For screens with much art that fade in.
class StreamedPictures : public Component
{
public:
    void DoPrepareDrawing(Painter& painter) override;
};

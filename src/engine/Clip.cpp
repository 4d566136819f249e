/*
 * Passes its object's rectangle to the painter's clip when drawing is prepared.
 */
#include "engine/Clip.h"

#include "engine/Painter.h"
#include "engine/UIRect.h"

REGISTER_COMPONENT(Clip);

void Clip::DoPrepareDrawing(Painter& painter)
{
    painter.Clip(rect().rect());
}

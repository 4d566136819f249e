/*
 * Passes the object's rectangle to the painter's clipping before drawing.
 */
#include "engine/interface/Clip.h"

#include "engine/drawing/Painter.h"
#include "engine/interface/UIRect.h"

REGISTER_COMPONENT(Clip);

void Clip::DoPrepareDrawing(Painter& painter)
{
    painter.Clip(rect().rect());
}

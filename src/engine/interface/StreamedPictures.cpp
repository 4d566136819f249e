/*
 * Sets the streaming flag in the painter's state while drawing is prepared.
 */
#include "engine/interface/StreamedPictures.h"

#include "engine/drawing/Painter.h"

REGISTER_COMPONENT(StreamedPictures);

void StreamedPictures::DoPrepareDrawing(Painter& painter)
{
    painter.state.isStreamed = true;
}

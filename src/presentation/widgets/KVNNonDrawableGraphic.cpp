/*
 * Registers a component that adds nothing of its own to Graphic.
 */
#include "presentation/widgets/KVNNonDrawableGraphic.h"

REGISTER_COMPONENT(KVNNonDrawableGraphic);

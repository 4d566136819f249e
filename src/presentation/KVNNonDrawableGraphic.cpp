/*
 * Registers the component; its behaviour is all inherited from the engine's Graphic.
 */
#include "presentation/KVNNonDrawableGraphic.h"

REGISTER_COMPONENT(KVNNonDrawableGraphic);

/*
 * Registers the component whose inline hooks pass finger events on.
 */
#include "engine/controls/PointerTrigger.h"

REGISTER_COMPONENT(PointerTrigger);

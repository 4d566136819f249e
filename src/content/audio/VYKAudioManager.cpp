/*
 * Registers the puzzle games' audio manager as a component.
 */
#include "content/audio/VYKAudioManager.h"

REGISTER_COMPONENT(VYKAudioManager);

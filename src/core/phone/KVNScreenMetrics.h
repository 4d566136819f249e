#pragma once

#include "engine/basics/Values.h"

// What the player's screen measures in inches, and which kind of device that makes it.

/// Never 0, so it may be divided by.
float GetScreenDPI();
/// For devices that tell a wrong one; -1 for all others.
float GetOverrideScreenDPI();
float GetScreenVectorLengthInches(Vector2 pixels);
/// In inches.
float GetScreenDiagonal();
/// The long side divided by the short one.
float GetScreenAspectRatio();
bool IsDeviceTablet();
/// The pixels on this screen that are as long as so many at 240 dpi; at least 1.
int ScaleDragThreshold(int pixels);

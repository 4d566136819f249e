#pragma once

#include "engine/system/Screen.h"

/// The system's back and home buttons, on a phone that draws them on its screen.
namespace SystemBars
{
/// What the screen is like without them.
void SetScreen(const Screen::Facts& facts);
/// They take their room from the safe area unless the program has the full screen.
void SetFullScreen(bool isFullScreen);
}  // namespace SystemBars

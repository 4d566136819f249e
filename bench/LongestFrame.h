#pragma once

#include <functional>

#include "program/RobotPlayer.h"

/// Of the frame that does it and of those that follow while something goes on. They run in real time, so that the
/// workers have as long as they have for a player. The main thread's work and its waiting for pictures count; the
/// driver doesn't.
double LongestFrameSeconds(
    RobotPlayer& player, const std::function<void()>& action, const std::function<bool()>& goesOn);

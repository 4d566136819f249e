#pragma once

#include <gtest/gtest.h>

#include "program/RobotPlayer.h"

/// A test that plays: the program is there, on a phone without a display, and waits for a finger.
///
///     TEST_F(Player, SwitchesTheMusicOff)
///     {
///         Open("screens/settings.xml");
///         Tap("music");
///         Wait(1.0f);
///         EXPECT_FALSE(HearsMusic());
///     }
class Player : public testing::Test, public RobotPlayer
{
};

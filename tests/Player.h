#pragma once

#include <gtest/gtest.h>

#include "program/RobotPlayer.h"

/// A test that plays: the program is there, on a phone without a display, and waits for a finger. A `BoardPlayer`
/// starts the game in it.
///
///     TEST_F(Player, OpensTheSettings)
///     {
///         BoardPlayer(*this).OpenGameOn("first-heart");
///         Tap("header/gear");
///         Wait(1);
///         EXPECT_TRUE(CanTouch("SETTINGS_MENU/Music"));
///     }
class Player : public testing::Test, public RobotPlayer
{
};

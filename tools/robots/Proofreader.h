#pragma once

#include <string>
#include <vector>

class RobotPlayer;

/// Reads what is on the screen in every language, a frame for each, and tells what a player would stumble over: a text
/// that stays behind in English, spills out of its place, is torn within a word or has shrunk to dust.
std::vector<std::string> Proofread(RobotPlayer& robot);

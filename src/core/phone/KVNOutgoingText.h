#pragma once

#include <string>

/// For whatever leaves the device: names files from the folder of the saves on, or from the home folder on. What stands
/// before often holds the player's login name.
std::string WithoutWayToFiles(std::string text);

#pragma once

#include <string>

/// A new UUID. It leaves the game's own chance alone.
std::string MakePlayedId();
/// The id that a library has given this installation: made when it is first asked for, and kept in the preferences.
std::string KeptPlayedId(const std::string& key);

#pragma once

#include <string>

/// A new UUID. It leaves the game's own random generator alone.
std::string MakeUuid();
/// The id that a library has given this installation: made when it is first asked for, and kept in the preferences.
std::string StoredUuid(const std::string& key);

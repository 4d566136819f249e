#pragma once

#include <string>
#include <string_view>

/// What is decided when the game is built or shipped, not while it is played: version, addresses, keys. From the JSON
/// files in `assets/settings`, each a list of names and values; the command line may replace any of them.
///
/// A setting that is missing is logged and reads as empty.
namespace Settings
{
std::string Text(std::string_view name);
bool Has(std::string_view name);
/// Holds for this run alone.
void Replace(std::string_view name, std::string_view value);
/// Back to what the files say.
void Reset();
}  // namespace Settings

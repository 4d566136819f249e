#pragma once

#include <optional>
#include <string>
#include <string_view>

// Links that open the game: "cats://launch?name=value&name=value". They come from anywhere.

bool IsValidLaunchUrl(std::string_view url);
/// The value as it is written in the link. The name may be written in small or capital letters.
std::optional<std::string> GetUrlParamByName(std::string_view name, std::string_view url);

/// Whether the maker's support wrote a value that gives a player something back. The hash comes beside it in the link
/// and is made with the salt in that setting. Without a salt no hash is good, since anybody could make one.
bool IsSignedBySupport(const std::string& value, std::string_view hash, std::string_view saltSetting);

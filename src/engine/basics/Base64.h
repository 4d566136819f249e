#pragma once

#include <optional>
#include <string>
#include <string_view>

// Any bytes as plain letters, with "=" at the end, and back.

std::string ToBase64(std::string_view bytes);
/// Nothing when it is none.
std::optional<std::string> FromBase64(std::string_view text);

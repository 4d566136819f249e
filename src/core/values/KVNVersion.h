#pragma once

#include <optional>
#include <string_view>

/// Versions have two to four numbers with dots between them, and are compared number by number; "1.2" is below "1.2.0".
/// No answer when one of the two is no version.
std::optional<bool> IsVersionBelow(std::string_view version, std::string_view other);

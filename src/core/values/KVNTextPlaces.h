#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

/// Gets the two halves of a place such as `{1:D2}`; the format may be empty. Nothing when it can't fill that place.
using KVNPlaceFiller = std::function<std::optional<std::string>(std::size_t index, std::string_view format)>;

/// Walks a pattern for those who have their own way to fill it. `{{` and `}}` become braces, and a place that isn't
/// filled stays as it stands.
std::string FillPlaces(std::string_view pattern, const KVNPlaceFiller& fill);

/// A number, given as plain digits, in a format that is the same in every country: "D2" or "00" for leading zeros, "F1"
/// or "0.0" for decimals. Nothing when the format is another one, or doesn't suit the number.
std::optional<std::string> FormatNumber(std::string_view number, std::string_view format);

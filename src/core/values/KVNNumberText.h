#pragma once

#include <charconv>
#include <concepts>
#include <optional>
#include <string>
#include <string_view>

#include "engine/basics/Text.h"

// Numbers as texts, the same whatever language the device speaks.

/// At most 7 significant digits for a float and 15 for a double; large and small ones as "1E-05".
std::string FloatToText(float value);
std::string FloatToText(double value);

/// Also takes group separators ("1,234.5") and the names "NaN", "Infinity" and "-Infinity".
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

/// Blanks around the number and a sign are fine; empty when it is no whole number or doesn't fit the type.
template <std::integral Number>
std::optional<Number> ParseInteger(std::string_view text)
{
    text = Trim(text);
    if (text.starts_with('+') && !text.starts_with("+-"))
        text.remove_prefix(1);
    Number number{};
    const auto [end, problem] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (problem != std::errc() || end != text.data() + text.size())
        return std::nullopt;
    return number;
}

#include "core/values/KVNNumberText.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

namespace
{
template <class Float>
std::string ToText(Float value, int digits)
{
    if (std::isnan(value))
        return "NaN";
    if (std::isinf(value))
        return value < 0 ? "-Infinity" : "Infinity";

    std::array<char, 32> buffer;
    const auto [end, problem] =
        std::to_chars(buffer.data(), buffer.data() + buffer.size(), value, std::chars_format::general, digits);
    std::replace(buffer.data(), end, 'e', 'E');
    return {buffer.data(), end};
}

template <class Float>
std::optional<Float> Parse(std::string_view text)
{
    text = Trim(text);
    if (text == "NaN")
        return std::numeric_limits<Float>::quiet_NaN();
    if (text == "Infinity" || text == "-Infinity")
        return text.front() == '-' ? -std::numeric_limits<Float>::infinity() : std::numeric_limits<Float>::infinity();

    std::string plain(text.substr(text.starts_with('+') && !text.starts_with("+-") ? 1 : 0));
    const auto point = std::find(plain.begin(), plain.end(), '.');
    plain.erase(std::remove(plain.begin(), point, ','), point);
    // Other spellings of infinity and the like are no numbers here.
    if (plain.find_first_not_of("0123456789+-.eE") != std::string::npos)
        return std::nullopt;

    Float number = 0;
    const auto [end, problem] = std::from_chars(plain.data(), plain.data() + plain.size(), number);
    if (problem != std::errc() || end != plain.data() + plain.size())
        return std::nullopt;
    return number;
}
}  // namespace

std::string FloatToText(float value)
{
    return ToText(value, 7);
}

std::string FloatToText(double value)
{
    return ToText(value, 15);
}

std::optional<float> ParseFloat(std::string_view text)
{
    return Parse<float>(text);
}

std::optional<double> ParseDouble(std::string_view text)
{
    return Parse<double>(text);
}

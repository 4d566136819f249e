/*
 * Walks a pattern from left to right, copying plain text and handing each place between braces to
 * a filler. Separately, it writes a number's digits in the few formats that DigitsOf understands.
 * Whatever can't be read or filled comes back as nothing, which the walk answers by leaving the
 * place as it stands.
 */
#include "core/values/KVNTextPlaces.h"

#include <cmath>

#include "core/values/KVNNumberText.h"

namespace
{
constexpr int MOST_DIGITS = 99;

struct Digits
{
    // The least number of digits before the point, and the exact number behind it.
    int whole = 1, decimals = 0;
};

std::optional<int> CountAfterLetter(std::string_view format, int otherwise)
{
    // A letter alone takes the default, so "F" means two decimals and "D" one digit.
    const std::optional<int> count = format.size() == 1 ? otherwise : ParseInteger<int>(format.substr(1));
    return count && *count >= 0 && *count <= MOST_DIGITS ? count : std::nullopt;
}

std::optional<Digits> DigitsOf(std::string_view format)
{
    if (format.starts_with('D') || format.starts_with('F'))
    {
        const bool isWhole = format.front() == 'D';
        const std::optional<int> count = CountAfterLetter(format, isWhole ? 1 : 2);
        return !count ? std::nullopt : std::optional(isWhole ? Digits{.whole = *count} : Digits{.decimals = *count});
    }
    const std::string_view whole = format.substr(0, format.find('.'));
    // Without a point this starts at the end: "00" has no decimals, while "0.00" has one whole
    // digit and two decimals.
    const std::string_view decimals = format.substr(std::min(whole.size() + 1, format.size()));
    const auto areZeros = [](std::string_view part)
    { return part.size() <= MOST_DIGITS && part.find_first_not_of('0') == part.npos; };
    if (whole.empty() || !areZeros(whole) || !areZeros(decimals))
        return std::nullopt;
    return Digits{static_cast<int>(whole.size()), static_cast<int>(decimals.size())};
}

bool IsWholeNumber(std::string_view text)
{
    text.remove_prefix(text.starts_with('-'));
    return !text.empty() && text.find_first_not_of("0123456789") == text.npos;
}

std::optional<std::string> Rounded(std::string_view number, int decimals)
{
    double value = 0;
    const auto [end, problem] = std::from_chars(number.data(), number.data() + number.size(), value);
    // Halves are rounded away from zero here, before printing: 2.25 with one decimal becomes 23,
    // then "2.3".
    const double scale = std::pow(10, decimals), scaled = std::round(value * scale);
    if (problem != std::errc() || end != number.data() + number.size() || !std::isfinite(scaled))
        return std::nullopt;
    // The longest finite double has 309 digits before the point; with sign, point and 99 decimals
    // that makes 410 characters.
    char text[512];
    const double rounded = scaled == 0 ? 0 : scaled / scale;  // never "-0.0"
    return std::string(text, std::to_chars(text, std::end(text), rounded, std::chars_format::fixed, decimals).ptr);
}

std::optional<std::string> Fill(std::string_view place, const KVNPlaceFiller& fill)
{
    const std::size_t colon = place.find(':');
    const std::optional<std::size_t> index = ParseInteger<std::size_t>(place.substr(0, colon));
    return index ? fill(*index, colon == place.npos ? "" : place.substr(colon + 1)) : std::nullopt;
}
}  // namespace

std::string FillPlaces(std::string_view pattern, const KVNPlaceFiller& fill)
{
    std::string result;
    while (!pattern.empty())
    {
        const std::size_t brace = std::min(pattern.find_first_of("{}"), pattern.size());
        result += pattern.substr(0, brace);
        pattern.remove_prefix(brace);
        if (pattern.empty())
            break;

        // Pairs must be handled before places, so that "{{0}}" gives "{0}" and no argument.
        if (pattern.starts_with("{{") || pattern.starts_with("}}"))
        {
            result += pattern.front();
            pattern.remove_prefix(2);
            continue;
        }
        const std::size_t end = pattern.front() == '{' ? pattern.find('}') : std::string_view::npos;
        const auto filled = end == std::string_view::npos ? std::nullopt : Fill(pattern.substr(1, end - 1), fill);
        result += filled ? *filled : std::string(1, pattern.front());
        // An unfilled place gives up only its brace, so a later one inside it still counts: with 5
        // for index 0, "{x{0}" becomes "{x5".
        pattern.remove_prefix(filled ? end + 1 : 1);
    }
    return result;
}

std::optional<std::string> FormatNumber(std::string_view number, std::string_view format)
{
    const std::optional<Digits> digits = DigitsOf(format);
    const bool isWhole = IsWholeNumber(number);
    if (!digits || (format.starts_with('D') && !isWhole))
        return std::nullopt;

    // A whole number keeps its own digits, since a double would spoil long ones such as
    // 9007199254740993.
    std::optional<std::string> text =
        isWhole && digits->decimals == 0 ? std::string(number) : Rounded(number, digits->decimals);
    if (!text)
        return std::nullopt;
    // Zeros go behind the minus: "-7" in "D3" has length 1 and becomes "-007".
    const int sign = text->starts_with('-'), length = static_cast<int>(std::min(text->find('.'), text->size())) - sign;
    return text->insert(sign, std::max(digits->whole - length, 0), '0');
}

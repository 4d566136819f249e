#include "core/values/KVNTextFormat.h"

#include <optional>

namespace
{
std::optional<std::string> WithLeadingZeros(const KVNTextArgument& argument, std::string_view digits)
{
    constexpr int MOST_DIGITS = 99;
    const std::optional<int> count = digits.empty() ? 1 : ParseInteger<int>(digits);
    if (!argument.isWholeNumber || !count || *count < 0 || *count > MOST_DIGITS)
        return std::nullopt;

    std::string text = argument.text;
    const std::size_t sign = text.starts_with('-') ? 1 : 0;
    if (text.size() - sign < static_cast<std::size_t>(*count))
        text.insert(sign, *count - (text.size() - sign), '0');
    return text;
}

/// The text for what stands between two braces, "0" or "1:D2".
std::optional<std::string> Fill(std::string_view place, std::initializer_list<KVNTextArgument> arguments)
{
    const std::size_t colon = place.find(':');
    const std::optional<std::size_t> index = ParseInteger<std::size_t>(place.substr(0, colon));
    if (!index || *index >= arguments.size())
        return std::nullopt;

    const KVNTextArgument& argument = arguments.begin()[*index];
    if (colon == std::string_view::npos)
        return argument.text;
    const std::string_view format = place.substr(colon + 1);
    return format.starts_with('D') ? WithLeadingZeros(argument, format.substr(1)) : std::nullopt;
}
}  // namespace

std::string FormatText(std::string_view pattern, std::initializer_list<KVNTextArgument> arguments)
{
    std::string result;
    while (!pattern.empty())
    {
        const std::size_t brace = std::min(pattern.find_first_of("{}"), pattern.size());
        result += pattern.substr(0, brace);
        pattern.remove_prefix(brace);
        if (pattern.empty())
            break;

        if (pattern.starts_with("{{") || pattern.starts_with("}}"))
        {
            result += pattern.front();
            pattern.remove_prefix(2);
            continue;
        }
        const std::size_t end = pattern.front() == '{' ? pattern.find('}') : std::string_view::npos;
        const auto filled = end == std::string_view::npos ? std::nullopt : Fill(pattern.substr(1, end - 1), arguments);
        result += filled ? *filled : std::string(1, pattern.front());
        pattern.remove_prefix(filled ? end + 1 : 1);
    }
    return result;
}

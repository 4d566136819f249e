/*
 * Fills a pattern from a list of ready-made text arguments: FillPlaces walks the pattern and
 * FormatNumber applies the number formats.
 */
#include "core/values/KVNTextFormat.h"

#include "core/values/KVNTextPlaces.h"

std::string FormatText(std::string_view pattern, std::initializer_list<KVNTextArgument> arguments)
{
    return FillPlaces(pattern,
        [&](std::size_t index, std::string_view format) -> std::optional<std::string>
        {
            if (index >= arguments.size())
                return std::nullopt;
            const KVNTextArgument& argument = arguments.begin()[index];
            // FormatNumber sees only digits, so the string "7" would pass as "D2" if it weren't
            // refused here.
            if (format.starts_with('D') && !argument.isWholeNumber)
                return std::nullopt;
            return format.empty() ? argument.text : FormatNumber(argument.text, format);
        });
}

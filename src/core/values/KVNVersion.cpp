/*
 * Splits both versions into lists of numbers and lets the first difference between the lists
 * decide.
 */
#include "core/values/KVNVersion.h"

#include <charconv>
#include <vector>

namespace
{
/// Empty for what is no version.
std::vector<unsigned> NumbersOf(std::string_view version)
{
    std::vector<unsigned> numbers;
    const char* const end = version.data() + version.size();
    for (const char* next = version.data(); numbers.size() < 4;)
    {
        const auto [after, problem] = std::from_chars(next, end, numbers.emplace_back());
        if (problem != std::errc() || (after != end && *after != '.'))
            break;
        // A trailing dot doesn't end here: "1.2." goes round again, finds no number and comes out
        // empty.
        if (after == end)
            return numbers.size() >= 2 ? numbers : std::vector<unsigned>();
        next = after + 1;
    }
    return {};
}
}  // namespace

std::optional<bool> IsVersionBelow(std::string_view version, std::string_view other)
{
    const std::vector<unsigned> numbers = NumbersOf(version), otherNumbers = NumbersOf(other);
    if (numbers.empty() || otherNumbers.empty())
        return std::nullopt;
    // Vectors compare element by element as numbers, so 1.9 is below 1.10.
    return numbers < otherNumbers;
}

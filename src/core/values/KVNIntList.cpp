#include "core/values/KVNIntList.h"

#include "core/values/KVNNumberText.h"

namespace
{
template <class Number>
std::vector<Number> ReadNumbers(std::string_view text, char delimiter)
{
    std::vector<Number> numbers;
    while (!text.empty())
    {
        const std::size_t end = std::min(text.find(delimiter), text.size());
        if (end > 0)
            numbers.push_back(ParseInteger<Number>(text.substr(0, end)).value_or(0));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return numbers;
}
}  // namespace

std::string SerializeIntArrayToString(const std::vector<int>& numbers)
{
    std::string text;
    for (const int number : numbers)
        text += std::to_string(number) + " ";
    return text;
}

std::vector<int> DeserializeStringToIntArray(std::string_view text)
{
    return ReadNumbers<int>(text, ' ');
}

std::vector<std::int64_t> ParseListOfLongsFromString(std::string_view text, char delimiter)
{
    return ReadNumbers<std::int64_t>(text, delimiter);
}

std::vector<std::vector<int>> ParseListOfIntArraysFromString(
    std::string_view text, int expectedArraySize, char delimiter)
{
    const std::vector<int> numbers = ReadNumbers<int>(text, delimiter);
    if (expectedArraySize <= 0 || numbers.size() % static_cast<std::size_t>(expectedArraySize) != 0)
        return {};
    std::vector<std::vector<int>> rows;
    for (auto row = numbers.begin(); row != numbers.end(); row += expectedArraySize)
        rows.emplace_back(row, row + expectedArraySize);
    return rows;
}

std::string SerializeBoolArrayToString(const std::vector<bool>& flags)
{
    std::string text;
    for (const bool flag : flags)
        text += flag ? '1' : '0';
    return text;
}

std::vector<bool> DeserializeStringToBoolArray(std::string_view text)
{
    std::vector<bool> flags;
    for (const char flag : text)
        flags.push_back(flag == '1');
    return flags;
}

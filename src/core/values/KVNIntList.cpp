#include "core/values/KVNIntList.h"

#include "core/values/KVNNumberText.h"

std::string SerializeIntArrayToString(const std::vector<int>& numbers)
{
    std::string text;
    for (const int number : numbers)
        text += std::to_string(number) + " ";
    return text;
}

std::vector<int> DeserializeStringToIntArray(std::string_view text)
{
    std::vector<int> numbers;
    while (!text.empty())
    {
        const std::size_t end = std::min(text.find(' '), text.size());
        if (end > 0)
            numbers.push_back(ParseInteger<int>(text.substr(0, end)).value_or(0));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return numbers;
}

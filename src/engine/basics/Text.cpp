/*
 * Trims, splits and converts texts. Trim and SplitText give views into the caller's text, which
 * must outlive them; the others give new strings.
 */
#include "engine/basics/Text.h"

#include <algorithm>

#include <unicode/utf8.h>

std::string_view Trim(std::string_view text)
{
    // For nothing but blanks the search gives npos, which becomes the size here. The text is then
    // empty, and npos + 1 below wraps to 0.
    text.remove_prefix(std::min(text.find_first_not_of(BLANKS), text.size()));
    return text.substr(0, text.find_last_not_of(BLANKS) + 1);
}

std::vector<std::string_view> SplitText(std::string_view text, std::string_view separators)
{
    std::vector<std::string_view> parts;
    while (!text.empty())
    {
        const std::size_t end = std::min(text.find_first_of(separators), text.size());
        if (const std::string_view part = Trim(text.substr(0, end)); !part.empty())
            parts.push_back(part);
        // Steps over the separator, but after the last part `end` is already the size.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return parts;
}

std::string ToLower(std::string_view text)
{
    std::string lower(text);
    for (char& letter : lower)
        if (letter >= 'A' && letter <= 'Z')
            letter = static_cast<char>(letter - 'A' + 'a');
    return lower;
}

std::string ToValidUtf8(std::string_view text)
{
    std::string valid;
    valid.reserve(text.size());
    for (std::size_t position = 0; position < text.size();)
    {
        const std::size_t start = position;
        UChar32 character;
        U8_NEXT(text.data(), position, text.size(), character);
        valid += character < 0 ? "\uFFFD" : text.substr(start, position - start);
    }
    return valid;
}

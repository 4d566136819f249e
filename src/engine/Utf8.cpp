/*
 * Walks the text with U8_NEXT, which moves the position on, and copies each well-formed piece; a
 * negative character gives U+FFFD instead.
 */
#include "engine/Utf8.h"

#include <unicode/utf8.h>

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

#pragma once

#include <string>
#include <string_view>

/// What was put in is not searched again.
inline void ReplaceAll(std::string& text, std::string_view part, std::string_view replacement)
{
    for (std::size_t at = text.find(part); at != std::string::npos; at = text.find(part, at + replacement.size()))
        text.replace(at, part.size(), replacement);
}

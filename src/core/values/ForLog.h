#pragma once

#include <algorithm>
#include <string>
#include <string_view>

/// What came from outside, such as with a link, may hold anything and be of any length.
inline std::string ForLog(std::string_view text)
{
    constexpr std::size_t LONGEST = 24;
    std::string safe(text.substr(0, LONGEST));
    std::ranges::replace_if(
        safe, [](char letter) { return letter < ' ' || letter > '~'; }, '?');
    return safe;
}

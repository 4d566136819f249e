#pragma once

#include <string>
#include <string_view>
#include <vector>

// What is done with texts now and then. None of it ever cuts a character apart; places count bytes.

std::string RemoveEmojis(std::string_view text);
/// The last character first.
std::string Reverse(std::string_view text);
/// Where the part begins, each time behind the one before it.
std::vector<std::size_t> AllIndicesOf(std::string_view text, std::string_view part);
/// At most so many characters, of which the last ones are the sign that something was cut off.
std::string Truncate(std::string_view text, std::size_t maxLength, std::string_view truncationAppendString = {});
/// `std::string::npos` when it isn't there, or empty. Only A to Z have small letters here.
std::size_t IndexOf(
    std::string_view text, std::string_view toFind, std::size_t startIndex = 0, bool ignoreCase = false);

#pragma once

#include <string>
#include <string_view>
#include <vector>

// Small things that are done with texts, the same whatever language the device speaks.

constexpr std::string_view BLANKS = " \t\n\v\f\r";

std::string_view Trim(std::string_view text);

/// The parts between any of the separators, without blanks around them; empty ones are left out.
std::vector<std::string_view> SplitText(std::string_view text, std::string_view separators);

/// Only A to Z change.
std::string ToLower(std::string_view text);

/// Replaces every byte that belongs to no character by the sign for an unknown one. For text from outside: inside,
/// all text is well-formed.
std::string ToValidUtf8(std::string_view text);

#pragma once

#include <string>
#include <string_view>

/// Replaces every byte that belongs to no character by the sign for an unknown one. For text from outside: inside,
/// all text is well-formed.
std::string ToValidUtf8(std::string_view text);

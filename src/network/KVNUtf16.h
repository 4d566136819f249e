#pragma once

#include <string>
#include <string_view>

// The bytes that the identity server signs. Both take well-formed text.

std::string ToUtf16LittleEndian(std::string_view utf8);
std::string FromUtf16LittleEndian(std::string_view bytes);

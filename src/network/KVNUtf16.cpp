#include "network/KVNUtf16.h"

#include <filesystem>

// A path is the standard library's one converter between the two that needs no locale and is not deprecated.

std::string ToUtf16LittleEndian(std::string_view utf8)
{
    std::string bytes;
    for (const char16_t unit : std::filesystem::path(std::u8string(utf8.begin(), utf8.end())).u16string())
        bytes += {static_cast<char>(unit & 0xFF), static_cast<char>(unit >> 8)};
    return bytes;
}

std::string FromUtf16LittleEndian(std::string_view bytes)
{
    std::u16string units;
    for (std::size_t index = 0; index + 1 < bytes.size(); index += 2)
        units += static_cast<char16_t>((bytes[index] & 0xFF) | (bytes[index + 1] & 0xFF) << 8);
    const std::u8string utf8 = std::filesystem::path(units).u8string();
    return {utf8.begin(), utf8.end()};
}

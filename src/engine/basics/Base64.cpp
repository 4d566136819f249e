#include "engine/basics/Base64.h"

#include <openssl/evp.h>

std::string ToBase64(std::string_view bytes)
{
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    const int length = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
        reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size()));
    text.resize(static_cast<std::size_t>(length));
    return text;
}

std::optional<std::string> FromBase64(std::string_view text)
{
    const std::size_t end = text.find_last_not_of('=') + 1, padding = text.size() - end;
    // The library would take a "=" in the middle for a letter.
    if (text.size() % 4 != 0 || padding > 2 || text.substr(0, end).find('=') != text.npos)
        return std::nullopt;

    std::string bytes(text.size() / 4 * 3, '\0');
    const int length = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
        reinterpret_cast<const unsigned char*>(text.data()), static_cast<int>(text.size()));
    // Blanks at its ends are skipped by the library and would leave the wrong length.
    if (length != static_cast<int>(bytes.size()))
        return std::nullopt;
    bytes.resize(bytes.size() - padding);
    return bytes;
}

#include "core/values/KVNHash.h"

#include <fstream>
#include <iterator>
#include <stdexcept>

#include <openssl/evp.h>

namespace
{
std::string ToHex(const std::array<std::uint8_t, 16>& bytes)
{
    std::string text;
    for (const std::uint8_t byte : bytes)
    {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}
}  // namespace

std::array<std::uint8_t, 16> Md5(std::string_view bytes)
{
    std::array<std::uint8_t, 16> digest;
    if (!EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, EVP_md5(), nullptr))
        throw std::runtime_error("MD5 is not available");
    return digest;
}

std::string CalcMD5(std::string_view text)
{
    std::string ascii;
    for (const char byte : text)
    {
        const bool isAscii = (byte & 0x80) == 0, startsCharacter = (byte & 0xC0) == 0xC0;
        if (isAscii || startsCharacter)
            ascii += isAscii ? byte : '?';
    }
    return ToHex(Md5(ascii));
}

std::string CalcMD5FromFile(const std::filesystem::path& path)
{
    std::ifstream file(path, std::ios::binary);
    const std::string bytes{std::istreambuf_iterator<char>(file), {}};
    return file ? ToHex(Md5(bytes)) : "";
}

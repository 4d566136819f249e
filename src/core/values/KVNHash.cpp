/*
 * Computes MD5 and HMAC-SHA256 through OpenSSL. Md5 and HmacSha256 give raw bytes and throw on
 * failure, while the two CalcMD5 functions give hexadecimal text. CalcMD5 first turns its text
 * into ASCII; CalcMD5FromFile hashes the file's bytes unchanged.
 */
#include "core/values/KVNHash.h"

#include <stdexcept>

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include "core/flow/KVNLogger.h"
#include "engine/files/Files.h"

namespace
{
std::string ToHex(const std::array<std::uint8_t, 16>& bytes)
{
    std::string text;
    for (const std::uint8_t byte : bytes)
    {
        // The high half comes first, so the byte 0xA7 becomes "a7".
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

std::string HmacSha256(std::string_view key, std::string_view bytes)
{
    std::array<unsigned char, 32> digest;
    if (!HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()),
            reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), digest.data(), nullptr))
        throw std::runtime_error("HMAC-SHA256 is not available");
    return {digest.begin(), digest.end()};
}

std::string CalcMD5(std::string_view text)
{
    std::string ascii;
    for (const char byte : text)
    {
        // In UTF-8 a character's first byte starts with the bits 11, and the bytes after it with
        // 10, which are skipped so that each character counts once. "é", the bytes C3 A9, gives
        // one "?".
        const bool isAscii = (byte & 0x80) == 0, startsCharacter = (byte & 0xC0) == 0xC0;
        // A first byte from F0 to F7 begins a character of four bytes, which UTF-16 writes as a
        // pair.
        const bool isPairInUtf16 = (byte & 0xF8) == 0xF0;
        if (isAscii || startsCharacter)
            ascii += isAscii ? std::string(1, byte) : isPairInUtf16 ? "??" : "?";
    }
    try
    {
        return ToHex(Md5(ascii));
    }
    catch (const std::exception& problem)
    {
        KVNLogger::LogErrorFormat("KVNUtil.CalcMD5 : Threw exception : {0}", problem.what());
        return {};
    }
}

std::string CalcMD5FromFile(const std::filesystem::path& path)
{
    try
    {
        const std::optional<std::string> bytes = Files::Read(path);
        return bytes ? ToHex(Md5(*bytes)) : "";
    }
    catch (const FileError&)
    {
        return {};
    }
}

/*
 * Computes digests and keyed seals with OpenSSL and compares them with what a request brought.
 * Seal works on the bytes as they are, while SignWideText first turns key and text into UTF-16LE.
 * Callers compute the expected text again and pass it to Matches.
 */
#include "server/Signing.h"

#include <cstdio>
#include <optional>
#include <stdexcept>
#include <vector>

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <unicode/ustring.h>

namespace
{
using Bytes = std::vector<unsigned char>;

Bytes Hmac(std::string_view key, std::string_view text)
{
    Bytes digest(32);
    if (!EVP_Q_mac(nullptr, "HMAC", nullptr, "SHA256", nullptr, key.data(), key.size(),
            reinterpret_cast<const unsigned char*>(text.data()), text.size(), digest.data(), digest.size(), nullptr))
        throw std::runtime_error("There is no HMAC-SHA256");
    return digest;
}

std::string Hex(const Bytes& bytes)
{
    std::string text;
    for (const unsigned char byte : bytes)
    {
        // Two digits and the closing zero. Padding keeps every byte at two digits, so 10 becomes
        // 0a and 32 bytes give 64 digits.
        char digits[3];
        std::snprintf(digits, sizeof digits, "%02x", byte);
        text += digits;
    }
    return text;
}

std::optional<std::string> Widen(std::string_view text)
{
    // UTF-16 never needs more units than UTF-8 has bytes, so this is large enough. A result that
    // fills it completely only raises a warning about the missing terminator, which U_FAILURE lets
    // pass.
    std::u16string units(text.size(), 0);
    const int size = static_cast<int>(text.size());
    int numUnits = 0;
    UErrorCode result = U_ZERO_ERROR;
    u_strFromUTF8(units.data(), size, &numUnits, text.data(), size, &result);
    if (U_FAILURE(result))
        return std::nullopt;

    std::string bytes;
    // The low byte goes first: the euro sign, U+20AC, becomes AC 20.
    for (const char16_t unit : units.substr(0, static_cast<std::size_t>(numUnits)))
        bytes += {static_cast<char>(unit % 256), static_cast<char>(unit / 256)};
    return bytes;
}
}  // namespace

std::string Signing::Md5Hex(std::string_view bytes)
{
    Bytes digest(16);
    if (!EVP_Q_digest(nullptr, "MD5", nullptr, bytes.data(), bytes.size(), digest.data(), nullptr))
        throw std::runtime_error("There is no MD5");
    return Hex(digest);
}

std::string Signing::SignWideText(std::string_view key, std::string_view text)
{
    const std::optional<std::string> wideKey = Widen(key), wideText = Widen(text);
    if (!wideKey || !wideText)
        return {};
    const Bytes digest = Hmac(*wideKey, *wideText);
    // 32 bytes make 11 groups of four characters, 44 in all, and EVP_EncodeBlock adds a zero that
    // its result doesn't count.
    unsigned char base64[45];
    return {base64, base64 + EVP_EncodeBlock(base64, digest.data(), static_cast<int>(digest.size()))};
}

std::string Signing::Seal(std::string_view key, std::string_view text, std::size_t numDigits)
{
    return Hex(Hmac(key, text)).substr(0, numDigits);
}

bool Signing::Matches(std::string_view given, std::string_view expected)
{
    // The sizes must agree before the comparison, which reads as many bytes from both. Refusing
    // empty texts matters because SignWideText gives one when it fails.
    return !given.empty() && given.size() == expected.size() &&
           CRYPTO_memcmp(given.data(), expected.data(), given.size()) == 0;
}

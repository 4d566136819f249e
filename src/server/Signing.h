#pragma once

#include <string>
#include <string_view>

/// The server's own digests: with the client's, the two could agree on a mistake.
namespace Signing
{
std::string Md5Hex(std::string_view bytes);
/// HMAC-SHA256, with key and text as UTF-16LE, in Base64. Empty when one of them is no UTF-8.
std::string SignWideText(std::string_view key, std::string_view text);
/// So many hexadecimal digits that only the key's owner can work out for that text.
std::string Seal(std::string_view key, std::string_view text, std::size_t numDigits);
/// Takes as long wherever they differ. Nothing matches an empty text.
bool Matches(std::string_view given, std::string_view expected);
}  // namespace Signing

#pragma once

#include <optional>
#include <string>
#include <string_view>

// Text that players can't change by accident or out of curiosity: DES, as Base64. It protects from no one who means it.

/// The key has 8 bytes and also starts the chain. Empty when the text is, and when enciphering fails, which is logged.
std::string DESEncryptToBase64(std::string_view text, std::string_view key);
/// Nothing when it is no Base64, empty when the key doesn't fit; both are logged. What comes out is well-formed text,
/// if not always the right one: a damaged byte spoils only its surroundings.
std::optional<std::string> DESDecryptFromBase64(std::string_view base64, std::string_view key);
/// Logs nothing.
bool CanDESDecrypt(std::string_view base64, std::string_view key);

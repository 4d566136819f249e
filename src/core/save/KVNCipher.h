#pragma once

#include <string>
#include <string_view>

// Text that players can't change by accident or out of curiosity: DES, as Base64. It protects from no one who means it.

/// The key has 8 bytes and also starts the chain. Empty when the text is, and when enciphering fails, which is logged.
std::string DESEncryptToBase64(std::string_view text, std::string_view key);
/// Empty when nothing can be read from it. What comes out is well-formed text, if not always the
/// right one: a damaged byte spoils only its surroundings.
std::string DESDecryptFromBase64(std::string_view base64, std::string_view key);

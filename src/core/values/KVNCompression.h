#pragma once

#include <string>
#include <string_view>

// Long texts made short, as Base64. An error is logged and gives an empty text.

std::string CompressStringToBase64String(std::string_view text);
/// At most 64 MiB, whatever the compressed text claims to hold.
std::string DecompressStringFromBase64String(std::string_view compressed);

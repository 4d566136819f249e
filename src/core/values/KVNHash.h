#pragma once

#include <array>
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

std::array<std::uint8_t, 16> Md5(std::string_view bytes);
/// 32 bytes.
std::string HmacSha256(std::string_view key, std::string_view bytes);

/// As 32 small hexadecimal digits. Servers hash ASCII, in which every other character is a "?", and one that UTF-16
/// writes in two parts is two of them. Empty, and an error in the log, when it fails.
std::string CalcMD5(std::string_view text);
/// Empty when the file can't be read.
std::string CalcMD5FromFile(const std::filesystem::path& path);

#pragma once

#include <filesystem>
#include <string>

#include "engine/pictures/Pixels.h"

// Pictures as files, beside `Pixels::SavePng`. They throw when the file can't be written.

/// What the file would hold.
std::string EncodePng(const Pixels& pixels);
/// The quality goes up to 100.
void SaveJpg(const Pixels& pixels, const std::filesystem::path& path, int quality);
/// In linear light, and not compressed.
void SaveExr(const Pixels& pixels, const std::filesystem::path& path);

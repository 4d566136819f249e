#pragma once

#include <array>
#include <cstdint>
#include <filesystem>
#include <vector>

#include "engine/Values.h"

/// A picture in memory: red, green, blue and alpha in a byte each, rows from top to bottom.
struct Pixels
{
    int width = 0, height = 0;
    std::vector<std::uint8_t> bytes;

    Pixels() = default;
    /// Clear, that is transparent black.
    Pixels(int width, int height)
        : width(width), height(height), bytes(static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4)
    {
    }

    bool IsEmpty() const { return bytes.empty(); }
    const std::uint8_t* At(int x, int y) const { return &bytes[(static_cast<std::size_t>(y) * width + x) * 4]; }
    std::uint8_t* At(int x, int y) { return &bytes[(static_cast<std::size_t>(y) * width + x) * 4]; }

    /// Throws when the file can't be written.
    void SavePng(const std::filesystem::path& path) const;
};

#pragma once

#include <array>
#include <cstdint>
#include <filesystem>
#include <string_view>
#include <vector>

#include "engine/basics/Values.h"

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

    /// From the content of an SVG, PNG, JPEG or WebP file. Throws when it is none.
    static Pixels Decode(std::string_view file);
    /// Stands in for a picture that is missing. Nobody overlooks it.
    static Pixels Placeholder(Vector2Int size);

    bool IsEmpty() const { return bytes.empty(); }
    const std::uint8_t* At(int x, int y) const { return &bytes[(static_cast<std::size_t>(y) * width + x) * 4]; }
    std::uint8_t* At(int x, int y) { return &bytes[(static_cast<std::size_t>(y) * width + x) * 4]; }

    /// Throws when the file can't be written.
    void SavePng(const std::filesystem::path& path) const;
};

#pragma once

#include <optional>
#include <vector>

#include "engine/basics/Values.h"

/// Where rectangles lie in an atlas, counted from its lower left.
struct KVNTexturePackerResults
{
    /// Of the atlas, in pixels; both 0 when not everything fitted.
    int width = 0, height = 0;
    /// One for each that was packed, in the same order.
    std::vector<Rect> packedRects;

    bool IsEmpty() const { return width == 0; }
    Rect& operator[](std::size_t index) { return packedRects.at(index); }
    const Rect& operator[](std::size_t index) const { return packedRects.at(index); }

    /// From pixels to shares of the atlas.
    void NormalizePackedRects();
};

/// Tells a program on the device's side what was packed.
class KVNTexturePackerResultsAndroidProxy
{
public:
    explicit KVNTexturePackerResultsAndroidProxy(KVNTexturePackerResults results) : results(std::move(results)) {}

    int GetWidth() const { return results.width; }
    int GetHeight() const { return results.height; }
    std::vector<float> GetPackedTextureX() const { return Collect(&Rect::x); }
    std::vector<float> GetPackedTextureY() const { return Collect(&Rect::y); }
    std::vector<float> GetPackedTextureWidth() const { return Collect(&Rect::width); }
    std::vector<float> GetPackedTextureHeight() const { return Collect(&Rect::height); }
    void NormalizePackedRects() { results.NormalizePackedRects(); }

private:
    std::vector<float> Collect(float Rect::*part) const;

    KVNTexturePackerResults results;
};

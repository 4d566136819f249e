#pragma once

#include <cstdint>
#include <vector>

#include "engine/Values.h"

/// Four bytes, as the graphics processor likes its colours.
struct Color32
{
    std::uint8_t r = 0, g = 0, b = 0, a = 0;

    Color32() = default;
    Color32(Color color) : r(ToByte(color.r)), g(ToByte(color.g)), b(ToByte(color.b)), a(ToByte(color.a)) {}
    bool operator==(const Color32&) const = default;

private:
    static std::uint8_t ToByte(float part)
    {
        return static_cast<std::uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f);
    }
};

/// Collects what is visible, in the order in which it is painted. It knows nothing of OpenGL.
///
/// Components add to it in their `DoDraw`, in their object's own space.
class Painter
{
public:
    struct Vertex
    {
        Vector2 position;  // in pixels, from the bottom left
        Vector2 uv;
        Color32 color;
        Color32 colorAdd;
    };

    /// How the things below the present object are shown.
    struct State
    {
        /// From the object's own space to pixels.
        glm::mat4x2 toScreen{1};
        float alpha = 1;
    };
    State state;

    void AddRectangle(const Rect& rect, Color color);

    const std::vector<Vertex>& vertices() const { return _vertices; }
    const std::vector<std::uint32_t>& indices() const { return _indices; }
    void Clear() { _vertices.clear(), _indices.clear(); }

private:
    std::vector<Vertex> _vertices;
    std::vector<std::uint32_t> _indices;
};

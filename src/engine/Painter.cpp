/*
 * Turns rectangles into vertices in pixels and triangles over them.
 */
#include "engine/Painter.h"

void Painter::AddRectangle(const Rect& rect, Color color)
{
    // Indices count through the whole vertex list, not from each rectangle.
    const auto first = static_cast<std::uint32_t>(_vertices.size());
    color.a *= state.alpha;
    const auto add = [&](float x, float y) {
        _vertices.push_back({state.toScreen * Vector4(x, y, 0, 1), Vector2(0.5f), color, Color::clear});
    };
    add(rect.xMin(), rect.yMin());
    add(rect.xMin(), rect.yMax());
    add(rect.xMax(), rect.yMin());
    add(rect.xMax(), rect.yMax());
    // The triangles 0 1 2 and 3 2 1 share the diagonal from top left to bottom right.
    for (const std::uint32_t corner : {0, 1, 2, 3, 2, 1})
        _indices.push_back(first + corner);
}

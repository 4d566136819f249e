#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <vector>

#include "engine/basics/Values.h"
#include "engine/drawing/TextureCache.h"

class DirtyRects;

/// Four bytes, as the GPU likes its colours.
struct Color32
{
    std::uint8_t r = 0, g = 0, b = 0, a = 0;

    Color32() = default;
    Color32(Color color) : r(ToByte(color.r)), g(ToByte(color.g)), b(ToByte(color.b)), a(ToByte(color.a)) {}

private:
    static std::uint8_t ToByte(float part)
    {
        return static_cast<std::uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f);
    }
};

/// Everything that is visible, as triangles in the order in which they are painted.
struct DrawList
{
    struct Vertex
    {
        Vector2 position;  // in pixels, from the bottom left
        Vector2 uv;
        Color32 color;
        Color32 colorAdd;  // its fourth byte is the atlas page
    };

    /// Triangles that are painted in one go.
    struct Batch
    {
        enum class Mode : std::uint32_t
        {
            Blend,
            // Shadows darken once, however many lie over each other: the screen's alpha, which has no other use, is
            // erased, the shadows mark it, and then all that is marked is darkened.
            EraseMarks,
            MarkShadow,
            DarkenMarked,
            // Adds its colour where the marks leave room, and marks that: what comes first stays in front.
            AddBehindMarked
        };
        Mode mode = Mode::Blend;
        int array = 0;
        int clip = 0;
        std::uint32_t numIndices = 0;

        bool CanJoin(const Batch& other) const
        {
            return mode == other.mode && array == other.array && clip == other.clip;
        }
    };

    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    std::vector<Batch> batches;
    /// In whole pixels; the first is the whole screen.
    std::vector<Rect> clips;

    /// Of the triangle that begins at that place among the indices.
    Rect BoundsOf(std::size_t triangle) const
    {
        const Vector2 a = vertices[indices[triangle]].position, b = vertices[indices[triangle + 1]].position,
                      c = vertices[indices[triangle + 2]].position;
        const Vector2 min = glm::min(a, glm::min(b, c)), max = glm::max(a, glm::max(b, c));
        return Rect::FromEdges(min.x, min.y, max.x, max.y);
    }

    // Both answer below which index nothing has changed.
    std::size_t FindChangesSince(const DrawList& last, DirtyRects& changes) const;
    /// Where it shows what is about to be uploaded. Another picture may have lain in that very place of the atlas.
    std::size_t FindUsesOf(const TextureCache::Upload& upload, Vector2Int pageSize, DirtyRects& changes) const;
};

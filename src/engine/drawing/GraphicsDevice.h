#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/drawing/BackgroundCache.h"
#include "engine/drawing/Painter.h"

/// The only place that speaks OpenGL ES 3: it holds the pages of the texture cache and turns a draw list into pixels.
///
/// It uses the context that is current when it is made; that one must stay current and outlive it.
class GraphicsDevice
{
public:
    GraphicsDevice();
    ~GraphicsDevice();
    GraphicsDevice(const GraphicsDevice&) = delete;

    void Resize(Vector2Int screenSize);
    void Receive(TextureCache& textureCache);
    /// Anew within those areas; what lies outside stays.
    /// `copiesBackground`: only what lies over the background is painted, and the rest copied.
    void Paint(const DrawList& drawList, std::span<const Rect> areas, bool copiesBackground);
    /// Knows which part of the draw list that is.
    BackgroundCache backgroundCache;
    bool hasBackground() const { return background.frame != 0; }
    /// Forgets it and gives back its memory.
    void FreeBackground();

    /// Copies the last picture into the middle of the window's back buffer.
    void CopyToWindow(Vector2Int windowSize);
    Pixels ReadPixels() const;
    void ReadRows(const Rect& area, std::uint8_t* rgba) const;

private:
    struct PageArray
    {
        std::uint32_t texture = 0;
        TextureCache::Array form;
    };
    /// A picture to paint into, as large as the player's screen.
    struct Target
    {
        std::uint32_t frame = 0, pixels = 0;
    };
    /// Triangles of one batch within one dirty rectangle, by their places among the selected indices.
    struct Run
    {
        const DrawList::Batch* batch;
        Rect area;
        std::size_t firstIndex, numIndices;
        /// It covers the area, and nothing lies below it.
        bool isGround = false;
    };

    /// What lies below everything.
    enum class Ground : std::uint8_t
    {
        Unknown,
        Black,
        Painted
    };

    void Allocate(Target& target);
    static void Free(Target& target);
    /// Gives it the wanted form. When the driver has no memory for that, it stays as it is and the answer is false.
    bool Match(PageArray& pages, const TextureCache::Array& wanted, std::span<const TextureCache::Move> moves);
    void CopyPages(const PageArray& from, const PageArray& to);
    void CopyMoved(const PageArray& from, const PageArray& to, std::span<const TextureCache::Move> moves);
    void PaintBackground(const DrawList& drawList, std::size_t end, std::span<const Rect> areas);
    void CopyBackground(std::span<const Rect> areas);
    /// Those between two places among the draw list's indices.
    void PaintTriangles(const DrawList& drawList, std::size_t begin, std::size_t end, std::span<const Rect> areas);
    /// The driver copies and transforms all that it gets, so it gets only what reaches into the areas.
    void SelectTriangles(const DrawList& drawList, std::size_t begin, std::size_t end, std::span<const Rect> areas);
    std::uint32_t Select(const DrawList& drawList, std::uint32_t vertex);
    /// Whether the first two triangles from there on are a rectangle that covers it.
    bool IsCovered(const Rect& area, std::size_t firstIndex) const;
    void PaintBlackGround(std::span<const Rect> areas);
    void SetMode(DrawList::Batch::Mode mode);

    std::uint32_t program = 0, vertexArray = 0, vertexBuffer = 0, indexBuffer = 0;
    int unitsPerPixel = 0;
    Target screen, background;
    std::uint32_t copyFrame = 0;
    Vector2Int size{0};
    std::vector<PageArray> arrays;

    // Of this frame, kept so that most frames need no new memory
    std::vector<Run> runs;
    /// Of each area.
    std::vector<Ground> grounds;
    std::vector<DrawList::Vertex> vertices;
    std::vector<std::uint32_t> indices;
    /// Where each vertex of the draw list stands among the selected ones.
    std::vector<std::uint32_t> places;
};

#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/drawing/TextureCache.h"
#include "engine/pictures/Sprite.h"
#include "engine/text/GlyphCache.h"
#include "engine/world/Material.h"

class GradientMapMaterial;
class Mesh;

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

/// Collects what is visible. It knows nothing of OpenGL.
///
/// Components add to it in their `DoDraw`, in their object's own space.
class Painter
{
public:
    /// How the things below the present object are shown.
    struct State
    {
        /// From the object's own space to pixels.
        glm::mat4x2 toScreen{0};
        float alpha = 1;
        /// Pixels a unit while nothing is scaled; 0 when that is unknown.
        float pixelsPerUnit = 0;
        /// Index of the rectangle outside which nothing is painted.
        int clip = 0;
        float depth = 0;
        /// The frame doesn't wait for textures that are not rasterised yet.
        bool isStreamed = false;
    };
    State state;

    /// How a look turns a picture into pixels: picture * multiply + add, all under the picture's alpha.
    struct Paint
    {
        Color32 multiply, add;
        DrawList::Batch::Mode mode = DrawList::Batch::Mode::Blend;
        Vector2 repeats{0};
        /// Recolours the picture before all that.
        const GradientMapMaterial* gradientMap = nullptr;
        /// A bright band that leans over a sprite or texture.
        Material::Light light;
    };

    explicit Painter(TextureCache& textureCache);

    GlyphCache& glyphCache() { return _glyphCache; }

    // What components paint.
    /// Under the state's alpha; without a material the look is plain.
    Paint PaintFor(Color color, const Material* material = nullptr) const;
    void AddSprite(const Sprite& sprite, const Rect& place, const Paint& paint);
    /// The part `uv` of it; beyond 0 and 1 it repeats.
    void AddTexture(const Texture& texture, const Rect& place, const Rect& uv, const Paint& paint);
    void AddRectangle(const Rect& place, const Paint& paint);
    void AddGlyph(CachedGlyph& cached, Vector2 corner, const Paint& paint);
    void AddMesh(const Mesh& mesh, const Material& material);
    /// For a faded mesh whose parts lie over each other: none of them is seen through another. Only on the screen,
    /// since it takes the target's alpha for marks.
    void AddMeshAsOne(const Mesh& mesh, const Material& material);
    /// Nothing below the present object is painted outside this rectangle.
    void Clip(const Rect& place);

    // For the renderer
    void Begin(Vector2Int screenSize);
    std::size_t numItems() const { return items.size(); }
    /// Puts what came since then in order, the farthest first.
    void SortByDepth(std::size_t firstItem);
    void ClipToPixels(const Rect& pixels);
    void Finish();
    DrawList drawList;

private:
    struct Item
    {
        DrawList::Batch batch;
        std::uint32_t firstIndex;
        float depth;
    };

    Vector2 PixelsOf(Vector2 size) const;
    const AtlasRegion& Show(const Texture& texture, Vector2 scale, const Paint& paint);
    Vector2 PixelsOfTexture(const Mesh& mesh, std::uint32_t firstVertex, const Material& material) const;
    void AddNineSlice(const Sprite& sprite, const Rect& place, const Paint& paint);
    void AddQuad(const Rect& place, const Rect& uv, const AtlasRegion& region, const Paint& paint);
    void AddLitQuad(const Rect& place, const Rect& uv, const AtlasRegion& region, const Paint& paint);
    void AddTriangles(const AtlasRegion& region, const Paint& paint, std::uint32_t firstVertex,
        const std::uint16_t* corners, std::size_t count);
    void AddMesh(const Mesh& mesh, const Material& material, const Paint& whole);
    void AddSoftEdges(std::uint32_t firstVertex, const Paint& paint);
    bool IsHidden(std::uint32_t firstVertex) const;
    void Append(const DrawList::Batch& batch, const std::uint32_t* indices);
    std::size_t AppendShadows(std::size_t first);
    void AppendAsOne(const Item& item);
    using Quad = std::array<std::uint32_t, 6>;
    Quad AddQuadAround(std::span<const Item> enclosed, Color32 color);
    void AppendQuad(const Quad& quad, DrawList::Batch::Mode mode, int clip);

    TextureCache& textureCache;
    GlyphCache _glyphCache{textureCache};
    std::shared_ptr<CacheItem> white = std::make_shared<CacheItem>();
    std::vector<std::uint32_t> indices;
    std::vector<Item> items;
};

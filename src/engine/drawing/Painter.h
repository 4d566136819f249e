#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/TextureCache.h"
#include "engine/pictures/Sprite.h"
#include "engine/text/GlyphCache.h"
#include "engine/world/Material.h"

class GradientMapMaterial;
class Mesh;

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

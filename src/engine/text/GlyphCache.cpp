#include "engine/text/GlyphCache.h"

namespace
{
/// In pixels. Larger glyphs are shown enlarged.
constexpr float LARGEST_SIZE = 500;
}  // namespace

const std::shared_ptr<CachedGlyph>& GlyphCache::Find(const FontPtr& font, std::uint32_t glyph, Font::Look look)
{
    std::shared_ptr<CachedGlyph>& cached = glyphs[{font, glyph, look}];
    if (cached && cached->IsReady())
    {
        textureCache.Show(*cached);  // else the next letter of the text could evict it
        return cached;
    }

    const float enlargement = std::max(1.0f, look.pixelSize / LARGEST_SIZE);
    look.pixelSize /= enlargement;
    const Font::Drawing drawing = font->Draw(glyph, look);
    if (!cached)
        cached = std::make_shared<CachedGlyph>();
    cached->offset = Vector2(drawing.offset) * enlargement;
    cached->size = Vector2(drawing.pixels.width, drawing.pixels.height) * enlargement;
    if (!drawing.pixels.IsEmpty())
        textureCache.Insert(cached, drawing.pixels);
    return cached;
}

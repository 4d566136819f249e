#pragma once

#include <map>
#include <memory>

#include "engine/drawing/TextureCache.h"
#include "engine/text/Font.h"

/// A glyph in one size, ready to be shown.
struct CachedGlyph : CacheItem
{
    /// In pixels, from the pen.
    Vector2 offset{0}, size{0};

    /// Blanks need no place.
    bool IsReady() const { return place.IsReady() || size.x == 0; }
};

/// Draws glyphs when they are first needed and keeps them in the texture cache.
class GlyphCache
{
public:
    explicit GlyphCache(TextureCache& textureCache) : textureCache(textureCache) {}

    /// It stays, but may be evicted from the texture cache while nobody shows it: then ask again.
    const std::shared_ptr<CachedGlyph>& Find(const FontPtr& font, std::uint32_t glyph, Font::Look look);

private:
    struct Key
    {
        FontPtr font;
        std::uint32_t glyph;
        Font::Look look;

        auto operator<=>(const Key&) const = default;
    };

    TextureCache& textureCache;
    std::map<Key, std::shared_ptr<CachedGlyph>> glyphs;
};

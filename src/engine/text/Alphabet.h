#pragma once

#include <map>
#include <memory>

#include "engine/drawing/Gallery.h"
#include "engine/text/Font.h"

/// A letter in one size, ready to be shown.
struct Letter : GalleryItem
{
    /// In pixels, from the pen.
    Vector2 offset{0}, size{0};

    /// Blanks need no place.
    bool IsReady() const { return place.IsReady() || size.x == 0; }
};

/// Draws letters when they are first needed and keeps them in the gallery.
class Alphabet
{
public:
    explicit Alphabet(Gallery& gallery) : gallery(gallery) {}

    /// It stays, but may have to move out of the gallery while nobody shows it: then ask again.
    const std::shared_ptr<Letter>& Find(const FontPtr& font, std::uint32_t glyph, Font::Look look);

private:
    struct Key
    {
        FontPtr font;
        std::uint32_t glyph;
        Font::Look look;

        auto operator<=>(const Key&) const = default;
    };

    Gallery& gallery;
    std::map<Key, std::shared_ptr<Letter>> letters;
};

/*
 * Draws a letter when its font, glyph and look are first asked for, and again when its place in
 * the gallery is gone.
 */
#include "engine/text/Alphabet.h"

namespace
{
/// In pixels. Larger letters are shown enlarged.
constexpr float LARGEST_SIZE = 500;
}  // namespace

const std::shared_ptr<Letter>& Alphabet::Find(const FontPtr& font, std::uint32_t glyph, Font::Look look)
{
    std::shared_ptr<Letter>& letter = letters[{font, glyph, look}];
    if (letter && letter->IsReady())
        return letter;

    // At 1000 pixels the letter is drawn at 500 and offset and size are doubled.
    const float enlargement = std::max(1.0f, look.pixelSize / LARGEST_SIZE);
    look.pixelSize /= enlargement;
    const Font::Drawing drawing = font->Draw(glyph, look);
    if (!letter)
        letter = std::make_shared<Letter>();
    letter->offset = Vector2(drawing.offset) * enlargement;
    letter->size = Vector2(drawing.pixels.width, drawing.pixels.height) * enlargement;
    if (!drawing.pixels.IsEmpty())
        gallery.MoveIn(letter, drawing.pixels);
    return letter;
}

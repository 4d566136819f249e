/*
 * Hands out letters by font, glyph and look, and draws one only when it is missing or not ready.
 */
#include "engine/Alphabet.h"

const std::shared_ptr<Letter>& Alphabet::Find(const FontPtr& font, std::uint32_t glyph, Font::Look look)
{
    std::shared_ptr<Letter>& letter = letters[{font, glyph, look}];
    if (letter && letter->IsReady())
        return letter;

    const Font::Drawing drawing = font->Draw(glyph, look);
    // A letter that isn't ready is filled again in place, so its holders keep the same object.
    if (!letter)
        letter = std::make_shared<Letter>();
    letter->offset = drawing.offset;
    letter->size = {drawing.pixels.width, drawing.pixels.height};
    if (!drawing.pixels.IsEmpty())
        gallery.MoveIn(letter, drawing.pixels);
    return letter;
}

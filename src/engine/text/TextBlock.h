#pragma once

#include <cstdint>
#include <vector>

#include "engine/text/Font.h"
#include "engine/text/Markup.h"

/// A text whose letters have been found and joined, ready to be broken into lines of any length and size.
class TextBlock
{
public:
    struct Glyph
    {
        std::uint32_t index = 0;
        std::uint16_t font = 0;   // of `fonts`
        std::uint16_t style = 0;  // span of the markup
        float advance = 0;        // for a size of 1
        Vector2 offset{0};
        bool isBlank = false;
        /// Whether a line may end before it, or must.
        bool mayBreak = false, mustBreak = false;
        /// Within 「」 or 《》, where a line ends only if they hold more than a line.
        bool isQuoted = false;
    };
    /// The glyphs from the first up to `end`, without the blanks at its end.
    struct Line
    {
        std::size_t first = 0, end = 0;
        float width = 0, ascent = 0, height = 0;
    };

    /// "de", "ja": by whose rules the texts that are shaped from now on are broken.
    static void SetLanguage(std::string code);

    /// Letters that the font lacks come from the fallbacks.
    void Shape(Markup text, const FontPtr& font);
    /// The width may be infinite. A word longer than the line is torn apart; the answer is false then.
    bool BreakLines(float size, float width);
    /// The same number of lines, but about equally long if they are few: no word is left alone in the last.
    void BalanceLines(float size, float width);

    const Markup& markup() const { return _markup; }
    const std::vector<FontPtr>& fonts() const { return _fonts; }
    const std::vector<Glyph>& glyphs() const { return _glyphs; }
    const std::vector<Line>& lines() const { return _lines; }
    /// Of all lines together.
    Vector2 extent() const;
    float SizeOf(const Glyph& glyph, float size) const;
    /// The width of all glyphs that come before that byte of the text, blanks too.
    float AdvanceBefore(std::size_t place, float size) const;

private:
    void ShapeRun(std::size_t start, std::size_t end, std::size_t font, std::size_t span);
    std::size_t FindFont(char32_t letter);
    void MarkBreaks();
    void AddLine(std::size_t first, std::size_t end, float size);

    Markup _markup;
    std::vector<FontPtr> _fonts;  // the text's own one first
    std::vector<Glyph> _glyphs;
    std::vector<std::uint32_t> places;  // of each glyph in the text
    std::vector<Line> _lines;
};

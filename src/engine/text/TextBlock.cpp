/*
 * Turns marked-up text into positioned glyphs, and those into lines. `Shape` does the costly part
 * once, without regard to size: it cuts the text into runs, has HarfBuzz shape them and has ICU
 * mark where lines may end. `BreakLines` and `BalanceLines` can then be called repeatedly with
 * different sizes and widths, and `extent` measures the lines of the last call. The language, the
 * break finder and the shaping buffer are shared by all blocks, without a lock.
 */
#include "engine/text/TextBlock.h"

#include <algorithm>
#include <utility>

#include <hb.h>
#include <unicode/ubrk.h>
#include <unicode/utf8.h>

namespace
{
std::string language;
/// Finds where lines may end; made when it is first needed.
UBreakIterator* breakFinder = nullptr;

UBreakIterator* BreakFinder()
{
    if (breakFinder)
        return breakFinder;
    // Japanese has no blanks, and reads best when a line ends where a speaker could pause.
    const std::string rules = language == "ja" ? "ja@lb=strict;lw=phrase" : language;
    UErrorCode status = U_ZERO_ERROR;
    breakFinder = ubrk_open(UBRK_LINE, rules.c_str(), nullptr, 0, &status);
    if (U_FAILURE(status))
        throw std::runtime_error(std::string("Lines can't be broken: ") + u_errorName(status));
    return breakFinder;
}

bool IsHiragana(UChar32 letter)
{
    return letter >= 0x3041 && letter <= 0x309F;
}

/// Where the library would break but a reader stumbles: between any two Korean syllables, and within a Japanese word
/// that is spelt in hiragana and missing from its dictionary. Before hiragana only a particle or a mark surely ends a
/// phrase.
bool MayBreakAt(const std::string& text, std::int32_t place)
{
    // Needs a `place` above 0 and before the end of the text. `MarkBreaks` ensures both, as it
    // asks only about places where a glyph begins.
    if (language == "ko")
        return std::string_view(" \n/").find(text[place - 1]) != std::string_view::npos;  // a slash: in an address
    if (language != "ja")
        return true;

    constexpr std::u32string_view PHRASE_ENDS = U"はがをにのもとでへ、。！？：… \n";
    const auto* bytes = reinterpret_cast<const std::uint8_t*>(text.data());
    const auto length = static_cast<std::int32_t>(text.size());
    UChar32 before, after;
    // `place - 1` may be the last byte of a longer letter; `U8_GET` finds the letter around any of
    // its bytes.
    U8_GET(bytes, 0, place - 1, length, before);
    U8_GET(bytes, 0, place, length, after);
    // A break before kanji or katakana stands. Before hiragana it needs one of the listed letters
    // in front: allowed after は, refused after た.
    return !IsHiragana(after) || PHRASE_ENDS.find(static_cast<char32_t>(before)) != std::u32string_view::npos;
}

// For the choice of fonts; 0x3000 is the wide blank of East Asian texts.
bool IsBlank(char32_t letter)
{
    return letter == ' ' || letter == '\n' || letter == '\t' || letter == 0x3000;
}
}  // namespace

// Blocks that are already shaped keep their fonts and breaks until `Shape` is called again.
void TextBlock::SetLanguage(std::string code)
{
    if (code == language)
        return;
    language = std::move(code);
    // Leaves null behind, so that the next `BreakFinder` opens one with the new rules.
    ubrk_close(std::exchange(breakFinder, nullptr));
}

void TextBlock::Shape(Markup text, const FontPtr& font)
{
    _markup = std::move(text);
    _fonts.assign(1, font);
    _glyphs.clear();
    places.clear();
    _lines.clear();

    // A run is written in one font and one style.
    const std::string& letters = _markup.text;
    const auto length = static_cast<std::int32_t>(letters.size());
    std::size_t runStart = 0, runFont = 0, span = 0;
    for (std::int32_t place = 0; place < length;)
    {
        const auto start = static_cast<std::size_t>(place);
        UChar32 letter;
        U8_NEXT(letters.data(), place, length, letter);
        const bool isBlank = IsBlank(static_cast<char32_t>(letter));
        // A blank stays in the font of the run before it, so that words in a fallback font aren't
        // cut into a run each.
        const std::size_t letterFont = isBlank ? runFont : FindFont(static_cast<char32_t>(letter));
        // One step a letter is enough, as `Markup::Read` starts no two spans at the same place.
        // For "ab<b>cd</b>" the runs are bytes 0 to 2 and 2 to 4; the last span starts at the end
        // and is never reached.
        const bool isNewSpan = span + 1 < _markup.spans.size() && _markup.spans[span + 1].start <= start;
        if (letterFont != runFont || isNewSpan)
        {
            // Closes the run with its own font and span, before these move on to the letter just
            // read. The run is empty if the very first letter needs another font.
            ShapeRun(runStart, start, runFont, span);
            runStart = start;
            runFont = letterFont;
            span += isNewSpan;
        }
    }
    ShapeRun(runStart, letters.size(), runFont, span);
    // Last, since it looks up the breaks among the places of all glyphs.
    MarkBreaks();
}

// Gives an index into `_fonts`, which takes in a fallback when a letter first needs it. Where no
// fallback has the letter it is 0, the block's own font.
std::size_t TextBlock::FindFont(char32_t letter)
{
    // Next to Cyrillic letters the digits and marks of another font look too heavy.
    const bool prefersFallbacks = language == "ru" && _fonts[0] == Font::Standard();
    if (!prefersFallbacks && _fonts[0]->Has(letter))
        return 0;
    for (const FontPtr& fallback : Font::Fallbacks())
        if (fallback->Has(letter))
        {
            const auto known = std::find(_fonts.begin(), _fonts.end(), fallback);
            if (known == _fonts.end())
                _fonts.push_back(fallback);
            return static_cast<std::size_t>(std::find(_fonts.begin(), _fonts.end(), fallback) - _fonts.begin());
        }
    return 0;
}

void TextBlock::ShapeRun(std::size_t start, std::size_t end, std::size_t font, std::size_t span)
{
    if (start == end)
        return;
    static hb_buffer_t* const buffer = hb_buffer_create();
    hb_buffer_clear_contents(buffer);
    // The whole text goes in along with the range, so that letters around the run can influence
    // its shapes and each cluster is a byte position in the whole text.
    hb_buffer_add_utf8(buffer, _markup.text.data(), static_cast<int>(_markup.text.size()), static_cast<unsigned>(start),
        static_cast<int>(end - start));
    // Left to right keeps the clusters ascending, which the search in `MarkBreaks` and the sum in
    // `AdvanceBefore` need.
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(_fonts[font]->shaper(), buffer, nullptr, 0);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, nullptr);
    for (unsigned index = 0; index < count; ++index)
    {
        const char first = _markup.text[infos[index].cluster];
        Glyph glyph;
        glyph.index = infos[index].codepoint;
        glyph.font = static_cast<std::uint16_t>(font);
        glyph.style = static_cast<std::uint16_t>(span);
        glyph.mustBreak = first == '\n';
        glyph.isBlank = first == ' ' || first == '\t' || first == '\n';
        // Advances are parts of the font size, so one shaping serves all sizes: 0.5, and 0.03 more
        // for bold, makes 53 units at size 100. A line break takes no room.
        if (!glyph.mustBreak)
            glyph.advance = static_cast<float>(positions[index].x_advance) / Font::SHAPER_UNITS +
                            (_markup.spans[span].style.isBold ? Markup::BOLD_STROKE : 0);
        glyph.offset = Vector2(positions[index].x_offset, positions[index].y_offset) / Font::SHAPER_UNITS;
        _glyphs.push_back(glyph);
        places.push_back(infos[index].cluster);
    }
}

void TextBlock::MarkBreaks()
{
    UErrorCode status = U_ZERO_ERROR;
    UText* text = utext_openUTF8(nullptr, _markup.text.data(), static_cast<std::int64_t>(_markup.text.size()), &status);
    ubrk_setUText(BreakFinder(), text, &status);
    // Stops at the negative value that ICU returns after the last break.
    for (std::int32_t place = ubrk_next(BreakFinder()); place > 0; place = ubrk_next(BreakFinder()))
    {
        // Finds the first glyph of the letter at that place. If a ligature spans the place no
        // glyph begins there, and the break is dropped.
        const auto glyph = std::ranges::lower_bound(places, static_cast<std::uint32_t>(place));
        if (glyph != places.end() && *glyph == static_cast<std::uint32_t>(place))
            _glyphs[glyph - places.begin()].mayBreak = MayBreakAt(_markup.text, place);
    }
    utext_close(text);

    // Names of things stand in these marks.
    bool isQuoted = false;
    for (std::size_t index = 0; index < _glyphs.size(); ++index)
    {
        const std::string_view rest = std::string_view(_markup.text).substr(places[index]);
        // Set before the mark itself is looked at: in 「ab」c the glyphs a, b and 」 count as quoted
        // but 「 does not, so a line may still break before the opening mark.
        _glyphs[index].isQuoted = isQuoted;
        const bool begins = rest.starts_with("「") || rest.starts_with("《");
        const bool ends = rest.starts_with("」") || rest.starts_with("》");
        isQuoted = begins || (isQuoted && !ends);
    }
}

float TextBlock::SizeOf(const Glyph& glyph, float size) const
{
    const Markup::Style& style = _markup.spans[glyph.style].style;
    // A size in units ignores the text's size, so such parts don't shrink with the rest: at size
    // 50, "80%" gives 40 but "60" stays 60.
    return style.isSizeInUnits ? style.size : style.size * size;
}

// Ignores lines, so it fits a text in a single line. A letter inside a ligature gets the advance
// behind the whole ligature.
float TextBlock::AdvanceBefore(std::size_t place, float size) const
{
    float advance = 0;
    for (std::size_t index = 0; index < _glyphs.size() && places[index] < place; ++index)
        advance += _glyphs[index].advance * SizeOf(_glyphs[index], size);
    return advance;
}

// Fills each line as far as it goes. False when a word was wider than the line and had to be torn;
// the lines are complete even then.
bool TextBlock::BreakLines(float size, float width)
{
    _lines.clear();
    bool keepsWords = true;
    // A break is usable only if it lies behind `first`; this is why `lastUnquotedBreak` needs no
    // reset.
    std::size_t first = 0, lastBreak = 0, lastUnquotedBreak = 0;
    float length = 0;
    for (std::size_t index = 0; index < _glyphs.size(); ++index)
    {
        const Glyph& glyph = _glyphs[index];
        if (glyph.mayBreak)
            lastBreak = index;
        if (glyph.mayBreak && !glyph.isQuoted)
            lastUnquotedBreak = index;
        length += glyph.advance * SizeOf(glyph, size);
        if (glyph.mustBreak)
        {
            AddLine(first, index, size);
            first = lastBreak = index + 1;
            length = 0;
        }
        else if (length > width && !glyph.isBlank && index > first)
        {
            const bool tearsWord = lastBreak <= first;
            keepsWords &= !tearsWord;
            // A break outside quotes wins even if it leaves a shorter line. With glyphs 30 wide
            // and a width of 100, "ab cd" overflows at c, where a break is allowed: the line ends
            // there and c starts the next.
            const std::size_t end = tearsWord ? index : lastUnquotedBreak > first ? lastUnquotedBreak : lastBreak;
            AddLine(first, end, size);
            // Go on with the new line's first glyph.
            first = lastBreak = end;
            index = end - 1;
            length = 0;
        }
    }
    // Adds the rest, so an empty text has one empty line, and so has the end of a text after a
    // final line break.
    AddLine(first, _glyphs.size(), size);
    return keepsWords;
}

// Searches by halves for a narrower width that still gives the same number of lines, tears no word
// and splits no more quotes, so that the last line isn't left short.
void TextBlock::BalanceLines(float size, float width)
{
    constexpr std::size_t MOST_LINES = 8;
    constexpr int TRIES = 6;
    // A torn word counts as 0 lines, which ends the matter here with the lines as first broken.
    const std::size_t count = BreakLines(size, width) ? _lines.size() : 0;
    if (count < 2 || count > MOST_LINES || !std::isfinite(width))
        return;

    const auto countTornQuotes = [&]
    {
        return std::ranges::count_if(
            _lines, [&](const Line& line) { return line.first < line.end && _glyphs[line.first].isQuoted; });
    };
    const std::ptrdiff_t tornQuotes = countTornQuotes();
    // Half the width is taken as too narrow without a test. Six tries narrow the gap by 64: for a
    // width of 640, from 320 units to 5.
    float tooNarrow = width / 2;
    for (int attempt = 0; attempt < TRIES; ++attempt)
    {
        const float middle = (tooNarrow + width) / 2;
        const bool isAsGood = BreakLines(size, middle) && _lines.size() == count && countTornQuotes() <= tornQuotes;
        (isAsGood ? width : tooNarrow) = middle;
    }
    // The last try may have failed and left its lines behind, so break once more at the best width
    // found.
    BreakLines(size, width);
}

void TextBlock::AddLine(std::size_t first, std::size_t end, float size)
{
    // The blanks count neither for the width nor for the height. The caller goes on from its own
    // `end`, so they don't turn up on the next line.
    while (end > first && _glyphs[end - 1].isBlank)
        --end;
    Line line{first, end};
    // Measures by the block's own font even for fallback glyphs, so that these don't change the
    // distance between lines; the largest letter decides.
    const auto makeRoom = [&](float letterSize)
    {
        line.ascent = std::max(line.ascent, _fonts[0]->ascent() * letterSize);
        line.height = std::max(line.height, _fonts[0]->lineHeight() * letterSize);
    };
    for (std::size_t index = first; index < end; ++index)
    {
        const float letterSize = SizeOf(_glyphs[index], size);
        line.width += _glyphs[index].advance * letterSize;
        makeRoom(letterSize);
    }
    // Without letters the line would have no height, and a blank line between paragraphs would
    // vanish.
    if (first == end)
        makeRoom(size);
    _lines.push_back(line);
}

// The widest line and the sum of the heights: lines of 300 and 200 units, each 50 high, give 300
// by 100. Zero until lines have been broken.
Vector2 TextBlock::extent() const
{
    Vector2 extent(0);
    for (const Line& line : _lines)
        extent = {std::max(extent.x, line.width), extent.y + line.height};
    return extent;
}

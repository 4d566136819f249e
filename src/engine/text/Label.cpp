/*
 * Shows a phrase inside a rectangle, in stages that are kept for as long as they hold:
 * ShapeIfNeeded turns the text into glyphs, Arrange finds the size and breaks the lines,
 * FindLetters fetches the pictures for the scale on the screen. Measuring and drawing share one
 * TextBlock. So a method that breaks its lines for another purpose has to clear isArranged, and
 * whoever reads the lines has to call Arrange first; Top and LeftOf leave that to their callers.
 */
#include "engine/text/Label.h"

#include "engine/data/Fields.h"
#include "engine/drawing/Painter.h"
#include "engine/interface/UIRect.h"
#include "engine/text/GlyphCache.h"

REGISTER_COMPONENT(Label);

namespace
{
/// Below the line, as a part of the size.
constexpr float UNDERLINE_DEPTH = 0.14f, UNDERLINE_THICKNESS = 0.07f;
/// The steps in which a text looks for its size, in units.
constexpr float SIZE_STEP = 1;
/// A last line that fills less of the width looks left over.
constexpr float STUB_SHARE = 0.25f;
/// Frames at one scale after which the letters are drawn anew for it.
constexpr int FRAMES_AT_ONE_SIZE = 6;

// Within 0.4 percent of the other: 1.003 is about 1, 1.005 is not.
bool IsAbout(float one, float other)
{
    return std::abs(one - other) <= 0.004f * other;
}
}  // namespace

void Label::DeclareFields(FieldList& fields)
{
    Graphic::DeclareFields(fields);
    fields.Add("text", &Label::phrase);
    fields.Add("font", &Label::font);
    fields.Add("room", &Label::room);
    fields.Add("size", &Label::size);
    fields.Add("minSize", &Label::minSize);
    fields.Add("align", &Label::align);
    fields.Add("anchor", &Label::anchor);
    fields.Add("wraps", &Label::wraps);
    fields.Add("stroke", &Label::stroke);
    fields.Add("outline", &Label::outline);
    fields.Add("outlineColor", &Label::outlineColor);
    fields.Add("linkColor", &Label::linkColor);
    fields.Add("readsTags", &Label::readsTags);
}

const std::string& Label::text() const
{
    if (!_text)
        _text = phrase.Say();
    return *_text;
}

void Label::SetText(Phrase text)
{
    phrase = std::move(text);
    // Compares the words, not the phrases: another phrase that says the same keeps the glyphs and
    // lines. A text that was not yet asked for counts as changed.
    if (_text != phrase.Say())
        SayAgain();
}

void Label::SayAgain()
{
    _text.reset();
    isShaped = false;
    if (object().uiRect())
        rect().MarkLayoutChanged();
}

Rect Label::Place() const
{
    // Without a rectangle of the interface, the room lies around the origin: 4 by 2 reaches from
    // -2, -1 to 2, 1.
    return object().uiRect() ? rect().rect() : Rect{-room.x / 2, -room.y / 2, room.x, room.y};
}

void Label::ShapeIfNeeded()
{
    // The fallbacks count too: a font added to them may have a letter that was lacking when the
    // text was shaped.
    const FontPtr& wanted = font ? font : Font::Standard();
    if (isShaped && shapedFont == wanted && shapedFallbacks == Font::Fallbacks())
        return;
    block.Shape(readsTags ? Markup::Read(text()) : Markup{.text = text()}, wanted);
    shapedFont = wanted;
    shapedFallbacks = Font::Fallbacks();
    isShaped = true;
    isArranged = false;
}

/// Breaks the lines for the present rectangle.
void Label::Arrange()
{
    ShapeIfNeeded();
    // Only the size of the place is compared, so a label that merely moves keeps its lines.
    const Arrangement wanted{Place().size(), size, minSize, wraps};
    if (isArranged && arranged == wanted)
        return;
    // Fits reads the place from here, so it has to be set before the search.
    arranged = wanted;
    isArranged = true;
    letters.clear();

    _shownSize = size;
    if (minSize > 0 && minSize < size && !Fits(size))
    {
        // The largest step that fits; the smallest when none does.
        int fitting = 0, tooLarge = static_cast<int>((size - minSize) / SIZE_STEP) + 1;
        // From size 40 down to 20, fitting starts at 0 and tooLarge at 21, and the first try is
        // step 10, size 30. Halving relies on every size below a fitting one fitting too. Step 0
        // is never tried, only left over.
        while (tooLarge - fitting > 1)
        {
            const int middle = (fitting + tooLarge) / 2;
            (Fits(minSize + static_cast<float>(middle) * SIZE_STEP) ? fitting : tooLarge) = middle;
        }
        _shownSize = minSize + static_cast<float>(fitting) * SIZE_STEP;
    }
    // The search leaves the lines as its last try broke them, which need not be the size it chose.
    block.BreakLines(_shownSize, wraps ? arranged.place.x : INFINITY);
    // In a place 400 wide, a last line under 100 is a stub. Centered text is balanced even without
    // one.
    const bool endsInAStub = block.lines().back().width < STUB_SHARE * arranged.place.x;
    if (wraps && block.lines().size() > 1 && (align == TextAlign::Center || endsInAStub))
        block.BalanceLines(_shownSize, arranged.place.x);
}

// Leaves the block broken for the tested size; Arrange breaks it again afterwards.
bool Label::Fits(float testedSize)
{
    const bool keepsWords = block.BreakLines(testedSize, wraps ? arranged.place.x : INFINITY);
    const Vector2 extent = block.extent();
    return keepsWords && extent.x <= arranged.place.x && extent.y <= arranged.place.y;
}

float Label::shownSize()
{
    Arrange();
    return _shownSize;
}

Vector2 Label::preferredSize()
{
    ShapeIfNeeded();
    // The lines are about to be broken for no particular place, so the next Arrange must not take
    // them for its own. HeightFor does the same.
    isArranged = false;
    block.BreakLines(size, INFINITY);
    return block.extent();
}

float Label::HeightFor(float testedSize, float width)
{
    ShapeIfNeeded();
    isArranged = false;
    block.BreakLines(testedSize, wraps ? width : INFINITY);
    return block.extent().y;
}

float Label::OffsetOfLetter(std::size_t place)
{
    Arrange();
    return block.AdvanceBefore(place, _shownSize);
}

LayoutSize Label::MeasureAlong(int axis)
{
    // Rounded up, as a place even a fraction too narrow would push the last word onto another
    // line. The height depends on the width, so that has to be settled first.
    return {.preferred = std::ceil(axis == 0 ? preferredSize().x : PreferredHeight(rect().size().x))};
}

/// The upper edge of the first line.
float Label::Top() const
{
    const Rect place = Place();
    // With 100 of height and 60 of text, 40 are free, and Middle starts 20 below the upper edge. A
    // text that is too tall makes this negative, and Middle then lets it stick out equally above
    // and below.
    const float free = place.height - block.extent().y;
    return place.yMax() - (anchor == TextAnchor::Top ? 0 : anchor == TextAnchor::Middle ? free / 2 : free);
}

float Label::LeftOf(const TextBlock::Line& line) const
{
    const Rect place = Place();
    const float free = place.width - line.width;
    return place.xMin() + (align == TextAlign::Left ? 0 : align == TextAlign::Center ? free / 2 : free);
}

Rect Label::textBounds()
{
    Arrange();
    const Vector2 extent = block.extent();
    float left = INFINITY;
    for (const TextBlock::Line& line : block.lines())
        left = std::min(left, LeftOf(line));
    return {left, Top() - extent.y, extent.x, extent.y};
}

std::optional<std::string> Label::LinkAt(Vector2 point)
{
    Arrange();
    float top = Top();
    for (const TextBlock::Line& line : block.lines())
    {
        // Follows the pen as DrawLine does. A letter answers over its whole advance and the line's
        // full height, so there are no gaps between the letters of a link.
        float x = LeftOf(line);
        for (std::size_t index = line.first; index < line.end; ++index)
        {
            const TextBlock::Glyph& glyph = block.glyphs()[index];
            const float width = glyph.advance * block.SizeOf(glyph, _shownSize);
            const auto link = block.markup().spans[glyph.style].style.link;
            if (link && Rect{x, top - line.height, width, line.height}.Contains(point))
                return block.markup().links[*link];
            x += width;
        }
        top -= line.height;
    }
    return {};
}

void Label::DoDraw(Painter& painter)
{
    Arrange();
    ChooseLetterScale(painter);
    // Still 0 when no scale above 0 has been seen: there is no size to fetch letters in, and
    // DrawLines would divide by it.
    if (letterScale == 0)
        return;
    FindLetters(painter);
    // All outlines come before all letters, else the outline of one letter would cover its
    // neighbor. Its alpha is multiplied by the label's, so both fade together.
    if (outline > 0)
        DrawLines(
            painter, outlines, outlineColor.WithAlpha(outlineColor.a * color().a) * tint(), /*usesTagColors*/ false);
    DrawLines(painter, letters, color() * tint(), /*usesTagColors*/ true);
}

void Label::DrawLines(Painter& painter, const CachedGlyphs& shown, Color base, bool usesTagColors)
{
    // At rest every letter lies on whole pixels, the whole line moved by less than one: so it is crisp and keeps its
    // spaces while it moves.
    const Painter::State outside = painter.state;
    const glm::mat4x2& toScreen = outside.toScreen;
    const bool isUpright = toScreen[0].y == 0 && toScreen[1].x == 0 && IsAbout(toScreen[0].x, letterScale) &&
                           IsAbout(toScreen[1].y, letterScale);
    float top = Top();
    std::size_t firstLetter = 0;
    for (const TextBlock::Line& line : block.lines())
    {
        const Vector2 start(LeftOf(line), top - line.ascent);
        // From here on the painter's space is in pixels of the letters, with the pen's start as its origin.
        glm::mat4x2 toLine = toScreen;
        // Moves the origin to the pen's start. Dividing the axes then makes one unit one pixel of
        // the letters; while a panel grows from scale 2 to 3 with letters drawn for 2, an axis is
        // 1.5 long and enlarges them.
        toLine[3] = toScreen * Vector4(start, 0, 1);
        toLine[0] /= letterScale;
        toLine[1] /= letterScale;
        // The scale may still be off by up to 0.4 percent here; axes of exactly 1 keep the pixels
        // from being blended.
        if (isUpright)
            toLine = {{1, 0}, {0, 1}, {0, 0}, glm::round(toLine[3])};
        painter.state.toScreen = toLine;
        DrawLine(painter, line, shown.data() + firstLetter, base, usesTagColors);  // a text may have none
        // There is one entry for each glyph, blanks included, in the order of the lines.
        firstLetter += line.end - line.first;
        top -= line.height;
    }
    painter.state = outside;
}

/// CachedGlyphs are drawn for the size in which they are shown, but not anew for every step of a growing panel.
void Label::ChooseLetterScale(const Painter& painter)
{
    // The length of the upward axis, which turning the label doesn't change.
    const float scale = glm::length(painter.state.toScreen[1]);
    framesAtRest = IsAbout(scale, lastScale) ? framesAtRest + 1 : 0;
    lastScale = scale;
    float wanted = letterScale;
    // The first time, letters are drawn at least for the usual scale, so a panel that opens from
    // nothing has them ready for its full size. Later the count has to equal the limit, so a new
    // scale is taken once in each rest. With letters for scale 2, a rest at 0.5 or less changes
    // nothing.
    if (letterScale == 0)
        wanted = std::max(scale, painter.state.pixelsPerUnit);
    else if (framesAtRest == FRAMES_AT_ONE_SIZE && scale * 4 > letterScale)  // a tiny one is on its way, or hidden
        wanted = scale;
    if (IsAbout(wanted, letterScale))
        return;
    letterScale = wanted;
    // Makes FindLetters fetch both letters and outlines again.
    letters.clear();
}

void Label::FindLetters(Painter& painter)
{
    // Letters can lose their place in the cache between two frames, and another painter may bring
    // another cache. One missing letter is enough to ask for all again.
    const bool areThere = !letters.empty() && glyphsFrom == &painter.glyphCache() &&
                          (outline > 0) == !outlines.empty() && std::ranges::all_of(letters, &CachedGlyph::IsReady) &&
                          std::ranges::all_of(outlines, &CachedGlyph::IsReady);
    if (areThere)
        return;
    glyphsFrom = &painter.glyphCache();
    letters = FindLetters(painter, /*outlineWidth*/ 0);
    outlines = outline > 0 ? FindLetters(painter, outline) : CachedGlyphs();
}

Label::CachedGlyphs Label::FindLetters(Painter& painter, float outlineWidth) const
{
    CachedGlyphs found;
    for (const TextBlock::Line& line : block.lines())
        for (std::size_t index = line.first; index < line.end; ++index)
        {
            const TextBlock::Glyph& glyph = block.glyphs()[index];
            const Markup::Style& style = block.markup().spans[glyph.style].style;
            const float pixelSize = block.SizeOf(glyph, _shownSize) * letterScale;
            const FontPtr& glyphFont = block.fonts()[glyph.font];
            // The limit holds for stroke and boldness together: in a Chinese font they stop at
            // 0.036. The outline is added after it, since it lies behind the letter and may run
            // together.
            const float width = std::min(stroke + (style.isBold ? Markup::BOLD_STROKE : 0), glyphFont->widestStroke());
            found.push_back(
                painter.glyphCache().Find(glyphFont, glyph.index, {pixelSize, width + outlineWidth, style.isSlanted}));
        }
    return found;
}

void Label::DrawLine(Painter& painter, const TextBlock::Line& line, const std::shared_ptr<CachedGlyph>* letter,
    Color base, bool usesTagColors)
{
    float x = 0;
    // Equal to no span, so the first glyph fetches a paint; after that one is fetched only where
    // the style changes.
    std::size_t span = SIZE_MAX;
    Painter::Paint paint;
    for (std::size_t index = line.first; index < line.end; ++index, ++letter)
    {
        const TextBlock::Glyph& glyph = block.glyphs()[index];
        const float pixelSize = block.SizeOf(glyph, _shownSize) * letterScale;
        const float next = x + glyph.advance * pixelSize;
        const Markup::Style& style = block.markup().spans[glyph.style].style;
        if (glyph.style != span)
        {
            span = glyph.style;
            // A link's color goes before that of a tag. Such a color takes only the alpha of the
            // base, so it fades with the label but is not tinted.
            const std::optional<Color>& own = style.link && linkColor ? linkColor : style.color;
            paint = painter.PaintFor(own && usesTagColors ? own->WithAlpha(own->a * base.a) : base, material().get());
        }
        if ((*letter)->size.x > 0)
        {
            // Only the corner is rounded. The pen itself stays exact, else the errors would add up
            // along the line.
            const Vector2 corner = glm::round(Vector2(x, 0) + glyph.offset * pixelSize) + (*letter)->offset;
            painter.AddGlyph(**letter, corner, paint);
        }
        if (style.isUnderlined)
        {
            // At 40 pixels the underline reaches from 6 to 9 below the line; small letters still
            // get one pixel. Each piece ends at the rounded place where the next begins, so they
            // join without a gap, under blanks too.
            const float y = std::round(-UNDERLINE_DEPTH * pixelSize);
            const float thickness = std::max(1.0f, std::round(UNDERLINE_THICKNESS * pixelSize));
            painter.AddRectangle(Rect::FromEdges(std::round(x), y - thickness, std::round(next), y), paint);
        }
        x = next;
    }
}

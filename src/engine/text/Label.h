#pragma once

#include <string>
#include <vector>

#include "engine/data/EnumNames.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/Layout.h"
#include "engine/text/Phrase.h"
#include "engine/text/TextBlock.h"

class GlyphCache;
struct CachedGlyph;

enum class TextAlign
{
    Left,
    Center,
    Right
};

constexpr auto NamesOf(TextAlign)
{
    return std::to_array<EnumName<TextAlign>>(
        {{TextAlign::Left, "Left"}, {TextAlign::Center, "Center"}, {TextAlign::Right, "Right"}});
}

enum class TextAnchor
{
    Top,
    Middle,
    Bottom
};

constexpr auto NamesOf(TextAnchor)
{
    return std::to_array<EnumName<TextAnchor>>(
        {{TextAnchor::Top, "Top"}, {TextAnchor::Middle, "Middle"}, {TextAnchor::Bottom, "Bottom"}});
}

/// Text in a rectangle, on the screen or in the world. Tags shape parts of it, see `Markup`.
class Label : public Graphic, public HasLayoutSize
{
public:
    static void DeclareFields(FieldList& fields);

    const std::string& text() const;
    void SetText(Phrase text);
    /// The language has changed.
    void SayAgain();

    // What follows can be changed at any time; within a layout group, tell `rect().MarkLayoutChanged()`.
    /// Null for the standard font.
    FontPtr font;
    /// The size of the rectangle around the object, in the object's units, where it has no interface rectangle: in the
    /// world. Text there wants a small scale, since sizes go in whole units.
    Vector2 room{100};
    /// In units. With a smaller `minSize`, the largest size in between that fits the rectangle.
    float size = 96;
    float minSize = 0;
    TextAlign align = TextAlign::Center;
    TextAnchor anchor = TextAnchor::Middle;
    /// Off: a line ends only where the text says so.
    bool wraps = true;
    /// Widens the letters, in their own colour, as a part of their size.
    float stroke = 0.05f;
    /// The same once more, behind them, in a colour of its own: for titles.
    float outline = 0;
    Color outlineColor = Color::black;
    /// Of all links, whatever colour their tags name.
    std::optional<Color> linkColor;
    /// Off for what a player or a server has written: tags print as they stand. Set it before the text.
    bool readsTags = true;

    /// The size that fits now.
    float shownSize();
    /// Around the lines as they are shown, in the object's own space.
    Rect textBounds();
    /// What the text needs in its full size: in one line, unless it has breaks of its own.
    Vector2 preferredSize();
    float PreferredHeight(float width) { return HeightFor(size, width); }
    /// What it still needs when it has shrunk as far as it may.
    float SmallestHeight(float width) { return HeightFor(minSize > 0 ? std::min(minSize, size) : size, width); }
    /// How far from the beginning of a single line the letter at that byte of the text begins.
    float OffsetOfLetter(std::size_t place);
    /// The link at that point of the object's own space; nothing where there is none.
    std::optional<std::string> LinkAt(Vector2 point);

    LayoutSize MeasureAlong(int axis) override;
    void DoDraw(Painter& painter) override;

private:
    /// What the lines were broken for.
    struct Arrangement
    {
        Vector2 place{0};
        float size = 0, minSize = 0;
        bool wraps = true;

        bool operator==(const Arrangement&) const = default;
    };

    Rect Place() const;
    void ShapeIfNeeded();
    void Arrange();
    bool Fits(float testedSize);
    float HeightFor(float testedSize, float width);
    float Top() const;
    float LeftOf(const TextBlock::Line& line) const;
    void ChooseLetterScale(const Painter& painter);
    /// One for each glyph of each line.
    using CachedGlyphs = std::vector<std::shared_ptr<CachedGlyph>>;
    void FindLetters(Painter& painter);
    CachedGlyphs FindLetters(Painter& painter, float outlineWidth) const;
    void DrawLines(Painter& painter, const CachedGlyphs& shown, Color base, bool usesTagColors);
    void DrawLine(Painter& painter, const TextBlock::Line& line, const std::shared_ptr<CachedGlyph>* letter, Color base,
        bool usesTagColors);

    Phrase phrase;
    /// Said when it is first needed.
    mutable std::optional<std::string> _text;
    TextBlock block;
    bool isShaped = false;
    FontPtr shapedFont;
    std::vector<FontPtr> shapedFallbacks;
    bool isArranged = false;
    Arrangement arranged;
    float _shownSize = 0;

    /// Pixels a unit for which the letters are drawn.
    float letterScale = 0, lastScale = 0;
    int framesAtRest = 0;
    CachedGlyphs letters, outlines;
    const GlyphCache* glyphsFrom = nullptr;
};

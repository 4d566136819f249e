#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/Values.h"

/// A text without its tags, and what they said of its parts.
///
///     <b>bold</b>  <i>slanted</i>  <u>underlined</u>  <color=blue>  <color=#FF7A59>
///     <size=60> in units  <size=80%> of the text's own size  <link="terms">something to tap</link>
///
/// The names may be in capitals. A tag that is not closed holds to the end. What is no tag prints as it stands.
struct Markup
{
    /// How much wider the lines of bold letters are, as a part of their size.
    static constexpr float BOLD_STROKE = 0.03f;

    struct Style
    {
        bool isBold = false, isSlanted = false, isUnderlined = false;
        std::optional<Color> color;
        /// In units, or as a part of the text's own size.
        float size = 1;
        bool isSizeInUnits = false;
        /// Index of `links`.
        std::optional<std::size_t> link;
    };
    /// A style holds from here to the next one.
    struct Span
    {
        std::size_t start = 0;
        Style style;
    };

    std::string text;
    std::vector<Span> spans{{}};
    std::vector<std::string> links;

    static Markup Read(std::string_view source);
};

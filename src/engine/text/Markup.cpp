/*
 * Splits a tagged text into plain letters and the spans of style that apply to them. `Read` walks
 * the source once: at each < it has `ReadTag` cut out a candidate, and `Apply` decides whether
 * that means anything and changes a copy of the current style. The list of open tags is what
 * counts, since closing one rebuilds the style from those that remain. Whatever is refused goes
 * into the text byte by byte.
 */
#include "engine/text/Markup.h"

#include <algorithm>
#include <array>

#include "engine/basics/Text.h"
#include "engine/data/ValueTypes.h"

namespace
{
struct Tag
{
    std::string name;
    std::string value;
    bool isClosing = false;
    std::size_t length = 0;
};

/// What stands between the signs < and > at the beginning of the text, whether it means anything or not.
std::optional<Tag> ReadTag(std::string_view text)
{
    // The first > ends the tag, even one inside a quoted value. An end below 2 means that nothing
    // stands between the signs.
    const std::size_t end = text.find('>');
    if (end == std::string_view::npos || end < 2)
        return {};
    std::string_view inside = text.substr(1, end - 1);
    Tag tag;
    // Counts both signs, so that `Read` can skip the whole tag in the source.
    tag.length = end + 1;
    tag.isClosing = inside.front() == '/';
    if (tag.isClosing)
        inside.remove_prefix(1);
    const std::size_t equals = inside.find('=');
    tag.name = ToLower(inside.substr(0, equals));
    if (equals != std::string_view::npos)
    {
        std::string_view value = inside.substr(equals + 1);
        // Only a matching pair of quotes is taken off: "terms" in quotes and bare terms give the
        // same value.
        if (value.size() >= 2 && value.front() == value.back() && (value.front() == '"' || value.front() == '\''))
            value = value.substr(1, value.size() - 2);
        tag.value = value;
    }
    return tag;
}

std::optional<Color> ReadColor(const std::string& text)
{
    struct NamedColor
    {
        std::string_view name, value;
    };
    static constexpr auto NAMES = std::to_array<NamedColor>(
        {{"black", "#000000"}, {"white", "#FFFFFF"}, {"grey", "#808080"}, {"red", "#FF0000"}, {"green", "#008000"},
            {"blue", "#0000FF"}, {"yellow", "#FFEB04"}, {"orange", "#FF8000"}, {"purple", "#A020F0"}});
    const std::string name = ToLower(text);
    const auto known = std::find_if(NAMES.begin(), NAMES.end(), [&](const auto& entry) { return entry.name == name; });
    try
    {
        // A known name is swapped for its hex value; anything else goes to the parser as written,
        // and its error becomes an empty result.
        return ParseText<Color>(known == NAMES.end() ? std::string_view(text) : known->value);
    }
    catch (const FieldError&)
    {
        return {};
    }
}

/// False when the tag makes no sense.
bool Apply(const Tag& tag, Markup::Style& style, std::vector<std::string>& links)
{
    if (tag.name == "b" || tag.name == "i" || tag.name == "u")
    {
        (tag.name == "b" ? style.isBold : tag.name == "i" ? style.isSlanted : style.isUnderlined) = true;
        // With a value, as in <b=1>, the tag is refused. The style has changed by then, so callers
        // must drop it when the result is false.
        return tag.value.empty();
    }
    if (tag.name == "color")
    {
        style.color = ReadColor(tag.value);
        return style.color.has_value();
    }
    if (tag.name == "size")
    {
        style.isSizeInUnits = !tag.value.ends_with('%');
        try
        {
            // "80%" is cut to "80" and becomes 0.8 of the text's own size; "60" stays 60 units. A
            // size replaces the one around it: 50% within 50% is still 0.5, not 0.25.
            style.size = ParseText<float>(std::string_view(tag.value).substr(0, tag.value.find('%')));
        }
        catch (const FieldError&)
        {
            return false;
        }
        if (!style.isSizeInUnits)
            style.size /= 100;
        return style.size > 0 && style.size < 10000;
    }
    if (tag.name == "link")
    {
        const auto known = std::find(links.begin(), links.end(), tag.value);
        // For a new link this is the index that the `push_back` below fills. A link applied again,
        // as when another tag closes, finds its old index.
        style.link = static_cast<std::size_t>(known - links.begin());
        if (known == links.end())
            links.push_back(tag.value);
        return true;
    }
    return false;
}
}  // namespace

Markup Markup::Read(std::string_view source)
{
    Markup markup;
    markup.text.reserve(source.size());
    std::vector<Tag> open;
    const auto beginSpan = [&](const Style& style)
    {
        // Tags with no letters between them share one span, so the starts strictly increase:
        // <b><i>x has a single span at 0. `TextBlock::Shape` moves on by one span at a letter and
        // relies on this.
        if (markup.spans.back().start == markup.text.size())
            markup.spans.back().style = style;
        else
            markup.spans.push_back({markup.text.size(), style});
    };

    for (std::size_t place = 0; place < source.size();)
    {
        const std::optional<Tag> tag = source[place] == '<' ? ReadTag(source.substr(place)) : std::nullopt;
        Style style = markup.spans.back().style;
        if (tag && !tag->isClosing && Apply(*tag, style, markup.links))
        {
            open.push_back(*tag);
            beginSpan(style);
            place += tag->length;
            continue;
        }
        // A closing tag ends the innermost open tag of its name. `rend` stands for no match and
        // also for an opening tag that was refused.
        const auto opened = !tag || !tag->isClosing ? open.rend()
                                                    : std::find_if(open.rbegin(), open.rend(),
                                                          [&](const Tag& t) { return t.name == tag->name; });
        if (opened == open.rend())
        {
            // Only the < is printed before reading goes on, so a real tag behind it still counts:
            // in "<3 <b>x" the first candidate reaches to the >, fails, and <b> is then found.
            markup.text += source[place++];
            continue;
        }
        // The base of a reverse iterator lies one element further on, hence the `next` to erase
        // the found tag itself.
        open.erase(std::next(opened).base());
        // The others hold on, whatever their order.
        style = {};
        // From the outermost inwards, so that inner tags win again. After <b><color=red>x</b> the
        // text goes on red but no longer bold.
        for (const Tag& other : open)
            Apply(other, style, markup.links);
        beginSpan(style);
        place += tag->length;
    }
    return markup;
}

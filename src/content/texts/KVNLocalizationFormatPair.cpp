/*
 * Shows one value inside a pattern, written as the current culture does. ToString sends each place
 * of the pattern to Show, which picks the ShowValue for the type that the variant holds; an empty
 * result means that the place can't be filled. LocStringExtentions calls Show directly for places
 * in translated texts.
 */
#include "content/texts/KVNLocalizationFormatPair.h"

#include "content/texts/KVNLocalization.h"
#include "core/values/KVNTextFormat.h"
#include "core/values/KVNTextPlaces.h"

namespace
{
using Filling = std::optional<std::string>;

Filling ShowValue(const std::string& text, std::string_view /*format*/)
{
    return text;
}

Filling ShowValue(KVNDateTime date, std::string_view format)
{
    if (!format.empty() && format != "d")
        return std::nullopt;
    return KVNLocalization::currentCulture().ShortDate(date.year(), date.month(), date.day());
}

template <class Number>
Filling ShowValue(Number number, std::string_view format)
{
    constexpr unsigned USUAL_DECIMALS = 2, MOST_DECIMALS = 15;
    const Culture& culture = KVNLocalization::currentCulture();
    if (format.starts_with('N') || format.starts_with('P'))
    {
        // "N" alone means two decimals and "P1" one; "N16" is over the limit and gives nothing.
        const auto decimals = format.size() == 1 ? USUAL_DECIMALS : ParseInteger<unsigned>(format.substr(1));
        if (!decimals || *decimals > MOST_DECIMALS)
            return std::nullopt;
        const auto write = format.front() == 'N' ? &Culture::Decimal : &Culture::Percent;
        return (culture.*write)(static_cast<double>(number), static_cast<int>(*decimals));
    }

    const std::string digits = KVNTextArgument(number).text;
    Filling text = format.empty() ? digits : FormatNumber(digits, format);
    if (const std::size_t point = text.value_or("").find('.'); point != std::string::npos)
    {
        // The culture's decimal mark is cut out of a written half: "0,5" without its first and
        // last character leaves ",", which then replaces the point.
        const std::string half = culture.Decimal(0.5, 1);
        text->replace(point, 1, half.substr(1, half.size() - 2));
    }
    return text;
}
}  // namespace

std::string KVNLocalizationFormatPair::ToString() const
{
    // There is a single value, so only place 0 can be filled.
    return FillPlaces(formatString, [this](std::size_t index, std::string_view format)
        { return index == 0 ? Show(targetObject, format) : std::nullopt; });
}

Filling KVNLocalizationFormatPair::Show(const Target& target, std::string_view format)
{
    return std::visit([format](const auto& value) { return ShowValue(value, format); }, target);
}

KVNLocalizationFormatPair::operator Phrase() const
{
    // The phrase holds a copy of the pair, so it may outlive this object.
    return Phrase([pair = *this] { return pair.ToString(); });
}

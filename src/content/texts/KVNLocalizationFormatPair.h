#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <variant>

#include "core/time/KVNDateTime.h"
#include "engine/text/Phrase.h"

/// A value and the pattern that shows it as people of the player's country write it. It may fill a place of a text:
///
///     Localized(LocKey::VYK_DEAL_DATE, KVNLocalizationFormatPair{date, "{0:d}"})
///
/// Numbers take "N2" (thousands set apart, so many decimals), "P1" (percent) and the formats of `FormatNumber`; dates
/// take "d".
struct KVNLocalizationFormatPair
{
    using Target = std::variant<std::int64_t, double, KVNDateTime, std::string>;

    Target targetObject;
    std::string formatString = "{0}";

    std::string ToString() const;
    /// As a place with that format shows it; nothing when it can't.
    static std::optional<std::string> Show(const Target& target, std::string_view format);
    /// It follows the language.
    operator Phrase() const;
};

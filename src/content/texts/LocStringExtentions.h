#pragma once

#include <set>
#include <string>
#include <vector>

#include "content/texts/KVNLocalizationFormatPair.h"
#include "engine/text/Phrase.h"

/// Its names stand in `content/LocKey.h`, which changes with every new text: include it only where one is named.
enum class LocKey : std::int32_t;
/// Lets a key stand wherever a phrase is asked for.
Phrase ToPhrase(LocKey key);

// Texts by their key. What goes to a label goes as a `Phrase`, and so follows the language:
//
//     title->SetText(LocKey::CAT_CLEAR_ALL);
//     caption->SetText(Localized(LocKey::VYK_PROGRESSION_BAR_XP, LocalizedNumber(earned), LocalizedNumber(needed)));

/// What fills a place: a text, a key or a phrase, a number or a date. `{0}` shows a whole number as plain digits; the
/// formats of `KVNLocalizationFormatPair` are for all others: `{0:00}`, `{0:N0}`, `{0:d}`.
class LocArgument
{
public:
    template <std::convertible_to<Phrase> Text>
    LocArgument(Text text) : phrase(std::move(text))
    {
    }
    LocArgument(std::integral auto number) : value(static_cast<std::int64_t>(number)) {}
    LocArgument(std::floating_point auto number) : value(static_cast<double>(number)) {}
    LocArgument(const KVNDateTime& date) : value(date) {}

    /// Nothing when it can't be shown so.
    std::optional<std::string> Say(std::string_view format) const;

private:
    Phrase phrase;
    std::optional<KVNLocalizationFormatPair::Target> value;
};

/// That text with its places filled. One that can't be filled stays as it stands and is logged.
Phrase Localized(LocKey key, std::vector<LocArgument> arguments);
template <class... Arguments>
Phrase Localized(LocKey key, const Arguments&... arguments)
{
    return Localized(key, std::vector<LocArgument>{arguments...});
}
/// With its thousands set apart as the player is used to.
Phrase LocalizedNumber(std::int64_t number);

// Finished texts, in the language of this moment.
std::string Get(LocKey key);
template <class... Arguments>
std::string Format(LocKey key, const Arguments&... arguments)
{
    return Localized(key, arguments...).Say();
}
/// For what leaves the device: analytics, support.
std::string GetEnglish(LocKey key);

/// `INVALID_KEY` for a number that belongs to no text.
LocKey IntToLocKey(std::int32_t id);
/// Whether a stored list of numbers lacks a text of today, or has one that is no more.
bool AreKVNEnumsDifferent(const std::set<std::int32_t>& ids);
/// Its number when it has no name.
std::string GetKeyName(LocKey key);

#pragma once

#include <string>
#include <vector>

#include "content/LocKey.h"
#include "engine/text/Phrase.h"

// Texts by their key. What goes to a label goes as a `Phrase`, and so follows the language:
//
//     title->SetText(LocKey::CAT_CLEAR_ALL);
//     caption->SetText(Localized(LocKey::VYK_PROGRESSION_BAR_XP, LocalizedNumber(earned), LocalizedNumber(needed)));

/// What fills a place such as `{0}`: a whole number as plain digits, a text, a key or a phrase.
struct LocArgument : Phrase
{
    template <std::convertible_to<Phrase> Text>
    LocArgument(Text text) : Phrase(std::move(text))
    {
    }
    LocArgument(std::integral auto number) : Phrase(std::to_string(number)) {}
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
/// Its number when it has no name.
std::string GetKeyName(LocKey key);

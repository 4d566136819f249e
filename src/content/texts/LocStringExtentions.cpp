/*
 * Makes phrases of text keys. A phrase keeps the key and its arguments and looks the text up
 * whenever it is said, so it needs no renewal after a change of language. Fill puts the arguments
 * into the text's places by way of LocArgument::Say, while a table of names serves the search for
 * keys, also from Phrase's own hook, which is set when the program starts.
 */
#include "content/texts/LocStringExtentions.h"

#include "content/LocKey.h"
#include "content/texts/KVNLocalization.h"
#include "core/flow/KVNLogger.h"
#include "core/values/KVNTextFormat.h"
#include "core/values/KVNTextPlaces.h"

namespace
{
std::optional<Phrase> FindByKey(std::string_view name)
{
    return FindLocKey(name);
}

// Screen files may now say "@KEY".
[[maybe_unused]] const bool areKeysKnown = (Phrase::findByKey = FindByKey);

std::string Fill(LocKey key, const std::vector<LocArgument>& arguments)
{
    return FillPlaces(Get(key),
        [&](std::size_t index, std::string_view format)
        {
            std::optional<std::string> filling;
            // A place beyond the arguments and an argument that can't take the format end alike:
            // logged with key and language, so that the faulty translation can be found.
            if (index < arguments.size())
                filling = arguments[index].Say(format);
            if (!filling)
                KVNLogger::LogError(FormatText("The text {0} in {1} has a place that can't be filled", GetKeyName(key),
                    KVNLocalization::currentLoadedLanguage()));
            return filling;
        });
}
}  // namespace

std::optional<std::string> LocArgument::Say(std::string_view format) const
{
    // A value is formatted by its type. A phrase is text already and passes through FormatNumber
    // only when the place names a format.
    if (value)
        return KVNLocalizationFormatPair::Show(*value, format);
    return format.empty() ? phrase.Say() : FormatNumber(phrase.Say(), format);
}

Phrase ToPhrase(LocKey key)
{
    // No key gives an empty phrase, not the marked name that a failed look-up would show.
    return key == LocKey::INVALID_KEY ? Phrase() : Phrase([key] { return Get(key); });
}

Phrase Localized(LocKey key, std::vector<LocArgument> arguments)
{
    return Phrase([key, arguments = std::move(arguments)] { return Fill(key, arguments); });
}

Phrase LocalizedNumber(std::int64_t number)
{
    return Phrase([number] { return KVNLocalization::currentCulture().Number(number); });
}

std::string Get(LocKey key)
{
    return KVNLocalization::GetTranslatedValue(key);
}

std::string GetEnglish(LocKey key)
{
    return KVNLocalization::GetEnglishString(key);
}

std::optional<LocKey> FindLocKey(std::string_view name)
{
    // Built once, at the first call. The map holds views, so the names in LOC_KEY_NAMES have to
    // outlive it.
    static const auto keys = []
    {
        std::unordered_map<std::string_view, LocKey> byName;
        for (const EnumName<LocKey>& entry : LOC_KEY_NAMES)
            byName.emplace(entry.name, entry.value);
        return byName;
    }();
    const auto found = keys.find(name);
    return found == keys.end() ? std::nullopt : std::optional(found->second);
}

LocKey IntToLocKey(std::int32_t id)
{
    // An id counts as a key only if it has a name.
    return NameOf(LocKey{id}).empty() ? LocKey::INVALID_KEY : LocKey{id};
}

bool AreKVNEnumsDifferent(const std::set<std::int32_t>& ids)
{
    std::set<std::int32_t> known;
    for (const EnumName<LocKey>& entry : LOC_KEY_NAMES)
        known.insert(static_cast<std::int32_t>(entry.value));
    // Whole sets are compared, so an id too many counts as much as one too few.
    return ids != known;
}

std::string GetKeyName(LocKey key)
{
    const std::string_view name = NameOf(key);
    return name.empty() ? std::to_string(static_cast<std::int32_t>(key)) : std::string(name);
}

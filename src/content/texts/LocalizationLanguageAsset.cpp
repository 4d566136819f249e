/*
 * Reads one language's texts from a JSON file into a map from key to text, and answers lookups
 * from it. Load is the only step that fills the map and hands the result out as const, so a loaded
 * language no longer changes. Trouble inside the file ends in the log rather than with the caller,
 * who must check for null only because the file may be absent.
 */
#include "content/texts/LocalizationLanguageAsset.h"

#include <nlohmann/json.hpp>

#include "content/LocKey.h"
#include "core/flow/KVNLogger.h"
#include "core/values/KVNTextFormat.h"
#include "engine/files/Assets.h"
#include "engine/files/Files.h"

std::shared_ptr<const LocalizationLanguageAsset> LocalizationLanguageAsset::Load(const std::string& language)
{
    const std::filesystem::path file = Assets::Path("texts/" + language + ".json");
    if (!std::filesystem::exists(file))
        return nullptr;

    const auto asset = std::make_shared<LocalizationLanguageAsset>();
    asset->_language = language;
    try
    {
        // An unreadable file becomes "", which is no JSON, so parse throws and an asset without
        // texts is returned, not null.
        const auto texts = nlohmann::json::parse(Files::Read(file).value_or(""));
        for (const auto& [name, text] : texts.items())
        {
            const std::optional<LocKey> key = FindLocKey(name);
            if (!key)
                KVNLogger::LogError(file.string() + ": no text has the key " + name);
            else if (!text.is_string())
                KVNLogger::LogError(file.string() + ": the value of " + name + " is no text");
            else
                asset->translations.emplace(*key, text.get<std::string>());
        }
    }
    catch (const std::exception& problem)
    {
        KVNLogger::LogError(file.string() + ": " + problem.what());
    }
    return asset;
}

std::optional<std::string> LocalizationLanguageAsset::GetTranslation(LocKey key) const
{
    // A translation that is present but empty counts as found; only an absent key gives nullopt.
    const auto found = translations.find(key);
    if (found != translations.end())
        return found->second;
    KVNLogger::LogError(
        FormatText("There was no translation for {0} in the {1} language. Make sure your localization is "
                   "up-to-date",
            static_cast<std::int32_t>(key), _language));
    return std::nullopt;
}

std::string LocalizationLanguageAsset::allTexts() const
{
    std::string all;
    for (const auto& [key, text] : translations)
        all += text;
    return all;
}

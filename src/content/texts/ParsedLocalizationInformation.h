#pragma once

#include <map>
#include <string>

/// One text in all its languages, as tools read it from translators.
class ParsedLocalizationInformation
{
public:
    ParsedLocalizationInformation(std::string context, int characterLimit, std::string key)
        : Context(std::move(context)), CharacterLimit(characterLimit), Key(std::move(key))
    {
    }

    /// The first one of a language stays; any other is logged.
    void AddLanguageValue(const std::string& languageCode, std::string text);

    std::string Context;
    int CharacterLimit;
    std::string Key;
    std::map<std::string, std::string> LanguageTranslations;
};

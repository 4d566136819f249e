/*
 * Collects translations by language code; try_emplace leaves an existing entry untouched and
 * reports that, which leads to the log.
 */
#include "content/texts/ParsedLocalizationInformation.h"

#include "core/flow/KVNLogger.h"

void ParsedLocalizationInformation::AddLanguageValue(const std::string& languageCode, std::string text)
{
    if (!LanguageTranslations.try_emplace(languageCode, std::move(text)).second)
        KVNLogger::LogErrorFormat(
            "Trying to add a translation for {0} to the '{1}' key when one already exists.", languageCode, Key);
}

/*
 * Guesses the phone's country and language from the locale variables of the environment, and holds
 * the one Phone that the program shares.
 */
#include "device/Phone.h"

#include <algorithm>
#include <cstdlib>

namespace
{
/// "de_AT.UTF-8" gives "de_AT".
std::string SystemLocale()
{
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(variable); value && *value)
        {
            const std::string locale = value;
            return locale.substr(0, locale.find_first_of(".@"));
        }
    return {};
}
}  // namespace

Phone& Phone::instance()
{
    // Never deleted, so it can still be used while other static objects are destroyed.
    static Phone& instance = *new Phone;
    return instance;
}

std::string Phone::CountryOfSystem()
{
    const std::string locale = SystemLocale();
    // Needs a language of two letters: "de_AT" gives "AT", but "C", "deu_AT" and "es_419" give no
    // country.
    const std::string country = locale.find('_') == 2 ? locale.substr(3) : "";
    const bool isCode =
        country.size() == 2 && std::all_of(country.begin(), country.end(), [](char c) { return c >= 'A' && c <= 'Z'; });
    return isCode ? country : "";
}

std::string Phone::LanguageOfSystem()
{
    const std::string locale = SystemLocale();
    return locale.empty() || locale == "C" || locale == "POSIX" ? "en" : locale;
}

#include "device/Phone.h"

#include <algorithm>
#include <cstdlib>

Phone& Phone::instance()
{
    static Phone& instance = *new Phone;
    return instance;
}

std::string Phone::CountryOfSystem()
{
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
    {
        // "de_AT.UTF-8"
        const char* value = std::getenv(variable);
        if (!value || !*value)
            continue;
        const std::string locale = value;
        const std::size_t mark = locale.find('_');
        const std::string country = mark == std::string::npos ? "" : locale.substr(mark + 1, 2);
        const bool isCode = country.size() == 2 &&
                            std::all_of(country.begin(), country.end(), [](char c) { return c >= 'A' && c <= 'Z'; });
        return isCode ? country : "";
    }
    return {};
}

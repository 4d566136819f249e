/*
 * Examines links by plain text search: escapes such as "%20" are not decoded, neither in names nor
 * in values. IsSignedBySupport takes value and hash as separate texts, which the caller must first
 * get out of the link.
 */
#include "core/phone/KVNLaunchLink.h"

#include <cctype>

#include "core/values/KVNHash.h"
#include "engine/basics/Text.h"
#include "engine/files/Settings.h"

// Only the first line is looked at, and it must begin with a letter or digit.
bool IsValidLaunchUrl(std::string_view url)
{
    const std::string_view line = url.substr(0, url.find('\n'));
    if (line.empty() || !std::isalnum(static_cast<unsigned char>(line[0])))
        return false;
    return line.find("://launch", 1) != std::string_view::npos ||
           line.find("://parameters", 1) != std::string_view::npos;
}

std::optional<std::string> GetUrlParamByName(std::string_view name, std::string_view url)
{
    for (std::size_t mark = url.find_first_of("?&"); mark != std::string_view::npos;
         mark = url.find_first_of("?&", mark + 1))
    {
        const std::string_view rest = url.substr(mark + 1);
        if (rest.size() <= name.size() || rest[name.size()] != '=' ||
            ToLower(rest.substr(0, name.size())) != ToLower(name))
            continue;
        const std::string_view value = rest.substr(name.size() + 1);
        const std::size_t end = value.find_first_of("&#");
        // A value in front of an anchor belongs to a web page, not to us.
        if (end == std::string_view::npos || value[end] == '&')
            return std::string(value.substr(0, end));
    }
    return std::nullopt;
}

bool IsSignedBySupport(const std::string& value, std::string_view hash, std::string_view saltSetting)
{
    const std::string salt = Settings::Text(saltSetting);
    return !salt.empty() && CalcMD5(value + salt) == hash;
}

#include "core/values/KVNSettingEntry.h"

#include <algorithm>
#include <stdexcept>

#include <nlohmann/json.hpp>

#include "core/flow/KVNLogger.h"
#include "engine/basics/Text.h"
#include "engine/files/Settings.h"

std::vector<KVNSettingEntry> KVNSettingEntry::Read(
    std::string_view settingName, std::string_view valueName, const std::vector<std::string_view>& tagNames)
{
    const std::string text = Settings::Text(settingName);
    const auto list = nlohmann::json::parse(text, nullptr, /*allow_exceptions*/ false);
    std::vector<KVNSettingEntry> entries;
    if (!list.is_array())
    {
        entries.emplace_back().value = text;
        return entries;
    }

    for (const nlohmann::json& members : list)
    {
        KVNSettingEntry& entry = entries.emplace_back();
        entry.settingName = settingName;
        for (const auto& [name, member] : members.items())
        {
            if (!member.is_string() || (name != valueName && std::ranges::count(tagNames, name) == 0))
            {
                // The values may be keys, so they stay out of the log.
                KVNLogger::LogErrorFormat(
                    "Setting {0}: \"{1}\" is no text, or no member of an entry", settingName, name);
                return {};
            }
            if (name == valueName)
                entry.value = member;
            else
                entry.tags.emplace_back(name, member);
        }
    }
    return entries;
}

std::vector<std::string_view> KVNSettingEntry::WordsOf(std::string_view tagName) const
{
    for (const auto& [name, words] : tags)
        if (name == tagName)
            return SplitText(words, BLANKS);
    return {};
}

void KVNSettingEntry::ReportUnknown(std::string_view tagName, std::string_view word) const
{
    KVNLogger::LogErrorFormat("Setting {0}: there is no {1} \"{2}\"", settingName, tagName, word);
}

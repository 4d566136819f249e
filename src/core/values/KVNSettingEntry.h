#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/EnumNames.h"

/// One entry of a setting that has several: a text, and the tags that say for which builds it holds.
class KVNSettingEntry
{
public:
    /// A setting that is a plain text is one entry without tags. An error is logged, and there are no entries.
    static std::vector<KVNSettingEntry> Read(
        std::string_view settingName, std::string_view valueName, const std::vector<std::string_view>& tagNames);

    /// The values that the tag names, combined; `unnamed` when the entry lacks the tag. An unknown name is logged.
    template <NamedEnum Enum>
    Enum GetTag(std::string_view tagName, Enum unnamed) const
    {
        const std::vector<std::string_view> words = WordsOf(tagName);
        int combined = 0;
        for (const std::string_view word : words)
            if (const std::optional<Enum> known = EnumFromName<Enum>(word))
                combined |= static_cast<int>(*known);
            else
                ReportUnknown(tagName, word);
        return words.empty() ? unnamed : static_cast<Enum>(combined);
    }

    std::string value;

private:
    std::vector<std::string_view> WordsOf(std::string_view tagName) const;
    void ReportUnknown(std::string_view tagName, std::string_view word) const;

    std::string settingName;
    std::vector<std::pair<std::string, std::string>> tags;
};

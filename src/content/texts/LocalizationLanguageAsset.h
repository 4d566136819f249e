#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

enum class LocKey : std::int32_t;

/// All texts in one language.
class LocalizationLanguageAsset
{
public:
    /// From `assets/texts`; the language is the file's name, "EN". Null when there is no such file; what is wrong
    /// in it is logged and left out.
    static std::shared_ptr<const LocalizationLanguageAsset> Load(const std::string& language);

    const std::string& language() const { return _language; }
    /// Nothing, which is logged, when the language lacks that text.
    std::optional<std::string> GetTranslation(LocKey key) const;
    /// One after the other.
    std::string allTexts() const;

private:
    std::string _language;
    std::map<LocKey, std::string> translations;
};

#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/flow/KVNEvent.h"
#include "engine/text/Culture.h"

class KVNDateTime;
class LocalizationLanguageAsset;
enum class LocKey : std::int32_t;

/// Knows the player's language, the device's unless another was chosen, and says texts in it. `LocStringExtentions.h`
/// has the short forms for every day.
///
/// Begins when it is first asked and needs nothing but the engine. A text that the language lacks comes in English, one
/// that English lacks as "$$$_ITS_KEY_$$$".
namespace KVNLocalization
{
constexpr const char* SYSTEM_LANGUAGE_CODE = "SYSTEM";

struct Language
{
    /// Also the name of its file in `assets/texts`.
    std::string_view code;
    /// For developers.
    std::string_view name;
    /// For the letters that the standard font lacks: the game's own or, where a system's language is named, a family of
    /// the system's. Any other font with those letters does, too.
    std::string_view fallbackFont;
    std::string_view systemLanguage;
};
std::span<const Language> GetSupportedLanguages();
// For a developer's menu. They begin with the system's language, and the longest for tests of a screen.
std::vector<std::string> GetSupportedLanguageStrings();
std::vector<std::string> GetSupportedLanguageCodes();

/// A language's code or "SYSTEM". It is remembered, and every label follows at once.
void SetLanguage(std::string_view mode);
/// A language as a system writes it, "de_AT".
struct SystemLanguage
{
    std::string_view locale;
};
void SetLanguage(SystemLanguage language);
const std::string& currentLanguageMode();
/// "EN" when the wanted language has no texts.
const std::string& currentLoadedLanguage();
bool IsLanguageEnglish();
const Culture& currentCulture();
KVNEvent<>& LanguageWillChange();
KVNEvent<>& LanguageChanged();

/// Without it the game speaks English, from its next start on.
bool IsLocalizationSupported();
void SetLocalizationSupported(bool isSupported);

std::string GetTranslatedValue(LocKey key);
std::string GetEnglishString(LocKey key);
/// In place of a text that the language lacks.
std::string GetFallbackStringForEnvironment(LocKey key);
/// In place of a text that has no key.
std::string GetBadStringForEnvironment(std::string_view name);
/// Null when there is no such file.
std::shared_ptr<const LocalizationLanguageAsset> englishStrings();

// Months count from 1; any other throws.
LocKey GetMonthLocKey(int month);
LocKey GetMonthAbbrevLocKey(int month);
std::string GetMonthName(int month, bool titleCase);
std::string GetMonthAbbreviation(int month);

/// A word up to twenty, digits beyond.
std::string GetWrittenOutFormForInt(int number, bool lowerCase);
std::string ToPercent(double share, int decimals);
std::string FormatDateToMoreFriendlyDisplay(const KVNDateTime& date);
/// "March 13 at 6:00 PM"
std::string FormatDayAndTime(const KVNDateTime& date);

/// "1m 5s"
std::string ToTimeString(int seconds);
/// Makes the text "1:05". For clocks: it allocates nothing.
void ToTimeString(int seconds, std::string& text);
/// Adds "01:02:05", likewise.
void AppendTimeStringHours(int seconds, std::string& text);
/// Adds the number, likewise; one below zero counts as zero.
void NonAllocNumberString(int number, std::string& text);
/// "0" for what is no digit.
std::string_view GetStringForDigit(int digit);
}  // namespace KVNLocalization

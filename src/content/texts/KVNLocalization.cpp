/*
 * Holds the language of the run in one Speaker: the mode asked for, the language really loaded,
 * its culture and its table of texts. Speak derives the other three from the mode and sets the
 * fallback font; SetLanguage wraps that in two events, saves the mode and refreshes the labels. A
 * text is looked up in the current table, then in the English one, and at last becomes its key's
 * name between marks. The remaining functions write months, numbers, dates and times, some through
 * the culture, some digit by digit into the caller's string.
 */
#include "content/texts/KVNLocalization.h"

#include <algorithm>

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "content/texts/LocalizationLanguageAsset.h"
#include "core/flow/KVNLogger.h"
#include "core/save/KVNPreferences.h"
#include "core/time/KVNCalendar.h"
#include "core/values/KVNTextFormat.h"
#include "device/KVNUtils.h"
#include "device/Phone.h"
#include "engine/Engine.h"
#include "engine/basics/Text.h"
#include "engine/text/Label.h"
#include "engine/text/SystemFonts.h"

namespace
{
using KVNLocalization::Language;
using KVNLocalization::SYSTEM_LANGUAGE_CODE;

constexpr const char* LANGUAGE_SAVE_KEY = "LANG";
constexpr const char* SUPPORTS_LOCALIZATION_KEY = "SupportsLocalization";
constexpr const char* DEBUG_LONGEST_CODE = "LONGEST";
constexpr const char* ENGLISH = "EN";

// The order matters: a device's locale takes the first entry whose code begins with its language,
// so "ZH-HANS" has to stand before "ZH-HANT" to be the usual Chinese. A font with a system
// language beside it is a family to look for on the device; one without is a file of the game.
constexpr auto LANGUAGES = std::to_array<Language>({
    {ENGLISH, "English"},
    {"DE", "German"},
    {"ES", "Spanish"},
    {"FR", "French"},
    {"IT", "Italian"},
    {"PT-BR", "Portuguese"},
    {"RU", "Russian", "fonts/Comfortaa-Bold.ttf"},
    // The four draw characters that they share each in their own way.
    {"KO", "Korean", "Noto Sans CJK KR", "ko"},
    {"JA", "Japanese", "Noto Sans CJK JP", "ja"},
    {"ZH-HANS", "Chinese Simplified", "Noto Sans CJK SC", "zh-cn"},
    {"ZH-HANT", "Chinese Traditional", "Noto Sans CJK TC", "zh-tw"},
});

/// From the device's "de_AT" or "zh-Hant" to the nearest language that the game speaks.
std::string ConvertVessaLocaleToLocalization(std::string_view locale)
{
    const std::string lowered = ToLower(locale);
    const std::vector<std::string_view> parts = SplitText(lowered, "-_");
    const auto names = [&](std::string_view part) { return std::ranges::count(parts, part) > 0; };
    if (parts.empty())
        return ENGLISH;
    // Script or region can ask for the traditional characters, but "hans" overrules the region:
    // "zh_TW" gives "ZH-HANT", while "zh-Hans-HK" goes on to the search below and gives "ZH-HANS".
    if (parts[0] == "zh" && !names("hans") && (names("hant") || names("tw") || names("hk") || names("mo")))
        return "ZH-HANT";
    // Only the first two letters of a code are compared, so "pt_PT" finds "PT-BR". "nl" finds
    // nothing and gives "EN".
    const auto found = std::ranges::find(
        LANGUAGES, parts[0], [](const Language& language) { return ToLower(language.code.substr(0, 2)); });
    return std::string(found == LANGUAGES.end() ? ENGLISH : found->code);
}

Culture CultureOf(const std::string& code)
{
    // The Chinese codes name a script and no country, so each gets a fixed culture. The other
    // languages are joined with the user's own country, so two players of one language may see
    // different formats.
    if (code.starts_with("ZH"))
        return Culture(code == "ZH-HANT" ? "zh-HK" : "zh-CN");
    return Culture(ToLower(code), KVNUtils::GetUserCountryCode(/*useLocaleOnly*/ true));
}

/// The standard font when there is no other with these letters.
FontPtr LoadFallbackFont(const Language& language, const LocalizationLanguageAsset& texts)
{
    const std::string font(language.fallbackFont);
    if (language.systemLanguage.empty())
        return Font::Load(font);
    // The search gets all texts of the language, since a font has to cover the letters that they
    // use and not merely bear the right name.
    const std::string found = SystemFonts::Find(std::string(language.systemLanguage), font, texts.allTexts());
    // UseItsLetters takes the standard font as the sign that nothing was found, and then falls
    // back to English.
    return found.empty() ? Font::Standard() : Font::Load(found);
}

// Callers pass the mode and not the language that came of it, so a saved "SYSTEM" still follows
// the device at later starts.
void RememberLanguage(const std::string& mode)
{
    Engine::instance().preferences().SetText(LANGUAGE_SAVE_KEY, mode);
    FlushPreferencesSoon();
}

/// The language of this run.
class Speaker
{
public:
    static Speaker& instance() { return Engine::instance().Service<Speaker>(); }

    Speaker()
    {
        languageWillChange.logMultipleSubscribes = languageChanged.logMultipleSubscribes = false;
        const std::string stored = Engine::instance().preferences().GetText(LANGUAGE_SAVE_KEY, SYSTEM_LANGUAGE_CODE);
        // Without support for localization the stored mode is passed over. The mode that Speak
        // settles on is then saved if it differs, so a stored "DE" becomes "EN" for good.
        Speak(KVNLocalization::IsLocalizationSupported() ? stored : ENGLISH);
        if (mode != stored)
            RememberLanguage(mode);
    }

    // Each step needs the one before: the mode gives the language, the language gives culture and
    // texts, and the letters come last because a missing font changes all three again. The mode
    // itself stays as wanted even when English has to step in.
    void Speak(std::string_view wantedMode)
    {
        mode = wantedMode == DEBUG_LONGEST_CODE ? SYSTEM_LANGUAGE_CODE : wantedMode;
        language = mode == SYSTEM_LANGUAGE_CODE ? LanguageOfSystem() : mode;
        culture = CultureOf(language);
        strings = language == ENGLISH ? english() : LocalizationLanguageAsset::Load(language);
        // For English there is nothing to fall back to, and english() has already logged the
        // failure. The table then stays null, which look-ups must bear.
        if (!strings && language != ENGLISH)
        {
            KVNLogger::LogWarning(FormatText(
                "Found nothing when loading the localization files for {0} language! Attempting to fallback to "
                "English.",
                language));
            FallBackToEnglish();
        }
        UseItsLetters();
    }

    /// Read when it is first needed, which in another language is hardly ever.
    const std::shared_ptr<const LocalizationLanguageAsset>& english()
    {
        // A failed load leaves this null, so the next call tries and logs again.
        if (!_english)
            _english = LocalizationLanguageAsset::Load(ENGLISH);
        if (!_english)
            KVNLogger::LogError(
                "Was not able to find the English Localization file for English! Localization is likely not "
                "initialized");
        return _english;
    }

    std::string mode, language;
    Culture culture;
    std::shared_ptr<const LocalizationLanguageAsset> strings;
    KVNEvent<> languageWillChange, languageChanged;

private:
    static std::string LanguageOfSystem()
    {
        std::string code = ConvertVessaLocaleToLocalization(Phone::instance().language);
        Console::Info("Converted System language to " + code);
        return code;
    }

    void UseItsLetters()
    {
        // The list outlives a change of language, so the former language's font must go before
        // another is added.
        Font::Fallbacks().clear();
        const auto known = std::ranges::find(LANGUAGES, language, &Language::code);
        // The table can be null only when the language is English, which has no fallback font.
        // This test therefore also guards the dereference below.
        if (known != LANGUAGES.end() && !known->fallbackFont.empty())
        {
            const FontPtr font = LoadFallbackFont(*known, *strings);
            if (font != Font::Standard())
                Font::Fallbacks().push_back(font);
            else
            {
                Console::Warning("The game speaks English: no font has all letters of " + std::string(known->name) +
                                 ". Noto Sans CJK would do.");
                FallBackToEnglish();
            }
        }
        // Must follow the choice of font, which may have changed the language: "JA" without a font
        // arrives here as "EN" and gives "en". "PT-BR" gives "pt".
        TextBlock::SetLanguage(ToLower(language.substr(0, 2)));
    }

    // Leaves the mode alone, so the player's choice isn't overwritten and gets another try at the
    // next start.
    void FallBackToEnglish()
    {
        language = ENGLISH;
        culture = Culture("en-GB");
        strings = english();
    }

    std::shared_ptr<const LocalizationLanguageAsset> _english;
};

/// Empty when there is no table or no such text in it.
std::string LookUp(const std::shared_ptr<const LocalizationLanguageAsset>& table, LocKey key)
{
    // A missing table, a missing text and a blank one all come out empty, so callers need a single
    // test before they turn to the next source.
    return table ? table->GetTranslation(key).value_or("") : "";
}

LocKey OfMonth(int month, const std::array<LocKey, 12>& keys)
{
    if (month < 1 || month > 12)
        throw std::invalid_argument(FormatText("Tried to get the name of an invalid month: {0}.", month));
    return keys[month - 1];
}

// Pads but doesn't cut: 5 adds "05", 123 adds "123".
void AppendTwoDigits(int number, std::string& text)
{
    if (number < 10)
        text += '0';
    KVNLocalization::NonAllocNumberString(number, text);
}
}  // namespace

std::span<const Language> KVNLocalization::GetSupportedLanguages()
{
    return LANGUAGES;
}

// Has to keep the order of GetSupportedLanguageCodes, two special entries and then the table, so
// that an index into one list fits the other.
std::vector<std::string> KVNLocalization::GetSupportedLanguageStrings()
{
    std::vector<std::string> names{"Use System Language", "DEBUG - Longest Language"};
    for (const Language& language : LANGUAGES)
        names.push_back(FormatText("{0} ({1})", language.name, language.code));
    return names;
}

std::vector<std::string> KVNLocalization::GetSupportedLanguageCodes()
{
    std::vector<std::string> codes{SYSTEM_LANGUAGE_CODE, DEBUG_LONGEST_CODE};
    for (const Language& language : LANGUAGES)
        codes.emplace_back(language.code);
    return codes;
}

// The locale is reduced to one of the game's codes first, and that code is saved as a choice of
// its own: after "de_AT" the mode is "DE" and no longer follows the device.
void KVNLocalization::SetLanguage(SystemLanguage language)
{
    SetLanguage(ConvertVessaLocaleToLocalization(language.locale));
}

void KVNLocalization::SetLanguage(std::string_view mode)
{
    Speaker& speaker = Speaker::instance();
    // Modes are compared, not languages. From "SYSTEM" to "DE" on a German device the whole change
    // runs, since what is saved differs.
    if (mode == speaker.mode)
        return;

    // Listeners to this event still find the old language and its texts; those to the second find
    // the new ones, with the labels already renewed. What is saved is the speaker's mode, not the
    // argument, because Speak may have replaced it.
    speaker.languageWillChange.Trigger();
    speaker.Speak(mode);
    RememberLanguage(speaker.mode);
    // Inactive labels are included, or a hidden screen could later open with texts in the former
    // language.
    for (Label* label : Engine::instance().world().root().GetComponentsInChildren<Label>(/*includeInactive*/ true))
        label->SayAgain();
    speaker.languageChanged.Trigger();
}

const std::string& KVNLocalization::currentLanguageMode()
{
    return Speaker::instance().mode;
}

const std::string& KVNLocalization::currentLoadedLanguage()
{
    return Speaker::instance().language;
}

bool KVNLocalization::IsLanguageEnglish()
{
    return currentLoadedLanguage() == ENGLISH;
}

const Culture& KVNLocalization::currentCulture()
{
    return Speaker::instance().culture;
}

KVNEvent<>& KVNLocalization::LanguageWillChange()
{
    return Speaker::instance().languageWillChange;
}

KVNEvent<>& KVNLocalization::LanguageChanged()
{
    return Speaker::instance().languageChanged;
}

bool KVNLocalization::IsLocalizationSupported()
{
    // Counts as supported until a preference says otherwise.
    return Engine::instance().preferences().GetInt(SUPPORTS_LOCALIZATION_KEY, 1) == 1;
}

void KVNLocalization::SetLocalizationSupported(bool isSupported)
{
    Engine::instance().preferences().SetInt(SUPPORTS_LOCALIZATION_KEY, isSupported);
    // Only preferences change here. The running Speaker keeps its language, as it reads both
    // values just once, when it is built. Switching support on also drops an earlier choice of
    // language in favour of the system's.
    RememberLanguage(isSupported ? SYSTEM_LANGUAGE_CODE : ENGLISH);
}

std::string KVNLocalization::GetTranslatedValue(LocKey key)
{
    const Speaker& speaker = Speaker::instance();
    // A null table is no reason to stop: LookUp makes it an empty text, and the English one takes
    // its place.
    if (!speaker.strings)
        KVNLogger::LogWarning("Current Language strings are not initialized: " + speaker.mode);
    std::string text = LookUp(speaker.strings, key);
    return text.empty() ? GetFallbackStringForEnvironment(key) : text;
}

std::string KVNLocalization::GetFallbackStringForEnvironment(LocKey key)
{
    return GetEnglishString(key);
}

std::string KVNLocalization::GetBadStringForEnvironment(std::string_view)
{
    return "";
}

std::shared_ptr<const LocalizationLanguageAsset> KVNLocalization::englishStrings()
{
    return Speaker::instance().english();
}

std::string KVNLocalization::GetEnglishString(LocKey key)
{
    const auto english = englishStrings();
    if (!english)
        KVNLogger::LogError("English strings are not initialized");
    std::string text = LookUp(english, key);
    // This ends the chain of look-ups and is never empty, so a lacking text shows up on the screen
    // under its key's name.
    return text.empty() ? FormatText("{0}_{1}_{0}", "$$$", GetKeyName(key)) : text;
}

LocKey KVNLocalization::GetMonthLocKey(int month)
{
    using enum LocKey;
    return OfMonth(month, {KVN_JANUARY, KVN_FEBRUARY, KVN_MARCH, KVN_APRIL, KVN_MAY, KVN_JUNE, KVN_JULY, KVN_AUGUST,
                              KVN_SEPTEMBER, KVN_OCTOBER, KVN_NOVEMBER, KVN_DECEMBER});
}

LocKey KVNLocalization::GetMonthAbbrevLocKey(int month)
{
    using enum LocKey;
    return OfMonth(month, {KVN_JANUARY_ABBREVIATION, KVN_FEBRUARY_ABBREVIATION, KVN_MARCH_ABBREVIATION,
                              KVN_APRIL_ABBREVIATION, KVN_MAY_ABBREVIATION, KVN_JUNE_ABBREVIATION,
                              KVN_JULY_ABBREVIATION, KVN_AUGUST_ABBREVIATION, KVN_SEPTEMBER_ABBREVIATION,
                              KVN_OCTOBER_ABBREVIATION, KVN_NOVEMBER_ABBREVIATION, KVN_DECEMBER_ABBREVIATION});
}

std::string KVNLocalization::GetMonthName(int month, bool titleCase)
{
    const std::string name = Get(GetMonthLocKey(month));
    return titleCase ? currentCulture().ToTitleCase(name) : name;
}

std::string KVNLocalization::GetMonthAbbreviation(int month)
{
    return Get(GetMonthAbbrevLocKey(month));
}

std::string KVNLocalization::GetWrittenOutFormForInt(int number, bool lowerCase)
{
    using enum LocKey;
    // The index of a word is its number, so the order must stay as it is. 20 is the last with a
    // word; 21 and numbers below zero come back as digits.
    static constexpr std::array WORDS = {VYK_NUMBER_STRING_ZERO, VYK_NUMBER_STRING_ONE, VYK_NUMBER_STRING_TWO,
        VYK_NUMBER_STRING_THREE, VYK_NUMBER_STRING_FOUR, VYK_NUMBER_STRING_FIVE, VYK_NUMBER_STRING_SIX,
        VYK_NUMBER_STRING_SEVEN, VYK_NUMBER_STRING_EIGHT, VYK_NUMBER_STRING_NINE, VYK_NUMBER_STRING_TEN,
        VYK_NUMBER_STRING_ELEVEN, VYK_NUMBER_STRING_TWELVE, VYK_NUMBER_STRING_THIRTEEN, VYK_NUMBER_STRING_FOURTEEN,
        VYK_NUMBER_STRING_FIFTEEN, VYK_NUMBER_STRING_SIXTEEN, VYK_NUMBER_STRING_SEVENTEEN, VYK_NUMBER_STRING_EIGHTEEN,
        VYK_NUMBER_STRING_NINETEEN, VYK_NUMBER_STRING_TWENTY};
    if (number < 0 || number >= std::ssize(WORDS))
        return std::to_string(number);
    const std::string word = Get(WORDS[number]);
    return lowerCase ? currentCulture().ToLower(word) : word;
}

std::string KVNLocalization::ToPercent(double share, int decimals)
{
    return currentCulture().Percent(share, decimals);
}

std::string KVNLocalization::FormatDateToMoreFriendlyDisplay(const KVNDateTime& date)
{
    // The culture's full name is compared, so English in any other country takes that culture's
    // own short date.
    if (currentCulture().name() == "en-US")
        return ToShortDateStringNoLeadingZero(date);
    return currentCulture().ShortDate(date.year(), date.month(), date.day());
}

std::string KVNLocalization::FormatDayAndTime(const KVNDateTime& date)
{
    // The culture takes a point in time, so the date passes through its seconds since the epoch.
    return currentCulture().DayAndTime(std::chrono::sys_seconds(std::chrono::seconds(SecondsSinceEpoch(date))));
}

std::string KVNLocalization::ToTimeString(int seconds)
{
    // Minutes don't turn into hours: 3725 fills the text's places with 62 and 5.
    return Format(LocKey::VYK_TIME_VALUE_MINUTES, seconds / 60, seconds % 60);
}

// Starts the caller's string afresh, so a clock can hand in the same one each time and reuse its
// memory. Minutes run on past 59: 3725 gives "62:05".
void KVNLocalization::ToTimeString(int seconds, std::string& text)
{
    seconds = std::max(seconds, 0);
    text.clear();
    NonAllocNumberString(seconds / 60, text);
    text += ':';
    AppendTwoDigits(seconds % 60, text);
}

// Adds to the text without clearing it. 3725 gives 1 hour, then 125 / 60 = 2 minutes, then 5
// seconds: "01:02:05". Hours may take more than two digits: 360000 gives "100:00:00".
void KVNLocalization::AppendTimeStringHours(int seconds, std::string& text)
{
    seconds = std::max(seconds, 0);
    AppendTwoDigits(seconds / 3600, text);
    text += ':';
    AppendTwoDigits(seconds % 3600 / 60, text);
    text += ':';
    AppendTwoDigits(seconds % 60, text);
}

void KVNLocalization::NonAllocNumberString(int number, std::string& text)
{
    number = std::max(number, 0);
    // The higher digits are written first by recursion: 305 calls itself with 30, which calls
    // itself with 3, and on the way back "3", "0" and "5" are added.
    if (number > 9)
        NonAllocNumberString(number / 10, text);
    text += GetStringForDigit(number % 10);
}

std::string_view KVNLocalization::GetStringForDigit(int digit)
{
    constexpr std::string_view DIGITS = "0123456789";
    // The view points into a literal, so it stays valid after the call. Digits out of range share
    // index 0 with zero itself.
    return DIGITS.substr(digit > 0 && digit < 10 ? digit : 0, 1);
}

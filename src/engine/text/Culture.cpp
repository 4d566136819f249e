/*
 * Writes numbers, dates and capitals through ICU by the rules of one language and country. What
 * ICU needs for numbers and dates is built in rules() on the first call that needs it, for the
 * locale that FindLocale settles on; copies of a Culture made after that share it. Numbers go
 * through one prepared formatter and dates through Write, while changes of case need only the
 * language and work on the words between tags.
 */
#include "engine/text/Culture.h"

#include <unicode/datefmt.h>
#include <unicode/numberformatter.h>
#include <unicode/timezone.h>

namespace
{
std::string ToUtf8(const icu::UnicodeString& text)
{
    std::string bytes;
    return text.toUTF8String(bytes);
}

bool IsKnown(const icu::Locale& locale)
{
    for (int index = 0; index < uloc_countAvailable(); ++index)
        if (std::string_view(uloc_getAvailable(index)) == locale.getName())
            return true;
    return false;
}

icu::Locale FindLocale(const std::string& language, const std::string& country)
{
    // ICU knows bare languages too, but one of those would leave the name as "de-", without a
    // country.
    if (const icu::Locale wanted(language.c_str(), country.c_str()); !country.empty() && IsKnown(wanted))
        return wanted;
    icu::Locale likely(language.c_str());
    UErrorCode status = U_ZERO_ERROR;
    // Turns "de" into "de_Latn_DE"; of that only language and country are kept.
    likely.addLikelySubtags(status);
    return {likely.getLanguage(), likely.getCountry()};
}

template <class Change>
std::string ChangeOutsideTags(std::string_view text, Change change)
{
    std::string changed;
    while (!text.empty())
    {
        // The tag begins at the last '<' before the '>', so in "1 < 2 <b>" only "<b>" is a tag and
        // "1 < 2 " counts as words. Without a complete tag the whole rest is words.
        const std::size_t tagEnd = text.find('>', text.find('<'));
        const std::size_t tagStart = tagEnd == text.npos ? text.size() : text.rfind('<', tagEnd);
        const std::size_t next = tagEnd == text.npos ? text.size() : tagEnd + 1;
        icu::UnicodeString words = icu::UnicodeString::fromUTF8(text.substr(0, tagStart));
        change(words);
        changed += ToUtf8(words);
        changed += text.substr(tagStart, next - tagStart);
        text.remove_prefix(next);
    }
    return changed;
}
}  // namespace

struct Culture::Rules
{
    // The members below are made from it, so it has to stay the first.
    icu::Locale locale;
    std::string name = std::string(locale.getLanguage()) + "-" + locale.getCountry();
    icu::number::LocalizedNumberFormatter numbers = icu::number::NumberFormatter::withLocale(locale);
};

Culture::Culture(std::string language, std::string country) : language(std::move(language)), country(std::move(country))
{
}

const Culture::Rules& Culture::rules() const
{
    if (!_rules)
        _rules = std::make_shared<Rules>(FindLocale(language, country));
    return *_rules;
}

const std::string& Culture::name() const
{
    return rules().name;
}

std::string Culture::EnglishLanguageName() const
{
    icu::UnicodeString text;
    return ToUtf8(icu::Locale(language.c_str()).getDisplayLanguage(icu::Locale::getEnglish(), text));
}

std::string Culture::Number(std::int64_t number) const
{
    // Below this there are no thousands to set apart, so small numbers don't cause the rules to be
    // built.
    constexpr int SAME_EVERYWHERE = 1000;
    if (number >= 0 && number < SAME_EVERYWHERE)
        return std::to_string(number);
    UErrorCode status = U_ZERO_ERROR;
    return ToUtf8(rules().numbers.formatInt(number, status).toString(status));
}

std::string Culture::Decimal(double number, int decimals) const
{
    UErrorCode status = U_ZERO_ERROR;
    // Half goes up: 0.125 with two decimals becomes 0.13, where ICU by itself would round to the
    // even 0.12.
    const auto rounded =
        rules().numbers.precision(icu::number::Precision::fixedFraction(decimals)).roundingMode(UNUM_ROUND_HALFUP);
    return ToUtf8(rounded.formatDouble(number, status).toString(status));
}

std::string Culture::Percent(double share, int decimals) const
{
    return Decimal(share * 100, decimals) + "%";
}

std::string Culture::ShortDate(int year, int month, int day) const
{
    // Midnight in GMT, the zone in which Write formats, so the day can't shift.
    return Write(std::chrono::sys_days(std::chrono::year(year) / month / day), "yMd");
}

std::string Culture::DayAndTime(std::chrono::sys_seconds time) const
{
    // The letters only name the fields; ICU puts them in the locale's order, and j picks its usual
    // clock of 12 or 24 hours.
    std::string text = Write(time, "MMMMdjm");
    // The first is the only day that French counts as an ordinal.
    if (name().starts_with("fr") && text.starts_with("1 "))
        text.insert(1, "er");
    return text;
}

std::string Culture::Write(std::chrono::sys_seconds time, const char* fields) const
{
    UErrorCode status = U_ZERO_ERROR;
    const std::unique_ptr<icu::DateFormat> format(
        icu::DateFormat::createInstanceForSkeleton(fields, rules().locale, status));
    if (!format)
        throw std::runtime_error(std::string("Dates can't be written: ") + u_errorName(status));
    // Otherwise ICU would move the time into the zone of the machine.
    format->setTimeZone(*icu::TimeZone::getGMT());
    icu::UnicodeString text;
    return ToUtf8(format->format(std::chrono::duration<UDate, std::milli>(time.time_since_epoch()).count(), text));
}

std::string Culture::ToUpper(std::string_view text) const
{
    // The language matters: a Turkish i becomes İ.
    return ChangeOutsideTags(text, [&](icu::UnicodeString& words) { words.toUpper(language.c_str()); });
}

std::string Culture::ToLower(std::string_view text) const
{
    return ChangeOutsideTags(text, [&](icu::UnicodeString& words) { words.toLower(language.c_str()); });
}

std::string Culture::ToTitleCase(std::string_view text) const
{
    return ChangeOutsideTags(text, [&](icu::UnicodeString& words) { words.toTitle(nullptr, language.c_str()); });
}

#pragma once

#include <chrono>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

/// How people of one language and country write numbers, dates and capitals. Costs nothing until it is first asked.
class Culture
{
public:
    /// "de" and "AT", or "pt-BR" and anything. Where nobody speaks the language in that country, it is written as in
    /// the country where most do.
    explicit Culture(std::string language = "en", std::string country = "");

    /// "de-AT"
    const std::string& name() const;
    /// "German"
    std::string EnglishLanguageName() const;

    /// With its thousands set apart: "12,345".
    std::string Number(std::int64_t number) const;
    /// "1,234.50"
    std::string Decimal(double number, int decimals) const;
    /// "12.5%" for 0.125: the sign follows the number at once.
    std::string Percent(double share, int decimals) const;
    /// In digits, with the whole year.
    std::string ShortDate(int year, int month, int day) const;
    /// "March 13 at 6:00 PM"
    std::string DayAndTime(std::chrono::sys_seconds time) const;

    // Tags stay as they are.
    std::string ToUpper(std::string_view text) const;
    std::string ToLower(std::string_view text) const;
    /// Every word begins with a capital.
    std::string ToTitleCase(std::string_view text) const;

private:
    struct Rules;
    const Rules& rules() const;
    std::string Write(std::chrono::sys_seconds time, const char* fields) const;

    std::string language, country;
    mutable std::shared_ptr<const Rules> _rules;
};

/*
 * Answers questions about dates: limits of months and years, week numbers, short texts, and counts
 * since 1970. The functions keep no state, and the epoch is the only object they share. Timestamps
 * in seconds or milliseconds pass through one range check before they become local time. The week
 * functions call each other: a day before its year's first week is answered by asking for the last
 * day of the year before.
 */
#include "core/time/KVNCalendar.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <stdexcept>

#include "core/flow/KVNLogger.h"
#include "core/values/KVNNumberText.h"

namespace
{
const KVNDateTime& Epoch()
{
    static const KVNDateTime epoch(1970, 1, 1, {}, KVNDateTime::Kind::Utc);
    return epoch;
}

/// In the player's local time.
KVNDateTime AddToUtc(const KVNDateTime& start, double seconds)
{
    constexpr double FARTHEST = 3e11;  // beyond the calendar both ways, and still a number that fits
    // Written as a negation so that NaN, for which every comparison is false, is refused too. It
    // must come before the rounding, whose result is unspecified for a number that doesn't fit.
    if (!(std::abs(seconds) < FARTHEST))
        throw std::out_of_range("A date lies outside the calendar");
    return (start + std::chrono::milliseconds(std::llround(seconds * 1000))).ToLocalTime();
}

template <class Unit>
std::int64_t CountSinceEpoch(KVNDateTime date)
{
    // The cast cuts toward zero, so noon on December 31, 1969 is day 0 and not day -1.
    return std::chrono::duration_cast<Unit>(date - Epoch()).count();
}

int TakeNumber(std::string_view& text, char splitChar)
{
    const std::size_t end = text.find(splitChar);
    const std::optional<int> number = ParseInteger<int>(text.substr(0, end));
    if (!number)
        throw std::invalid_argument("a number is missing");
    // Drops the number and its separator, so repeated calls walk through the text: "3/7/2024"
    // leaves "7/2024". Without a separator the whole text was the number, and nothing remains.
    text = end == std::string_view::npos ? "" : text.substr(end + 1);
    return *number;
}
}  // namespace

KVNDateTime GetFirstDayOfMonth(KVNDateTime date)
{
    return KVNDateTime(date.year(), date.month(), 1, {}, date.kind()).Date();
}

KVNDateTime GetLastDayOfMonth(KVNDateTime date)
{
    return GetFirstDayOfMonth(date) + std::chrono::days(GetDaysInMonth(date) - 1);
}

KVNDateTime GetFirstDayOfYear(KVNDateTime date)
{
    return KVNDateTime(date.year(), 1, 1, {}, date.kind()).Date();
}

KVNDateTime GetLastDayOfYear(KVNDateTime date)
{
    return KVNDateTime(date.year(), 12, 31, {}, date.kind()).Date();
}

int GetDaysInMonth(KVNDateTime date)
{
    // The calendar of the standard library knows leap years: February has 29 days in 2024 and 28
    // in 2023.
    const auto last = std::chrono::year(date.year()) / date.month() / std::chrono::last;
    return static_cast<int>(unsigned(last.day()));
}

KVNDateTime AddMonths(KVNDateTime date, int months)
{
    // Counting January as 0 lets division and remainder carry the year. January 2024 plus one
    // month is 24289, which is year 2024, remainder 1, so February.
    const int sinceYearZero = date.year() * 12 + date.month() - 1 + months;
    const KVNDateTime first(sinceYearZero / 12, sinceYearZero % 12 + 1, 1, date.TimeOfDay(), date.kind());
    // Starts from the first because the wanted day may not exist. For January 31 the smaller of 31
    // and 29 is taken, and 28 days after February 1, 2024 is February 29.
    return first + std::chrono::days(std::min(date.day(), GetDaysInMonth(first)) - 1);
}

KVNDateTime WithoutZone(KVNDateTime date)
{
    // Only the ticks are handed over, so the kind falls back to the constructor's default and no
    // time is converted.
    return KVNDateTime(date.ticks());
}

int GetMonthDifference(KVNDateTime date1, KVNDateTime date2)
{
    // Days don't count: January 31 and February 1 are one month apart.
    return std::abs((date2.year() - date1.year()) * 12 + date2.month() - date1.month());
}

KVNDateTime FindNextDayAfterDate(KVNDateTime date, std::chrono::weekday day)
{
    // The difference of two weekdays is 0 to 6 and never negative. From Friday to Monday it is 3,
    // and only 0 needs replacing.
    const std::chrono::days distance = day - date.weekday();
    return date + (distance.count() == 0 ? std::chrono::days(7) : distance);
}

KVNDateTime FindNextDayAfterToday(std::chrono::weekday day)
{
    return FindNextDayAfterDate(KVNDateTime::Today(), day);
}

std::chrono::weekday GetDayOfWeekBefore(std::chrono::weekday day)
{
    // Wraps around: the day before Sunday is Saturday.
    return day - std::chrono::days(1);
}

int GetWeekOfYear(KVNDateTime date, CalendarWeekRule rule, std::chrono::weekday firstDayOfWeek)
{
    const KVNDateTime newYear = GetFirstDayOfYear(date);
    const int daysIntoYear = static_cast<int>(std::chrono::floor<std::chrono::days>(date - newYear).count());
    // How many days of January 1's week lie in the old year, 0 to 6. The rest of that week, 1 to 7
    // days, lies in the new one.
    const int daysIntoWeek = static_cast<int>((newYear.weekday() - firstDayOfWeek).count());
    const int daysInNewYear = 7 - daysIntoWeek;
    // A week that lies wholly in the new year is the first by every rule.
    const bool isFirstWeek = rule == CalendarWeekRule::FirstDay || daysInNewYear == 7 ||
                             (rule == CalendarWeekRule::FirstFourDayWeek && daysInNewYear >= 4);
    // With Monday first and the four-day rule, 2021 begins on a Friday: 4 days are old, 3 new, so
    // that week isn't the first. January 3 gives (2 + 4) / 7 = 0 and takes the last week of 2020,
    // which is 53. January 4 gives week 1. The step back happens once at most, as December 31 is
    // at least 364 days into its year and never yields 0.
    const int week = (daysIntoYear + daysIntoWeek) / 7 + (isFirstWeek ? 1 : 0);
    // The calendar has no year before the first.
    return week > 0 || date.year() == 1 ? std::max(week, 1)
                                        : GetTotalNumberOfWeeksInYear(date.year() - 1, rule, firstDayOfWeek);
}

int GetTotalNumberOfWeeksInYear(int year, CalendarWeekRule rule, std::chrono::weekday firstDayOfWeek)
{
    return GetWeekOfYear(KVNDateTime(year, 12, 31), rule, firstDayOfWeek);
}

KVNDateTime GetStartDateForWeekOfYear(int weekNumber, int year)
{
    const KVNDateTime newYear(year, 1, 1);
    // Numbers below 1 count as 1, those above 54 as 54.
    const int weeks = std::clamp(weekNumber - 1, 0, 53);
    // Sunday is encoded as 0. January 1, 2024 is a Monday, so week 1 starts 6 days later, on
    // January 7. In 2023 it is itself a Sunday, and the week starts on January 8.
    return newYear + std::chrono::days(7 * weeks + 7 - static_cast<int>(newYear.weekday().c_encoding()));
}

KVNDateTime DateFromMonthDayYearString(std::string_view text, char splitChar)
{
    if (text.empty())
        return {};
    try
    {
        // Declarations run from left to right, which the order of the numbers depends on. Calls
        // among the constructor's arguments could run in any order.
        const int month = TakeNumber(text, splitChar), day = TakeNumber(text, splitChar);
        const int year = TakeNumber(text, splitChar);
        return KVNDateTime(year, month, day);
    }
    catch (const std::logic_error& problem)
    {
        KVNLogger::LogErrorFormat("Error parsing Date String: {0}", problem.what());
        return {};
    }
}

std::string ToMonthDayYearString(KVNDateTime date)
{
    return FormatText("{0}/{1}/{2}", date.month(), date.day(), date.year());
}

std::string ToShortDateStringNoLeadingZero(KVNDateTime date, std::string_view dateSeparator)
{
    return FormatText("{0}{3}{1}{3}{2:D2}", date.month(), date.day(), date.year() % 100, dateSeparator);
}

std::string GetUserFriendlyTimeString(int secondsCount)
{
    // Hours appear once the minutes reach 60: 3599 gives "59:59" and 3600 "1:00:00".
    const int minutes = secondsCount / 60, seconds = secondsCount % 60;
    if (std::abs(minutes) < 60)
        return FormatText("{0}:{1:D2}", minutes, seconds);
    return FormatText("{0}:{1:D2}:{2:D2}", minutes / 60, minutes % 60, seconds);
}

KVNDateTime DateFromUnixTimestamp(double seconds)
{
    return AddToUtc(Epoch(), seconds);
}

KVNDateTime DateFromJavaTimestamp(std::int64_t milliseconds)
{
    // Converted before dividing, so the fraction survives: 1500 becomes 1.5 seconds.
    return DateFromUnixTimestamp(static_cast<double>(milliseconds) / 1000);
}

KVNDateTime DateFromTimeIntervalSinceReferenceDate(double seconds)
{
    return AddToUtc(KVNDateTime(2001, 1, 1, {}, KVNDateTime::Kind::Utc), seconds);
}

std::int64_t MillisecondsSinceEpoch(KVNDateTime date)
{
    return CountSinceEpoch<std::chrono::milliseconds>(date);
}

std::int64_t SecondsSinceEpoch(KVNDateTime date)
{
    return CountSinceEpoch<std::chrono::seconds>(date);
}

std::int64_t MinutesSinceEpoch(KVNDateTime date)
{
    return CountSinceEpoch<std::chrono::minutes>(date);
}

std::int64_t HoursSinceEpoch(KVNDateTime date)
{
    return CountSinceEpoch<std::chrono::hours>(date);
}

std::int64_t DaysSinceEpoch(KVNDateTime date)
{
    return CountSinceEpoch<std::chrono::days>(date);
}

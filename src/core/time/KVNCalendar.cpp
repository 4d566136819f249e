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

int TakeNumber(std::string_view& text)
{
    const std::size_t end = text.find('/');
    const std::optional<int> number = ParseInteger<int>(text.substr(0, end));
    if (!number)
        throw std::invalid_argument("a number is missing");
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

int GetDaysInMonth(KVNDateTime date)
{
    const auto last = std::chrono::year(date.year()) / date.month() / std::chrono::last;
    return static_cast<int>(unsigned(last.day()));
}

KVNDateTime AddMonths(KVNDateTime date, int months)
{
    const int sinceYearZero = date.year() * 12 + date.month() - 1 + months;
    const KVNDateTime first(sinceYearZero / 12, sinceYearZero % 12 + 1, 1, date.TimeOfDay(), date.kind());
    return first + std::chrono::days(std::min(date.day(), GetDaysInMonth(first)) - 1);
}

KVNDateTime WithoutZone(KVNDateTime date)
{
    return KVNDateTime(date.ticks());
}

int GetMonthDifference(KVNDateTime date1, KVNDateTime date2)
{
    return std::abs((date2.year() - date1.year()) * 12 + date2.month() - date1.month());
}

KVNDateTime FindNextDayAfterDate(KVNDateTime date, std::chrono::weekday day)
{
    const std::chrono::days distance = day - date.weekday();
    return date + (distance.count() == 0 ? std::chrono::days(7) : distance);
}

KVNDateTime DateFromMonthDayYearString(std::string_view text)
{
    if (text.empty())
        return {};
    try
    {
        const int month = TakeNumber(text), day = TakeNumber(text), year = TakeNumber(text);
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

std::string ToShortDateStringNoLeadingZero(KVNDateTime date)
{
    return FormatText("{0}/{1}/{2:D2}", date.month(), date.day(), date.year() % 100);
}

KVNDateTime DateFromUnixTimestamp(double seconds)
{
    constexpr double FARTHEST = 3e11;  // beyond the calendar both ways, and still a number that fits
    if (!(std::abs(seconds) < FARTHEST))
        throw std::out_of_range("A date lies outside the calendar");
    const std::chrono::milliseconds sinceEpoch(std::llround(seconds * 1000));
    return (Epoch() + sinceEpoch).ToLocalTime();
}

std::int64_t SecondsSinceEpoch(KVNDateTime date)
{
    return std::chrono::duration_cast<std::chrono::seconds>(date - Epoch()).count();
}

std::int64_t MillisecondsSinceEpoch(KVNDateTime date)
{
    return std::chrono::duration_cast<std::chrono::milliseconds>(date - Epoch()).count();
}

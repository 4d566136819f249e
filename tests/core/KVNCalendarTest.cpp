/*
 * Checks calendar arithmetic, date texts, epoch conversion and week numbers, and then periods of
 * the year that recur and Roman numerals. The cases sit where such arithmetic tends to slip: leap
 * days, the turn of the year, rounding and values beyond the supported years. Unreadable date
 * texts give the default date, whereas timestamps out of range throw.
 */
#include "core/time/KVNCalendar.h"

#include <cmath>

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "core/time/KVNEventPeriod.h"
#include "core/values/KVNRomanNumeral.h"

using namespace std::chrono_literals;

TEST(Calendar, CountsMonthsAndDays)
{
    const KVNDateTime monday(2024, 2, 5, 13h);
    EXPECT_EQ(GetFirstDayOfMonth(monday), KVNDateTime(2024, 2, 1));
    EXPECT_EQ(GetLastDayOfMonth(monday), KVNDateTime(2024, 2, 29));
    // February has no 31st, so the day is cut to the 29th while the hour stays.
    EXPECT_EQ(AddMonths(KVNDateTime(2024, 3, 31, 8h), -1), KVNDateTime(2024, 2, 29, 8h));
    EXPECT_EQ(AddMonths(monday, -14), KVNDateTime(2022, 12, 5, 13h));
    // Only year and month count: 12 + 2 - 12 = 2, although just 36 days lie between the dates.
    EXPECT_EQ(GetMonthDifference(monday, KVNDateTime(2023, 12, 31)), 2);
    // The search starts on the following day, so asking for a Monday on a Monday gives the one a
    // week later.
    EXPECT_EQ(FindNextDayAfterDate(monday, std::chrono::Monday), KVNDateTime(2024, 2, 12, 13h));
    EXPECT_EQ(FindNextDayAfterDate(monday, std::chrono::Sunday), KVNDateTime(2024, 2, 11, 13h));
    EXPECT_EQ(FindNextDayAfterDate(KVNDateTime(2024, 2, 10), std::chrono::Sunday), KVNDateTime(2024, 2, 11));
}

TEST(Calendar, ReadsAndWritesDatesForServers)
{
    EXPECT_EQ(DateFromMonthDayYearString("12/31/2023"), KVNDateTime(2023, 12, 31));
    EXPECT_EQ(ToShortDateStringNoLeadingZero(KVNDateTime(2009, 3, 7)), "3/7/09");
    EXPECT_EQ(DateFromMonthDayYearString(""), KVNDateTime());
    ConsoleWatch::ExpectError("Error parsing Date String: ");
    for (const char* broken : {"31/12/2023", "12/31", "a/b/c", "2/30/2024", "1/1/99999999999"})
        EXPECT_EQ(DateFromMonthDayYearString(broken), KVNDateTime()) << broken;
}

TEST(Calendar, CountsFromTheEpoch)
{
    const KVNDateTime epoch(1970, 1, 1);
    EXPECT_EQ(SecondsSinceEpoch(epoch + 1999ms), 1);
    // Half a second before the epoch is cut towards zero and does not become -1.
    EXPECT_EQ(SecondsSinceEpoch(epoch - 500ms), 0);
    EXPECT_EQ(MillisecondsSinceEpoch(epoch + 1999ms), 1999);
    // Rounded to whole milliseconds, 1.9996 s is 2000 ms.
    EXPECT_EQ(DateFromUnixTimestamp(1.9996).ToUniversalTime(), epoch + 2s);
    // The first two lie before year 1 and after year 9999. NaN fails every ordered comparison, so
    // a range check has to be phrased to reject it too.
    for (const double broken : {-1e11, 2.9e11, 1e300, std::nan("")})
        EXPECT_THROW(DateFromUnixTimestamp(broken), std::out_of_range) << broken;
}

TEST(Calendar, CountsWeeks)
{
    struct Case
    {
        KVNDateTime date;
        int firstDay, firstFullWeek, firstFourDayWeek;
    };
    // Early January can carry the last week number of the year before: 1 January 2021 shares its
    // week with four days of 2020. The reverse does not happen: 31 December 2019 stays in week 53
    // although five days of its week fall in 2020.
    const Case cases[] = {
        {{2021, 1, 1}, 1, 52, 53},  // a Friday
        {{2021, 1, 4}, 2, 1, 1},
        {{2024, 1, 1}, 1, 1, 1},  // a Monday
        {{2024, 12, 31}, 53, 53, 53},
        {{2019, 12, 31}, 53, 52, 53},  // a Tuesday
        {{2020, 1, 5, 23h}, 1, 52, 1},
    };
    for (const auto& [date, firstDay, firstFullWeek, firstFourDayWeek] : cases)
    {
        SCOPED_TRACE(ToMonthDayYearString(date));
        EXPECT_EQ(GetWeekOfYear(date, CalendarWeekRule::FirstDay, std::chrono::Monday), firstDay);
        EXPECT_EQ(GetWeekOfYear(date, CalendarWeekRule::FirstFullWeek, std::chrono::Monday), firstFullWeek);
        EXPECT_EQ(GetWeekOfYear(date, CalendarWeekRule::FirstFourDayWeek, std::chrono::Monday), firstFourDayWeek);
    }
    EXPECT_EQ(GetTotalNumberOfWeeksInYear(2020, CalendarWeekRule::FirstDay, std::chrono::Sunday), 53);
    // Counting starts at the first Sunday after 1 January, so in 2023 week 1 starts on the 8th and
    // week 2 on the 15th.
    EXPECT_EQ(GetStartDateForWeekOfYear(1, 2024), KVNDateTime(2024, 1, 7));
    EXPECT_EQ(GetStartDateForWeekOfYear(2, 2023), KVNDateTime(2023, 1, 15)) << "January 1 was a Sunday";
    EXPECT_EQ(GetDayOfWeekBefore(std::chrono::Sunday), std::chrono::Saturday);
}

TEST(Calendar, ShowsMinutesAndHours)
{
    for (const auto& [seconds, text] : {std::pair(59, "0:59"), {3599, "59:59"}, {3600, "1:00:00"}, {3661, "1:01:01"}})
        EXPECT_EQ(GetUserFriendlyTimeString(seconds), text);
}

TEST(KVNEventPeriod, MaySpanTheNewYear)
{
    using enum KVNMonth;
    KVNEventPeriod winter(December, 15, January, 10);
    // Cuts a hole into the period: its days count as outside unless the caller ignores embedded
    // periods.
    winter.AddEmbeddedPeriod({December, 24, December, 26});
    const std::pair<KVNDayMonth, bool> days[] = {{{14, December}, false}, {{20, December}, true},
        {{25, December}, false}, {{1, January}, true}, {{10, January}, true}, {{11, January}, false}};
    for (const auto& [day, isInside] : days)
        EXPECT_EQ(winter.ContainsDayMonth(day), isInside) << day.day << "." << day.month;
    EXPECT_TRUE(winter.ContainsDate(KVNDateTime(2024, 12, 25), /*ignoreEmbeddedPeriods*/ true));
    // Both ends lie between 15 December and 10 January, but the range starts in the hole.
    EXPECT_FALSE(winter.ContainsEventPeriod({December, 25, January, 2}));

    // A January date belongs to the period that began the December before; a date outside gives 1.
    EXPECT_EQ(winter.GetStartYearForDate(KVNDateTime(2025, 1, 5)), 2024);
    EXPECT_EQ(winter.GetStartYearForDate(KVNDateTime(2024, 12, 20)), 2024);
    EXPECT_EQ(winter.GetStartYearForDate(KVNDateTime(2025, 2, 1)), 1);
    // 29 February must not slide onto 1 March, as it would when counted in a year without a leap
    // day.
    EXPECT_FALSE(KVNEventPeriod(March, 1, March, 31).ContainsDayMonth({29, February}));
}

TEST(RomanNumeral, FollowsTheRomans)
{
    for (const auto& [number, roman] : {std::pair(0u, ""), {4, "IV"}, {1994, "MCMXCIV"}, {4000, "MMMM"}})
        EXPECT_EQ(ToRomanNumeral(number), roman);
    EXPECT_EQ(ToRomanNumeral(-9), "-IX");
}

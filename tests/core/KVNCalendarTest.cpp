#include "core/time/KVNCalendar.h"

#include <cmath>

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "core/values/KVNRomanNumeral.h"

using namespace std::chrono_literals;

TEST(Calendar, CountsMonthsAndDays)
{
    const KVNDateTime monday(2024, 2, 5, 13h);
    EXPECT_EQ(GetFirstDayOfMonth(monday), KVNDateTime(2024, 2, 1));
    EXPECT_EQ(GetLastDayOfMonth(monday), KVNDateTime(2024, 2, 29));
    EXPECT_EQ(AddMonths(KVNDateTime(2024, 3, 31, 8h), -1), KVNDateTime(2024, 2, 29, 8h));
    EXPECT_EQ(AddMonths(monday, -14), KVNDateTime(2022, 12, 5, 13h));
    EXPECT_EQ(GetMonthDifference(monday, KVNDateTime(2023, 12, 31)), 2);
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
    EXPECT_EQ(SecondsSinceEpoch(epoch - 500ms), 0);
    EXPECT_EQ(MillisecondsSinceEpoch(epoch + 1999ms), 1999);
    EXPECT_EQ(DateFromUnixTimestamp(1.9996).ToUniversalTime(), epoch + 2s);
    for (const double broken : {-1e11, 2.9e11, 1e300, std::nan("")})
        EXPECT_THROW(DateFromUnixTimestamp(broken), std::out_of_range) << broken;
}

TEST(RomanNumeral, FollowsTheRomans)
{
    for (const auto& [number, roman] : {std::pair(0u, ""), {4, "IV"}, {1994, "MCMXCIV"}, {4000, "MMMM"}})
        EXPECT_EQ(ToRomanNumeral(number), roman);
    EXPECT_EQ(ToRomanNumeral(-9), "-IX");
}

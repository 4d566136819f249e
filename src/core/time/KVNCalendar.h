#pragma once

#include <string>
#include <string_view>

#include "core/time/KVNDateTime.h"
#include "core/time/KVNMonth.h"

// What calendars, reminders and servers want to know of a date.

KVNDateTime GetFirstDayOfMonth(KVNDateTime date);
KVNDateTime GetLastDayOfMonth(KVNDateTime date);
KVNDateTime GetFirstDayOfYear(KVNDateTime date);
KVNDateTime GetLastDayOfYear(KVNDateTime date);
int GetDaysInMonth(KVNDateTime date);
/// A day that the other month doesn't have becomes its last one.
KVNDateTime AddMonths(KVNDateTime date, int months);
/// As the clock on the wall read. Stored like this, it reads the same in every time zone.
KVNDateTime WithoutZone(KVNDateTime date);
/// From the month of one date to that of the other, whichever is earlier.
int GetMonthDifference(KVNDateTime date1, KVNDateTime date2);

/// A week later when it is that day already.
KVNDateTime FindNextDayAfterDate(KVNDateTime date, std::chrono::weekday day);
KVNDateTime FindNextDayAfterToday(std::chrono::weekday day);
std::chrono::weekday GetDayOfWeekBefore(std::chrono::weekday day);

/// Which week of a year is its first.
enum class CalendarWeekRule
{
    FirstDay,         // the one with January 1
    FirstFullWeek,    // the first that lies in the year as a whole
    FirstFourDayWeek  // the first with at least four days in the year
};
/// Days before a year's first week belong to the last one of the year before.
int GetWeekOfYear(KVNDateTime date, CalendarWeekRule rule, std::chrono::weekday firstDayOfWeek);
int GetTotalNumberOfWeeksInYear(int year, CalendarWeekRule rule, std::chrono::weekday firstDayOfWeek);
/// Here week 1 starts on the first Sunday after January 1, whatever the rules above say.
KVNDateTime GetStartDateForWeekOfYear(int weekNumber, int year);

/// "3/7/2024", month first, as servers write it. The minimal date when it can't be read, which is logged, or is empty.
KVNDateTime DateFromMonthDayYearString(std::string_view text, char splitChar = '/');
std::string ToMonthDayYearString(KVNDateTime date);
/// "3/7/24", with what the player's culture puts between the numbers.
std::string ToShortDateStringNoLeadingZero(KVNDateTime date, std::string_view dateSeparator = "/");
/// "9:59", and from an hour on "1:00:00".
std::string GetUserFriendlyTimeString(int secondsCount);

/// In the player's local time. Servers send anything: throws when the calendar has no such moment.
KVNDateTime DateFromUnixTimestamp(double seconds);
KVNDateTime DateFromJavaTimestamp(std::int64_t milliseconds);
/// The reference date is the first moment of 2001.
KVNDateTime DateFromTimeIntervalSinceReferenceDate(double seconds);
// A local date counts as if it were UTC.
std::int64_t MillisecondsSinceEpoch(KVNDateTime date);
std::int64_t SecondsSinceEpoch(KVNDateTime date);
std::int64_t MinutesSinceEpoch(KVNDateTime date);
std::int64_t HoursSinceEpoch(KVNDateTime date);
std::int64_t DaysSinceEpoch(KVNDateTime date);

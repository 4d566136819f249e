#pragma once

#include <string>
#include <string_view>

#include "core/time/KVNDateTime.h"
#include "core/time/KVNMonth.h"

// What calendars, reminders and servers want to know of a date.

KVNDateTime GetFirstDayOfMonth(KVNDateTime date);
KVNDateTime GetLastDayOfMonth(KVNDateTime date);
KVNDateTime GetFirstDayOfYear(KVNDateTime date);
int GetDaysInMonth(KVNDateTime date);
/// A day that the other month doesn't have becomes its last one.
KVNDateTime AddMonths(KVNDateTime date, int months);
/// As the clock on the wall read. Stored like this, it reads the same in every time zone.
KVNDateTime WithoutZone(KVNDateTime date);
/// From the month of one date to that of the other, whichever is earlier.
int GetMonthDifference(KVNDateTime date1, KVNDateTime date2);

/// A week later when it is that day already.
KVNDateTime FindNextDayAfterDate(KVNDateTime date, std::chrono::weekday day);

/// "3/7/2024", month first, as servers write it. The minimal date when it can't be read, which is logged, or is empty.
KVNDateTime DateFromMonthDayYearString(std::string_view text);
std::string ToMonthDayYearString(KVNDateTime date);
/// "3/7/24"
std::string ToShortDateStringNoLeadingZero(KVNDateTime date);

/// In the player's local time. Servers send anything: throws when the calendar has no such moment.
KVNDateTime DateFromUnixTimestamp(double seconds);
// A local date counts as if it were UTC.
std::int64_t SecondsSinceEpoch(KVNDateTime date);
std::int64_t MillisecondsSinceEpoch(KVNDateTime date);

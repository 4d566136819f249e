#pragma once

#include "core/time/KVNDateTime.h"

/// How far two moments lie apart. From 23:00 to 01:00 is two hours by the clock, and one day by the calendar.
struct KVNTimeSpan
{
    KVNTimeSpan(KVNDateTime start, KVNDateTime end)
        : spanBetweenTimes(end - start), spanBetweenDates(end.Date() - start.Date())
    {
    }

    KVNTicks spanBetweenTimes, spanBetweenDates;
};

/*
 * Decides whether a day lies in a yearly season, looking at month and day only. Each test ends in
 * ContainsDayMonth, which lets an embedded period win over the season around it.
 */
#include "core/time/KVNEventPeriod.h"

#include <algorithm>

KVNEventPeriod::KVNEventPeriod(KVNMonth startMonth, int startDay, KVNMonth endMonth, int endDay)
    : _startDate(startDay, startMonth), _endDate(endDay, endMonth)
{
}

void KVNEventPeriod::AddEmbeddedPeriod(KVNEventPeriod eventPeriod)
{
    _embeddedPeriods.push_back(std::move(eventPeriod));
}

bool KVNEventPeriod::ContainsDayMonth(KVNDayMonth date, bool ignoreEmbeddedPeriods) const
{
    const auto contains = [date](const KVNEventPeriod& period) { return period.ContainsDayMonth(date); };
    if (!ignoreEmbeddedPeriods && std::ranges::any_of(_embeddedPeriods, contains))
        return false;
    const bool hasBegun = date >= _startDate, isNotOver = date <= _endDate;
    // A last day before the first one means that the season spans the new year, where either test
    // is enough. From December 20 to January 6, January 3 has not begun but is not over.
    return _endDate < _startDate ? hasBegun || isNotOver : hasBegun && isNotOver;
}

bool KVNEventPeriod::ContainsDate(KVNDateTime date, bool ignoreEmbeddedPeriods) const
{
    return ContainsDayMonth(KVNDayMonth(date), ignoreEmbeddedPeriods);
}

bool KVNEventPeriod::ContainsEventPeriod(const KVNEventPeriod& eventPeriod) const
{
    return ContainsDayMonth(eventPeriod._startDate) && ContainsDayMonth(eventPeriod._endDate);
}

int KVNEventPeriod::GetStartYearForDate(KVNDateTime date) const
{
    if (!ContainsDate(date))
        return 1;
    return date.month() < _startDate.month ? date.year() - 1 : date.year();
}

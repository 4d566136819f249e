#pragma once

#include <string>
#include <vector>

#include "core/time/KVNDayMonth.h"

/// A season that comes every year, from its first to its last day. It may span the new year, and parts of it may be
/// taken out.
class KVNEventPeriod
{
public:
    KVNEventPeriod(KVNMonth startMonth, int startDay, KVNMonth endMonth, int endDay);

    /// For its owner's notes.
    std::string title;
    int yearLastHandled = 0;

    KVNDayMonth startDate() const { return _startDate; }
    KVNDayMonth endDate() const { return _endDate; }
    /// The parts that don't count.
    std::vector<KVNEventPeriod> embeddedPeriods() const { return _embeddedPeriods; }
    void AddEmbeddedPeriod(KVNEventPeriod eventPeriod);

    bool ContainsDayMonth(KVNDayMonth date, bool ignoreEmbeddedPeriods = false) const;
    bool ContainsDate(KVNDateTime date, bool ignoreEmbeddedPeriods = false) const;
    /// Looks at the other's first and last day only.
    bool ContainsEventPeriod(const KVNEventPeriod& eventPeriod) const;
    /// The year in which the season began that the date lies in; 1 for a date outside.
    int GetStartYearForDate(KVNDateTime date) const;

private:
    std::vector<KVNEventPeriod> _embeddedPeriods;
    KVNDayMonth _startDate, _endDate;
};

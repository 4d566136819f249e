/*
 * Weights the deals completed in an event by the time that was left, keeps the results of the last
 * two events across saves and averages them.
 */
#include "events/weekly/VYKWeeklyEventsPace.h"

#include <cmath>

#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "events/data/VYKWeeklyEventsArchives.h"

namespace
{
constexpr const char *PACE_KEY = "PaceOfPrevWeeklyEvent", *PACE_BEFORE_KEY = "PaceOfTwicePrevWeeklyEvent";

/// Any number, even none, of a damaged save counts as one that an event can have.
float ToPace(float saved)
{
    // When the saved value is NaN, fmin gives the limit, while std::min would pass the NaN on.
    // Numbers below 0 stay and mean that there was no event.
    return std::fmin(saved, VYKWeeklyEventsWeekArchive::MAX_NUM_DEALS);
}
}  // namespace

void VYKWeeklyEventsPace::Record(int dealsCompleted, KVNTicks timeLeft)
{
    if (dealsCompleted <= 0)
        return;
    const auto daysLeft = std::chrono::duration_cast<std::chrono::days>(timeLeft);
    // Only whole days count: 10 deals with 4 days left give 14, but with 3 days and 20 hours left
    // 12.
    const float haste = daysLeft > std::chrono::days(3) ? 1.4f : daysLeft > std::chrono::days(1) ? 1.2f : 1;
    eventBefore = lastEvent;
    lastEvent = static_cast<float>(dealsCompleted) * haste;
}

float VYKWeeklyEventsPace::GetAverage(int defaultDeals) const
{
    const float last = lastEvent < 0 ? static_cast<float>(defaultDeals) : lastEvent;
    // After a single event of 14 the average is 14; after 10 and then 14 it is 12.
    const float before = eventBefore < 0 ? last : eventBefore;
    return (last + before) * 0.5f;
}

void VYKWeeklyEventsPace::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetFloat(PACE_KEY, lastEvent);
    writer.SetFloat(PACE_BEFORE_KEY, eventBefore);
}

void VYKWeeklyEventsPace::LoadMyData(KVNIStorageReader& reader)
{
    lastEvent = ToPace(reader.GetFloat(PACE_KEY, -1));
    eventBefore = ToPace(reader.GetFloat(PACE_BEFORE_KEY, -1));
}

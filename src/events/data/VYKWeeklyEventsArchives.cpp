/*
 * Keeps one record per played week, answers questions about them and stores them in the save. A
 * week is found by a date inside it; recording either updates the record found or appends a new
 * one. Saving writes each record under its index as prefix, then the count; loading reads the
 * count first and then as many records. Numbers are limited on loading, so a damaged save yields
 * records within range.
 */
#include "events/data/VYKWeeklyEventsArchives.h"

#include <algorithm>
#include <string>

#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/time/KVNCalendar.h"

using BadgeStatus = VYKWeeklyEventBadgeStatus;

namespace
{
constexpr const char *ID_KEY = "Id", *START_DATE_KEY = "StartDate", *END_DATE_KEY = "EndDate", *VIEWED_KEY = "Viewed";
constexpr const char *BADGE_KEY = "BadgeEarned", *DEALS_KEY = "DealsCompleted", *TYPE_KEY = "EventType";
constexpr const char* COMPLETED_KEY = "EventCompleted";
constexpr const char* NUM_WEEKS_KEY = "VYKWeeklyEventsArchiveNumWeekArchives";
/// More weeks than anybody lives: a damaged count must not fill the memory.
constexpr int MAX_NUM_WEEKS = 10'000;
}  // namespace

bool VYKWeeklyEventsWeekArchive::IsSameWeek(
    const VYKWeeklyEventsWeekArchive& weekA, const VYKWeeklyEventsWeekArchive& weekB)
{
    // All three must agree: the definition number alone comes back every year.
    return weekA.definitionId == weekB.definitionId && weekA.startDate == weekB.startDate &&
           weekA.endDate == weekB.endDate;
}

void VYKWeeklyEventsWeekArchive::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetInt(ID_KEY, definitionId);
    writer.SetDateTime(START_DATE_KEY, startDate);
    writer.SetDateTime(END_DATE_KEY, endDate);
    writer.SetBool(VIEWED_KEY, viewed);
    // Saved as a number, so the order of the enum's values must not change.
    writer.SetInt(BADGE_KEY, static_cast<int>(badgeEarnedStatus));
    writer.SetInt(DEALS_KEY, dealsCompleted);
    writer.SetInt(TYPE_KEY, static_cast<int>(eventType));
    writer.SetBool(COMPLETED_KEY, hasBeenCompleted);
}

void VYKWeeklyEventsWeekArchive::LoadMyData(KVNIStorageReader& reader)
{
    definitionId = reader.GetInt(ID_KEY, 0);
    startDate = reader.GetDateTime(START_DATE_KEY, {});
    endDate = reader.GetDateTime(END_DATE_KEY, {});
    viewed = reader.GetBool(VIEWED_KEY, false);
    // Limited before the cast, so that the enum holds a named value: 9 becomes FifthBadge and -1
    // becomes NONE.
    badgeEarnedStatus =
        static_cast<BadgeStatus>(std::clamp(reader.GetInt(BADGE_KEY, 0), 0, static_cast<int>(BadgeStatus::FifthBadge)));
    dealsCompleted = std::clamp(reader.GetInt(DEALS_KEY, 0), 0, MAX_NUM_DEALS);
    // Anything but the number of TRAVEL reads as HOLIDAY, including an absent key or an unknown
    // number such as 7.
    eventType = reader.GetInt(TYPE_KEY, static_cast<int>(VYKWeeklyEventType::HOLIDAY)) ==
                        static_cast<int>(VYKWeeklyEventType::TRAVEL)
                    ? VYKWeeklyEventType::TRAVEL
                    : VYKWeeklyEventType::HOLIDAY;
    // Has to follow the badge, which supplies the fallback: without this key, a saved badge of 3
    // counts as completed and one of 2 does not.
    hasBeenCompleted = reader.GetBool(COMPLETED_KEY, badgeEarnedStatus == BadgeStatus::ThirdBadge);
}

void VYKWeeklyEventsArchives::SetDataForWeek(KVNDateTime startDate, KVNDateTime endDate, int definitionId,
    BadgeStatus badgeEarnedStatus, bool viewed, int dealsCompleted, bool eventCompleted, VYKWeeklyEventType eventType)
{
    const WeekArchive* recorded = GetArchiveForWeek(startDate);
    // The lookup returns a const pointer, so its offset gives the index of the writable record.
    // Appending may move the vector's storage, which makes pointers obtained earlier from
    // GetArchiveForWeek invalid.
    WeekArchive& week = recorded ? weekArchives[recorded - weekArchives.data()] : weekArchives.emplace_back();

    week.definitionId = definitionId;
    week.startDate = startDate;
    week.endDate = endDate;
    // With SecondBadge on record, FirstBadge or SecondBadge changes neither badge nor viewed flag,
    // while ThirdBadge replaces both. A new record starts at NONE, so it stays not viewed until a
    // badge is earned.
    if (week.badgeEarnedStatus < badgeEarnedStatus)
    {
        week.badgeEarnedStatus = badgeEarnedStatus;
        week.viewed = viewed;
    }
    // Unlike the badge, these are overwritten even by lower values, so the caller must pass the
    // current totals.
    week.hasBeenCompleted = eventCompleted;
    week.dealsCompleted = dealsCompleted;
    week.eventType = eventType;
}

const VYKWeeklyEventsWeekArchive* VYKWeeklyEventsArchives::GetArchiveForWeek(KVNDateTime date) const
{
    // Searches from the newest record, so the later one wins if two ranges overlap. Both ends
    // belong to the week.
    const auto found = std::find_if(weekArchives.rbegin(), weekArchives.rend(),
        [&](const WeekArchive& week) { return week.startDate <= date && date <= week.endDate; });
    return found == weekArchives.rend() ? nullptr : &*found;
}

std::vector<VYKWeeklyEventsWeekArchive> VYKWeeklyEventsArchives::GetWeekArchivesForYear(KVNDateTime year) const
{
    std::vector<WeekArchive> found;
    // The start decides the year: a week from 29 December 2024 to 4 January 2025 belongs to 2024.
    // The result holds copies, so changing them leaves the archive as it was.
    std::copy_if(weekArchives.begin(), weekArchives.end(), std::back_inserter(found),
        [&](const WeekArchive& week) { return week.startDate.year() == year.year(); });
    return found;
}

void VYKWeeklyEventsArchives::SetYearViewed(KVNDateTime year)
{
    for (WeekArchive& week : weekArchives)
        if (week.startDate.year() == year.year())
            week.viewed = true;
}

KVNDateTime VYKWeeklyEventsArchives::GetOldestViewableYear(KVNDateTime currentTime) const
{
    KVNDateTime oldest = currentTime;
    for (const WeekArchive& week : weekArchives)
        if (week.startDate != KVNDateTime())  // a damaged record has none
            oldest = std::min(oldest, week.startDate);
    // With a first record of 3 March 2019 this gives 1 January 2019. The limit keeps the result
    // from lying in the future when the given time is ahead of the clock.
    return std::min(GetFirstDayOfYear(oldest), KVNDateTime::Now());
}

int VYKWeeklyEventsArchives::GetNumBadgesEarned() const
{
    return static_cast<int>(std::count_if(weekArchives.begin(), weekArchives.end(),
        [](const WeekArchive& week) { return week.badgeEarnedStatus != BadgeStatus::NONE; }));
}

int VYKWeeklyEventsArchives::GetNumDealsCompleted() const
{
    int count = 0;
    // Loaded records can't overflow the sum: 10,000 weeks of 1,000 deals make ten million.
    for (const WeekArchive& week : weekArchives)
        count += week.dealsCompleted;
    return count;
}

int VYKWeeklyEventsArchives::GetTotalNumCompletedEvents() const
{
    return static_cast<int>(std::count_if(
        weekArchives.begin(), weekArchives.end(), [](const WeekArchive& week) { return week.hasBeenCompleted; }));
}

void VYKWeeklyEventsArchives::SaveMyData(KVNIStorageWriter& writer)
{
    for (std::size_t index = 0; index < weekArchives.size(); ++index)
        writer.SaveMyDataWithPrefix(weekArchives[index], std::to_string(index));
    writer.SetInt(NUM_WEEKS_KEY, static_cast<int>(weekArchives.size()));
}

void VYKWeeklyEventsArchives::LoadMyData(KVNIStorageReader& reader)
{
    weekArchives.clear();
    // A negative count becomes 0. The vector gets its full size first, and each record is then
    // filled in place.
    weekArchives.resize(static_cast<std::size_t>(std::clamp(reader.GetInt(NUM_WEEKS_KEY, 0), 0, MAX_NUM_WEEKS)));
    for (std::size_t index = 0; index < weekArchives.size(); ++index)
        reader.LoadMyDataWithPrefix(weekArchives[index], std::to_string(index));
}

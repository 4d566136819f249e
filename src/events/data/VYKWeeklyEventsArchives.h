#pragma once

#include <vector>

#include "core/save/KVNISaveable.h"
#include "core/time/KVNDateTime.h"
#include "events/data/VYKWeeklyEventTypes.h"

/// What the player made of one week.
struct VYKWeeklyEventsWeekArchive : KVNISaveable
{
    /// More than any event has: a damaged save must not ask for millions.
    static constexpr int MAX_NUM_DEALS = 1000;

    /// The week of the year, which has its definition.
    int definitionId = 0;
    /// From Sunday at midnight until a second before the next.
    KVNDateTime startDate, endDate;
    VYKWeeklyEventBadgeStatus badgeEarnedStatus = VYKWeeklyEventBadgeStatus::NONE;
    /// Whether the player has seen that badge among the others.
    bool viewed = false;
    int dealsCompleted = 0;
    VYKWeeklyEventType eventType = VYKWeeklyEventType::HOLIDAY;
    bool hasBeenCompleted = false;

    static bool IsSameWeek(const VYKWeeklyEventsWeekArchive& weekA, const VYKWeeklyEventsWeekArchive& weekB);

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;
};

/// The player's record of all weekly events, in the order in which they were first recorded.
class VYKWeeklyEventsArchives : public KVNISaveable
{
public:
    using WeekArchive = VYKWeeklyEventsWeekArchive;

    /// A badge only ever gets better, and a better one counts as not viewed unless it is said to be.
    void SetDataForWeek(KVNDateTime startDate, KVNDateTime endDate, int definitionId,
        VYKWeeklyEventBadgeStatus badgeEarnedStatus, bool viewed, int dealsCompleted, bool eventCompleted,
        VYKWeeklyEventType eventType);
    /// Null when that week is not recorded.
    const WeekArchive* GetArchiveForWeek(KVNDateTime date) const;

    const std::vector<WeekArchive>& GetWeekArchives() const { return weekArchives; }
    // Of a year, any date in it will do.
    std::vector<WeekArchive> GetWeekArchivesForYear(KVNDateTime year) const;
    void SetYearViewed(KVNDateTime year);
    KVNDateTime GetOldestViewableYear(KVNDateTime currentTime) const;
    KVNDateTime GetNewestViewableYear(KVNDateTime currentTime) const { return currentTime; }

    int GetNumBadgesEarned() const;
    int GetNumDealsCompleted() const;
    int GetTotalNumCompletedEvents() const;

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    std::vector<WeekArchive> weekArchives;
};

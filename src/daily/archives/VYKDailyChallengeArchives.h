#pragma once

#include <cstdint>
#include <list>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/time/KVNDateTime.h"

/// A higher one always means more progress.
enum class VYKDailyChallengeDayStatus : std::int32_t
{
    NeverAttempted = 0,
    /// Dealt at least once.
    Viewed = 1,
    Attempted = 2,
    /// A crown.
    CompletedLate = 3,
    /// A jewelled crown: the board was dealt on its own day.
    CompletedOnTime = 4
};

struct VYKDailyChallengeDayRecord
{
    KVNDateTime date;
    VYKDailyChallengeDayStatus status = VYKDailyChallengeDayStatus::NeverAttempted;
};

/// How far the player has come with each day of one month. Days count from 0.
class VYKDailyChallengeMonthArchive
{
public:
    using Status = VYKDailyChallengeDayStatus;

    explicit VYKDailyChallengeMonthArchive(KVNDateTime date = KVNDateTime::Today());

    static int GetMonthCodeFromDate(int year, int month) { return year * 12 + month - 1; }
    static int GetMonthCodeFromDate(KVNDateTime date) { return GetMonthCodeFromDate(date.year(), date.month()); }
    static KVNDateTime GetDateFromMonthCode(int code) { return KVNDateTime(code / 12, code % 12 + 1, 1); }

    int archiveDateCode() const { return _archiveDateCode; }
    /// The first day of the month.
    KVNDateTime archiveDate() const { return GetDateFromMonthCode(_archiveDateCode); }
    const std::vector<Status>& dayStatuses() const { return _dayStatuses; }
    int Count() const { return static_cast<int>(_dayStatuses.size()); }

    VYKDailyChallengeDayRecord GetRecordForDay(int dayIndex) const;
    /// Also lowers it; it is the archives that see to it that a day only rises.
    void SetStatusForDay(int dayIndex, Status status) { _dayStatuses.at(dayIndex) = status; }

    int GetNumChallengesWithStatus(Status status, bool orHigher) const;
    bool HasAnyChallengesWithStatus(Status status, bool orHigher) const;

private:
    int _archiveDateCode;
    std::vector<Status> _dayStatuses;
};

/// The player's record of all daily challenges: a status for each day, which only ever rises.
///
/// Of a date only year, month and day count. No zone is kept, so travelling moves no crown.
class VYKDailyChallengeArchives
{
public:
    using Status = VYKDailyChallengeDayStatus;
    using MonthArchive = VYKDailyChallengeMonthArchive;

    VYKDailyChallengeArchives() = default;
    VYKDailyChallengeArchives(const VYKDailyChallengeArchives&) = delete;
    virtual ~VYKDailyChallengeArchives() = default;

    // Days
    VYKDailyChallengeDayRecord GetRecordForDay(KVNDateTime date) const;
    bool HasChallengeBeenCompleted(KVNDateTime date) const { return GetRecordForDay(date).status > Status::Attempted; }
    /// True when the day has risen by it.
    bool SetStatusForDay(KVNDateTime date, Status status);
    virtual bool ShouldOverrideStatusForRecord(const VYKDailyChallengeDayRecord& record, Status newStatus) const;
    /// Raises each day to what the others know of it.
    void Merge(const VYKDailyChallengeArchives& others);

    // Months
    /// The oldest first.
    const std::list<MonthArchive>& monthArchives() const { return _monthArchives; }
    /// Null when nothing of that month is recorded.
    const MonthArchive* GetArchiveForMonth(KVNDateTime date) const;
    MonthArchive* GetArchiveForMonth(KVNDateTime date, bool createIfMissing);
    void CreateRecordForDate(KVNDateTime date) { GetArchiveForMonth(date, /*createIfMissing*/ true); }
    bool HasAnyArchives() const { return !_monthArchives.empty(); }
    // The device's present moment when there is none.
    KVNDateTime GetOldestMonth() const;
    KVNDateTime GetNewestMonth() const;
    static bool SortByDate(const MonthArchive& earlier, const MonthArchive& later);

    // Counts
    int GetTotalNumberOfChallengesWithStatus(Status status, bool orHigher) const;
    int GetNumberOfChallengesWithStatusInMonth(KVNDateTime month, Status status, bool orHigher) const;
    bool HasAnyChallengeWithStatus(Status status, bool orHigher) const;
    int GetTotalNumOfCompletedChallenges() const;
    int GetTotalNumOfCompletedOnTimeChallenges() const;
    bool HasPlayedAnyChallenge() const { return HasAnyChallengeWithStatus(Status::Attempted, /*orHigher*/ true); }
    bool HasCompletedAnyChallenge() const
    {
        return HasAnyChallengeWithStatus(Status::CompletedLate, /*orHigher*/ true);
    }

    // As text
    std::string ToJson() const;
    /// Raises each day to what the text says of it. What can be read of a damaged text is taken; the answer tells
    /// whether that was all of it.
    [[nodiscard]] bool MergeJson(std::string_view text);
    void ClearAllData();

private:
    std::list<MonthArchive> _monthArchives;
    std::map<int, MonthArchive*> monthsByCode;
};

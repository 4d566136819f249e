/*
 * Records a status for each day, month by month, and turns the record into JSON and back. The
 * months live in a list sorted by month code, and a map from code to list element finds them; both
 * must change together. Reading a month that isn't recorded creates nothing, while writing to it
 * does. Single writes, merges and loaded texts all pass through SetStatusForDay, where
 * ShouldOverrideStatusForRecord decides whether the new status may replace the old.
 */
#include "daily/archives/VYKDailyChallengeArchives.h"

#include <algorithm>

#include <nlohmann/json.hpp>

#include "core/time/KVNCalendar.h"

namespace
{
using Status = VYKDailyChallengeDayStatus;
using MonthArchive = VYKDailyChallengeMonthArchive;

// ToJson writes these keys and MergeJson looks for them, so renaming one makes texts stored
// earlier unreadable.
constexpr const char* MONTHS_KEY = "monthArchives";
constexpr const char* MONTH_CODE_KEY = "archiveDateCode";
constexpr const char* STATUSES_KEY = "dayStatuses";

/// The calendar's first and last year are left out, so that every month that is kept has neighbours.
bool IsMonthCode(const nlohmann::json& code)
{
    // The range is 24 to 119987, checked before MergeMonth narrows the code to an int.
    return code.is_number_integer() && code >= MonthArchive::GetMonthCodeFromDate(2, 1) &&
           code <= MonthArchive::GetMonthCodeFromDate(9998, 12);
}

bool MergeMonth(const nlohmann::json& stored, VYKDailyChallengeArchives& archives)
{
    const auto code = stored.find(MONTH_CODE_KEY), statuses = stored.find(STATUSES_KEY);
    if (code == stored.end() || statuses == stored.end() || !IsMonthCode(*code) || !statuses->is_array())
        return false;

    const KVNDateTime firstDay = MonthArchive::GetDateFromMonthCode(code->get<int>());
    const int numDays = GetDaysInMonth(firstDay), numStored = static_cast<int>(statuses->size());
    // Keeps the month even when its status array is empty and the loop has nothing to do.
    archives.CreateRecordForDate(firstDay);
    // A list of the wrong length counts as damaged, yet the days that fit are still taken.
    bool isWhole = numStored == numDays;
    for (int day = 0; day < std::min(numDays, numStored); ++day)
    {
        const nlohmann::json& entry = (*statuses)[day];
        // What is no number becomes -1, which is clamped to 0 and then differs from the status, so
        // the month is reported as damaged.
        const double number = entry.is_number() ? entry.get<double>() : -1;
        // Clamped as a double, so that a huge number can't overflow the cast. A 7 becomes 4 and
        // 2.5 becomes 2, and both mark the month as damaged.
        const int status = static_cast<int>(std::clamp<double>(number, 0, static_cast<int>(Status::CompletedOnTime)));
        // The answer is ignored on purpose: a day that already stands higher is no damage.
        archives.SetStatusForDay(firstDay + std::chrono::days(day), Status{status});
        isWhole = isWhole && status == number;
    }
    return isWhole;
}
}  // namespace

// One month

VYKDailyChallengeMonthArchive::VYKDailyChallengeMonthArchive(KVNDateTime date)
    : _archiveDateCode(GetMonthCodeFromDate(date)), _dayStatuses(GetDaysInMonth(date), Status::NeverAttempted)
{
}

VYKDailyChallengeDayRecord VYKDailyChallengeMonthArchive::GetRecordForDay(int dayIndex) const
{
    // Throws `std::out_of_range` for an index outside the month.
    return {archiveDate() + std::chrono::days(dayIndex), _dayStatuses.at(dayIndex)};
}

int VYKDailyChallengeMonthArchive::GetNumChallengesWithStatus(Status status, bool orHigher) const
{
    // Relies on the numeric order of the statuses.
    const auto matches = [&](Status day) { return orHigher ? day >= status : day == status; };
    return static_cast<int>(std::ranges::count_if(_dayStatuses, matches));
}

bool VYKDailyChallengeMonthArchive::HasAnyChallengesWithStatus(Status status, bool orHigher) const
{
    return GetNumChallengesWithStatus(status, orHigher) > 0;
}

// Days

VYKDailyChallengeDayRecord VYKDailyChallengeArchives::GetRecordForDay(KVNDateTime date) const
{
    const MonthArchive* month = GetArchiveForMonth(date);
    return month ? month->GetRecordForDay(date.day() - 1) : VYKDailyChallengeDayRecord{date.Date()};
}

bool VYKDailyChallengeArchives::SetStatusForDay(KVNDateTime date, Status status)
{
    // The month is created before the check, so even a refused NeverAttempted leaves a month
    // behind.
    MonthArchive& month = *GetArchiveForMonth(date, /*createIfMissing*/ true);
    if (!ShouldOverrideStatusForRecord(month.GetRecordForDay(date.day() - 1), status))
        return false;
    month.SetStatusForDay(date.day() - 1, status);
    return true;
}

bool VYKDailyChallengeArchives::ShouldOverrideStatusForRecord(
    const VYKDailyChallengeDayRecord& record, Status newStatus) const
{
    // An equal status is no rise, so setting the same one twice answers false the second time.
    return record.status < newStatus;
}

void VYKDailyChallengeArchives::Merge(const VYKDailyChallengeArchives& others)
{
    for (const MonthArchive& month : others._monthArchives)
        for (int dayIndex = 0; dayIndex < month.Count(); ++dayIndex)
        {
            // Untouched days pass through too; they raise nothing, but a month known only to the
            // others is created here.
            const auto [date, status] = month.GetRecordForDay(dayIndex);
            SetStatusForDay(date, status);
        }
}

// Months

const MonthArchive* VYKDailyChallengeArchives::GetArchiveForMonth(KVNDateTime date) const
{
    const auto found = monthsByCode.find(MonthArchive::GetMonthCodeFromDate(date));
    return found == monthsByCode.end() ? nullptr : found->second;
}

MonthArchive* VYKDailyChallengeArchives::GetArchiveForMonth(KVNDateTime date, bool createIfMissing)
{
    const int code = MonthArchive::GetMonthCodeFromDate(date);
    if (const auto found = monthsByCode.find(code); found != monthsByCode.end())
        return found->second;
    if (!createIfMissing)
        return nullptr;

    // A new month is nearly always the newest.
    const MonthArchive month(date);
    // Searches from the back for the nearest earlier month; base() is the position right behind
    // it. With October and December 2024 stored (24297 and 24299), November (24298) stops at
    // October and goes in before December. When no month is earlier, it goes to the front.
    const auto before = std::find_if(_monthArchives.rbegin(), _monthArchives.rend(),
        [&](const MonthArchive& other) { return SortByDate(other, month); });
    // The map keeps pointers into the list, which stay valid because a list never moves its
    // elements on insertion. A vector would break them.
    return monthsByCode[code] = &*_monthArchives.insert(before.base(), month);
}

KVNDateTime VYKDailyChallengeArchives::GetOldestMonth() const
{
    // Insertion keeps the list sorted, so no search is needed.
    return HasAnyArchives() ? _monthArchives.front().archiveDate() : KVNDateTime::Now();
}

KVNDateTime VYKDailyChallengeArchives::GetNewestMonth() const
{
    return HasAnyArchives() ? _monthArchives.back().archiveDate() : KVNDateTime::Now();
}

bool VYKDailyChallengeArchives::SortByDate(const MonthArchive& earlier, const MonthArchive& later)
{
    return earlier.archiveDateCode() < later.archiveDateCode();
}

// Counts

int VYKDailyChallengeArchives::GetTotalNumberOfChallengesWithStatus(Status status, bool orHigher) const
{
    int total = 0;
    for (const MonthArchive& month : _monthArchives)
        total += month.GetNumChallengesWithStatus(status, orHigher);
    return total;
}

int VYKDailyChallengeArchives::GetNumberOfChallengesWithStatusInMonth(
    KVNDateTime month, Status status, bool orHigher) const
{
    // The overload without a flag is used, so asking for a count doesn't create the month.
    const MonthArchive* archive = GetArchiveForMonth(month);
    return archive ? archive->GetNumChallengesWithStatus(status, orHigher) : 0;
}

bool VYKDailyChallengeArchives::HasAnyChallengeWithStatus(Status status, bool orHigher) const
{
    return std::ranges::any_of(
        _monthArchives, [&](const MonthArchive& month) { return month.HasAnyChallengesWithStatus(status, orHigher); });
}

int VYKDailyChallengeArchives::GetTotalNumOfCompletedChallenges() const
{
    // Counts the days completed on time as well, since that status is higher.
    return GetTotalNumberOfChallengesWithStatus(Status::CompletedLate, /*orHigher*/ true);
}

int VYKDailyChallengeArchives::GetTotalNumOfCompletedOnTimeChallenges() const
{
    return GetTotalNumberOfChallengesWithStatus(Status::CompletedOnTime, /*orHigher*/ false);
}

// As text

std::string VYKDailyChallengeArchives::ToJson() const
{
    nlohmann::json months = nlohmann::json::array();
    // Statuses go out as numbers in day order; MergeMonth takes the position as the day.
    for (const MonthArchive& month : _monthArchives)
        months.push_back({{MONTH_CODE_KEY, month.archiveDateCode()}, {STATUSES_KEY, month.dayStatuses()}});
    return nlohmann::json{{MONTHS_KEY, std::move(months)}}.dump();
}

bool VYKDailyChallengeArchives::MergeJson(std::string_view text)
{
    // An empty text holds nothing to lose, so it counts as read in full.
    if (text.empty())
        return true;
    // A text that can't be parsed gives a discarded value, in which find() comes up empty, so the
    // answer is false.
    const nlohmann::json stored = nlohmann::json::parse(text, nullptr, /*allow_exceptions*/ false);
    const auto months = stored.find(MONTHS_KEY);
    if (months == stored.end() || !months->is_array())
        return false;

    bool isWhole = true;
    // MergeMonth must stand before the `&&`, or the months after a damaged one would be skipped.
    for (const nlohmann::json& month : *months)
        isWhole = MergeMonth(month, *this) && isWhole;
    return isWhole;
}

void VYKDailyChallengeArchives::ClearAllData()
{
    // Both go together, or the map would hand out pointers to destroyed months.
    monthsByCode.clear();
    _monthArchives.clear();
}

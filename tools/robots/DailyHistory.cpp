/*
 * Turns months drawn as letters into the statuses of days, and statuses back into letters. A
 * letter's position in `LETTERS` is the number of its status, so both directions depend on that
 * one order. `Month` checks and collects the drawings; `AddTo` replays them into archives, which
 * the call operator fills afresh and writes to a save.
 */
#include "robots/DailyHistory.h"

#include "core/save/KVNIStorageWriter.h"
#include "daily/archives/VYKDailyChallengeArchives.h"

namespace
{
/// In the order of the statuses.
constexpr std::string_view LETTERS = ".vacJ";
}  // namespace

DailyHistory& DailyHistory::Month(int year, int month, std::string_view days)
{
    if (days.find_first_not_of(LETTERS) != days.npos)
        throw std::invalid_argument("No day is drawn like one of " + std::string(days));
    months.push_back({year, month, std::string(days)});
    return *this;
}

void DailyHistory::operator()(KVNIStorageWriter& save) const
{
    VYKDailyChallengeArchives archives;
    AddTo(archives);
    save.SetString("VYK_DAILY_CHALLENGE_ARCHIVE_DATA", archives.ToJson());
    save.SetBool("VYK_DAILY_CHALLENGE_VIEWED_MENU", true);
}

void DailyHistory::AddTo(VYKDailyChallengeArchives& archives) const
{
    // The day starts at 1 again for each month, and a dot is set too: "J.c" gives days 1 to 3 the
    // statuses 4, 0 and 3.
    for (const auto& [year, month, days] : months)
        for (int day = 1; const char letter : days)
            archives.SetStatusForDay(
                KVNDateTime(year, month, day++), VYKDailyChallengeDayStatus(static_cast<int>(LETTERS.find(letter))));
}

std::string DailyHistory::Draw(const VYKDailyChallengeArchives& archives, int year, int month)
{
    std::string days;
    if (const VYKDailyChallengeMonthArchive* archive = archives.GetArchiveForMonth(KVNDateTime(year, month, 1)))
        for (const VYKDailyChallengeDayStatus status : archive->dayStatuses())
            days += LETTERS[static_cast<std::size_t>(status)];
    // With no archive, or with nothing but dots, the search gives `npos`, and `npos + 1` wraps to
    // 0, so the result is empty.
    return days.substr(0, days.find_last_not_of('.') + 1);
}

/*
 * Checks how the archives of daily challenges rank, order and store the statuses of days. The
 * tests fill them through SetStatusForDay, DailyHistory or MergeJson and read them back as
 * records, totals, JSON or a drawing with one letter a day. The helpers put the stored text
 * together by hand, so the expected JSON does not come from the code under test.
 */
#include <algorithm>

#include <gtest/gtest.h>

#include "Fuzz.h"
#include "daily/archives/VYKDailyChallengeArchives.h"
#include "robots/DailyHistory.h"

using namespace std::chrono_literals;
using enum VYKDailyChallengeDayStatus;

namespace
{
/// The statuses are given up to the last one that matters.
std::string December(std::string statuses, int numDays = 31, std::string code = "24323")
{
    // Days are one more than commas, so "4,1" counts as two and gets 29 zeros to make 31; a list
    // that already has numDays entries stays as it is.
    while (std::ranges::count(statuses, ',') + 1 < numDays)
        statuses += ",0";
    // The default code 24323 equals 2026 * 12 + 11 and is what December 2026 is stored as.
    return R"({"archiveDateCode":)" + code + R"(,"dayStatuses":[)" + statuses + "]}";
}

std::string Stored(const std::string& months)
{
    return R"({"monthArchives":[)" + months + "]}";
}
}  // namespace

TEST(DailyArchives, LetADayOnlyRise)
{
    VYKDailyChallengeArchives archives;
    const KVNDateTime day(2028, 2, 29, 23h);
    EXPECT_EQ(archives.GetRecordForDay(day).status, NeverAttempted);
    EXPECT_FALSE(archives.HasAnyArchives()) << "looking records nothing";

    // The flag is the expected return value: a repeated status and a step down both give false and
    // leave the record alone.
    const std::pair<VYKDailyChallengeDayStatus, bool> steps[] = {{Viewed, true}, {Viewed, false}, {CompletedLate, true},
        {Viewed, false}, {CompletedOnTime, true}, {CompletedLate, false}};
    for (const auto& [status, rises] : steps)
        EXPECT_EQ(archives.SetStatusForDay(day, status), rises) << static_cast<int>(status);
    EXPECT_EQ(archives.GetRecordForDay(day).status, CompletedOnTime);
    EXPECT_EQ(archives.GetRecordForDay(day).date, KVNDateTime(2028, 2, 29));
}

TEST(DailyArchives, KeepTheirMonthsInOrderAndCountOverAll)
{
    VYKDailyChallengeArchives archives;
    DailyHistory().Month(2026, 3, "v").Month(2026, 1, "v").AddTo(archives);
    EXPECT_FALSE(archives.HasPlayedAnyChallenge());

    DailyHistory().Month(2026, 2, "JcJ").Month(2025, 12, "c").AddTo(archives);
    EXPECT_EQ(archives.GetOldestMonth(), KVNDateTime(2025, 12, 1));
    EXPECT_EQ(archives.GetNewestMonth(), KVNDateTime(2026, 3, 1));
    EXPECT_TRUE(std::ranges::is_sorted(archives.monthArchives(), VYKDailyChallengeArchives::SortByDate));
    // JcJ and c make four crowns, two of them on time; the days marked v add nothing.
    EXPECT_EQ(archives.GetTotalNumOfCompletedChallenges(), 4);
    EXPECT_EQ(archives.GetTotalNumOfCompletedOnTimeChallenges(), 2);
}

TEST(DailyArchives, AreStoredAsANumberForEachDay)
{
    VYKDailyChallengeArchives archives;
    DailyHistory().Month(2026, 12, "Jv").AddTo(archives);
    EXPECT_EQ(archives.ToJson(), Stored(December("4,1")));
}

TEST(DailyArchives, TakeWhatCanBeReadOfADamagedText)
{
    struct Case
    {
        const char* story;
        std::string text;
        const char* december;
        bool isWhole = false;
    };
    // J is stored as 4, c as 3, v as 1 and a dot as 0. If a month comes twice, the higher number
    // of each day wins, so 4,1 and 1,3 give Jc. Cutting at 70 characters ends the text inside the
    // list of days and loses that month, whereas a list of the wrong length keeps its days. Among
    // the bad statuses 1e300 is taken as the highest and the rest as 0.
    const Case cases[] = {
        {"whole", Stored(December("4,1,0,3")), "Jv.c", true},
        {"empty", "", "", true},
        {"a month twice", Stored(December("4,1") + "," + December("1,3")), "Jc", true},
        {"cut off", Stored(December("4,1")).substr(0, 70), ""},
        {"too few days", Stored(December("4,3", 2)), "Jc"},
        {"too many days", Stored(December("4", 40)), "J"},
        {"no statuses", Stored(December(R"(-7,"4",null,1e300,3)")), "...Jc"},
        {"no month", Stored(December("3", 31, "-5") + ",7," + December("3", 31, "1e99") + "," + December("4")), "J"},
        {"nested without end", std::string(100'000, '['), ""},
    };
    for (const auto& [story, text, december, isWhole] : cases)
    {
        SCOPED_TRACE(story);
        VYKDailyChallengeArchives archives;
        EXPECT_EQ(archives.MergeJson(text), isWhole);
        EXPECT_EQ(DailyHistory::Draw(archives, 2026, 12), december);
        EXPECT_LE(archives.monthArchives().size(), 1u);
    }
}

TEST(Fuzz, DailyArchives)
{
    ReadDamagedTexts({Stored(December("4,1,3") + "," + December("3,3", 28, "24325"))},
        [](std::string_view text)
        {
            VYKDailyChallengeArchives archives, readAgain;
            // Either answer will do for a damaged text; what counts is that the state it leaves
            // can be written and read again unchanged.
            std::ignore = archives.MergeJson(text);
            if (!readAgain.MergeJson(archives.ToJson()) || readAgain.ToJson() != archives.ToJson())
                throw std::logic_error("What was taken is itself damaged");
        });
}

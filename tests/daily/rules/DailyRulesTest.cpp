/*
 * Tests the rules of the daily challenges without boards or screens: which days are open, which
 * one is offered next, what a win earns, and how progress is saved, merged and restored from
 * links. The fixture starts on 14 March 2026, and a test moves the day by setting server.time.
 * Histories go in as one letter a day and are compared in the same form through Days. Links are
 * applied only after DoFirstUpdate, so the tests about refused links call it first.
 */
#include "DailyRules.h"

#include "ConsoleWatch.h"
#include "Fuzz.h"
#include "core/save/KVNDictionaryStorage.h"
#include "core/values/KVNHash.h"
#include "engine/files/Settings.h"

using namespace std::chrono_literals;
using testing::ElementsAre;

namespace
{
constexpr const char* ARCHIVE_KEY = "VYK_DAILY_CHALLENGE_ARCHIVE_DATA";

std::string Link(const std::string& code)
{
    // The hash is taken over the code followed by the salt, so changing either of them makes the
    // link invalid.
    return "cats://launch?dccr=" + code + "&dccrh=" + CalcMD5(code + Settings::Text("crownRestoreSalt"));
}

/// Each as year, month and day.
std::string Link(std::array<std::int64_t, 3> start, std::array<std::int64_t, 3> end)
{
    // Packs two dates into 64 bits: the start has its year from bit 48, month from 40 and day from
    // 32, the end from 16, 8 and 0. The elements are 64 bits wide because shifting a 32-bit int by
    // 48 is undefined.
    return Link(std::to_string(start[0] << 48 | start[1] << 40 | start[2] << 32 | end[0] << 16 | end[1] << 8 | end[2]));
}
}  // namespace

TEST_F(DailyRules, OpenLastMonthAndThisOneUpToToday)
{
    struct Case
    {
        KVNDateTime now, first, last;
    };
    const Case cases[] = {
        {March(1), February(1), March(1)},
        {March(31, 23h), February(1), March(31)},
        {KVNDateTime(2027, 1, 1, 5h), KVNDateTime(2026, 12, 1), KVNDateTime(2027, 1, 1)},
    };
    for (const auto& [now, first, last] : cases)
    {
        SCOPED_TRACE(now.day());
        server.time = now;
        EXPECT_TRUE(daily.IsDateAvailableForPlay(first) && daily.IsDateAvailableForPlay(last));
        // The last day is given as its midnight, and one minute later is already outside, even at
        // 23h when that minute has long passed. Callers must therefore pass whole days.
        EXPECT_FALSE(daily.IsDateAvailableForPlay(first - 24h) || daily.IsDateAvailableForPlay(last + 1min));
        EXPECT_TRUE(daily.CanViewMonth(first) && daily.CanViewMonth(last + 1h));
        EXPECT_FALSE(daily.CanViewMonth(first - 24h) || daily.CanViewMonth(last + 31 * 24h));
        EXPECT_FALSE(daily.IsDateInPlayableFutureRange(last + 24h));
    }
}

TEST_F(DailyRules, OfferLaterDaysFirstAndThenTheNearestEarlierOnes)
{
    // Leaves 9, 11 and 12 March open, since a viewed day is not completed. Counting from the 10th,
    // the later days 11 and 12 come first, then 9 and, going back into February, 27 and 26, as 28
    // is skipped.
    Give(DailyHistory().Month(2026, 3, "JJJJJJJJ.Jv.JJ"));
    EXPECT_THAT(daily.GetOrderedUncompletedDailyChallengesInRange(
                    March(14), March(10, 8h), February(1), March(14), 5, /*datesToSkip*/ {February(28)}),
        ElementsAre(March(11), March(12), March(9), February(27), February(26)));
    // A date after today and one long before the open months both lead to the latest open day.
    EXPECT_EQ(daily.GetNextBestAvailableDailyChallengeDate(March(30)), March(12));
    EXPECT_EQ(daily.GetNextBestAvailableDailyChallengeDate(KVNDateTime(2025, 5, 5)), March(12));
    EXPECT_EQ(daily.GetBestAvailableDailyChallengeDateInMonth(March(1)), March(12));
    EXPECT_EQ(daily.GetBestAvailableDailyChallengeDateInMonth(February(3)), February(28));
    Give(DailyHistory().Month(2026, 2, "." + std::string(27, 'c')));
    EXPECT_EQ(daily.GetBestAvailableDailyChallengeDateInMonth(February(3)), February(1));

    // With nothing left to win, the asked day itself comes back, and for a month its last playable
    // day.
    Give(DailyHistory().Crowns(2026, 2, 28).Crowns(2026, 3, 14));
    EXPECT_EQ(daily.GetNextBestAvailableDailyChallengeDate(March(3)), March(3));
    EXPECT_EQ(daily.GetBestAvailableDailyChallengeDateInMonth(March(1)), March(14));

    daily.numMaxDaysPlayableInFuture = 2;
    EXPECT_EQ(daily.GetNextBestAvailableDailyChallengeDate(March(3)), March(15));
    EXPECT_TRUE(daily.IsDateInPlayableFutureRange(March(16)));
}

TEST_F(DailyRules, GiveJewelsByTheDayOfTheDeal)
{
    server.time = March(2, 23h);
    daily.HandleDailyChallengeGameDealt(March(2));
    // The deal was on the 2nd and the win falls on the 3rd, yet the crown is still jeweled: the
    // day of the deal decides.
    server.time = March(3, 1h);
    EXPECT_TRUE(daily.MarkChallengeAsCompleted(March(2)));

    for (const bool isFirstWin : {true, false})
    {
        daily.HandleDailyChallengeGameDealt(March(1));
        EXPECT_EQ(daily.MarkChallengeAsCompleted(March(1)), isFirstWin);
    }
    daily.HandleDailyChallengeGameDealt(March(3));
    EXPECT_EQ(Days(2026, 3), "cJv");
}

TEST_F(DailyRules, GiveTrophiesForTenTwentyAndAllCrowns)
{
    using enum VYKDailyChallengeTrophyType;
    struct Case
    {
        int month, crowns;
        VYKDailyChallengeTrophyType expected;
    };
    // Odd months get late crowns and even ones jeweled, as both count alike. Gold needs the whole
    // month: 28 are enough in February 2027 and 30 in September, but 30 in July are only Silver.
    const Case cases[] = {{1, 9, None}, {2, 28, Gold}, {3, 10, Bronze}, {4, 19, Bronze}, {5, 20, Silver},
        {6, 29, Silver}, {7, 30, Silver}, {9, 30, Gold}, {10, 0, None}};
    for (const auto& [month, crowns, expected] : cases)
    {
        Give(DailyHistory().Month(2027, month, std::string(crowns, month % 2 ? 'c' : 'J')));
        EXPECT_EQ(daily.GetTrophyTypeEarnedInMonth(KVNDateTime(2027, month, 15)), expected) << month;
    }
    EXPECT_EQ(daily.GetNumTrophiesOfTypeEarned(Silver, /*orHigher*/ false), 3);
    // Bronze in March and April, Silver in May, June and July, and Gold in February and September
    // make seven.
    EXPECT_EQ(daily.GetNumTrophiesOfTypeEarned(Bronze, /*orHigher*/ true), 7);
}

TEST_F(DailyRules, KeepADamagedArchiveAside)
{
    KVNDictionaryStorage damaged, next, afterThat;
    damaged.SetString(ARCHIVE_KEY, "{\"monthArch");
    ConsoleWatch::ExpectError("could not be read whole");
    daily.LoadMyData(damaged);
    Give(DailyHistory().Month(2026, 3, "J"));
    daily.SaveMyData(next);

    // A second round of loading and saving must carry the backup along, or the damaged text would
    // be lost at the next start.
    daily.LoadMyData(next);
    daily.SaveMyData(afterThat);
    EXPECT_EQ(Days(2026, 3), "J");
    EXPECT_EQ(afterThat.GetString(std::string(ARCHIVE_KEY) + "_BACKUP", ""), "{\"monthArch");
}

TEST_F(DailyRules, MergeTheBetterOfEachDayFromTheCloud)
{
    // Taken before the merge, so the merge has to change the archives in place; replacing the
    // object would leave such a pointer behind.
    const VYKDailyChallengeArchives* const keptByAScreen = &daily.archives();
    Give(DailyHistory().Month(2026, 3, "Jcv"));
    KVNDictionaryStorage cloud, before;
    DailyHistory().Month(2026, 3, "cJ.c").Month(2025, 1, "c")(cloud);
    daily.MergeNewDataFromCloud(cloud, before);

    EXPECT_EQ(DailyHistory::Draw(*keptByAScreen, 2026, 3), "JJvc");
    EXPECT_EQ(Days(2025, 1), "c");
    EXPECT_TRUE(daily.hasViewedDailyChallengeMenu);
    EXPECT_FALSE(daily.DisplayNonJeweledPromptIfNeeded()) << "it was seen on the other device";
}

TEST_F(DailyRules, RestoreCrownsFromALinkOnceTheyHaveBegun)
{
    Give(DailyHistory().Month(2026, 3, "ccv"));
    daily.AttemptRestoreFromUrl(Link({2026, 3, 2}, {2026, 3, 4}));
    EXPECT_EQ(Days(2026, 3), "ccv");
    // The link that came too early is kept and applied now. It covers days 2 to 4, so the late
    // crown of day 1 remains.
    daily.DoFirstUpdate();
    EXPECT_EQ(Days(2026, 3), "cJJJ");

    // The start is moved up to 1 July 2014, so nothing is recorded for the months before it.
    daily.AttemptRestoreFromUrl(Link({2013, 1, 1}, {2014, 7, 2}));
    EXPECT_EQ(daily.archives().GetOldestMonth(), KVNDateTime(2014, 7, 1));
    // Written out in full to pin the format apart from the Link helper: it unpacks to 1 July to 31
    // July 2014. The upper-case DCCR shows that the case of a parameter name does not matter.
    daily.AttemptRestoreFromUrl("cats://launch?DCCR=566898304103614239&dccrh=eb58468b3e61c03f71219896d2b4e53d");
    EXPECT_EQ(daily.GetNumCrownsEarnedInMonth(KVNDateTime(2014, 7, 1)), 31);

    daily.AttemptRestoreFromUrl(Link({2026, 3, 13}, {9999, 12, 31}));
    EXPECT_EQ(Days(2026, 3), "cJJJ........JJ") << "days that have not come are not restored";
    EXPECT_EQ(daily.archives().GetNewestMonth(), March(1));
}

TEST_F(DailyRules, RefuseOtherLinks)
{
    daily.DoFirstUpdate();
    // Without a hash the link is passed over, and no error is expected.
    daily.AttemptRestoreFromUrl("cats://launch?dccr=566898304103614239");
    // The case of the hash does matter. Twenty nines do not fit into 64 bits, and -1 has all bits
    // set, which gives month 255 and day 255.
    const std::pair<std::string, const char*> cases[] = {
        {"cats://launch?dccr=566898304103614239&dccrh=EB58468B3E61C03F71219896D2B4E53D", "hash code does not match"},
        {Link("99999999999999999999"), "could not be parsed as type `long`"},
        {Link({2026, 2, 30}, {2026, 3, 1}), "a day that does not exist"},
        {Link("-1"), "a day that does not exist"},
        {Link({2026, 3, 2}, {2026, 3, 1}), "invalid date range (3/2/2026 - 3/1/2026)"},
    };
    for (const auto& [link, error] : cases)
    {
        ConsoleWatch::ExpectError(error);
        daily.AttemptRestoreFromUrl(link);
    }
    EXPECT_FALSE(daily.archives().HasAnyArchives());
}

TEST_F(DailyRules, FuzzedCodesRestoreNothingImpossible)
{
    daily.DoFirstUpdate();
    ReadDamagedTexts({"566898304103614239", "570271608263803678"},
        [&](std::string_view code)
        {
            // The hash is made after the damage, so the bad code gets past that check and reaches
            // the reading of the dates.
            daily.AttemptRestoreFromUrl(Link(std::string(code)));
            const VYKDailyChallengeArchives& archives = daily.archives();
            if (archives.GetOldestMonth() < KVNDateTime(2014, 7, 1) || archives.HasChallengeBeenCompleted(March(15)))
                throw std::logic_error("A crown lies outside the days that there have been");
        });
}

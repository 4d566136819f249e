/*
 * Wins a daily challenge on a prepared history and checks what the analytics services are told
 * about it. The history given at launch sets the totals, and today's win then tips them over a
 * limit. The first test also compares the statistics menu with the reported totals, so that both
 * have to count alike.
 */
#include "content/texts/KVNLocalization.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "game/NimbrelGameLogic.h"
#include "robots/DailyHistory.h"
#include "shell/analytics/Analyst.h"
#include "shell/menus/NimbrelStatisticsMenu.h"

using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
using testing::IsSupersetOf;
using testing::Not;

namespace
{
void WinToday(BoardPlayer& board)
{
    VYKDailyChallengeManager::instance()->DealNextBestDailyChallengeGame();
    // Both conditions are needed, since an earlier board may be playable while the daily one is
    // still on its way.
    board.WaitUntil([&] { return board.game().IsGameDailyChallengeGame() && board.CanPlay(); }, "the daily board");
    board.Solve();
}
}  // namespace

TEST_F(Analyst, HearsOfADailyChallengeAndItsTrophy)
{
    // Nine crowns in March and one in January; the "v" day counts for nothing. Today's win makes
    // 11 in all, the tenth of March brings the bronze trophy, and the four jeweled ones become
    // five.
    Launch({}, DailyHistory().Month(2026, 3, "JJJJcccccv").Month(2026, 1, "c"));
    WaitForServices();
    // Switched on before the win, because the trophy event must already report the setting as On.
    VYKDailyChallengeManager::instance()->EnableNotifications({}, "Clicks", /*askTheOS*/ false);
    WinToday(*board);
    robot->NextFrame();

    EXPECT_THAT(Events("TreasureData"), IsSupersetOf({"DailyDealDealt", "TurnedOnDailyNotifications"}));
    // The blank after a figure keeps "1 " from matching 10 or 11. The date has none, so its last
    // digits are left open.
    EXPECT_THAT(Values("TreasureData", "EarnedBronzeTrophy"),
        AllOf(HasSubstr("stat_totaldailychallengeswon=11 "), HasSubstr("stat_totaldailychallengetrophies=1 "),
            HasSubstr("stat_totaldailychallengejeweledcrowns=5 "), HasSubstr("setting_dailynotifications=On "),
            HasSubstr("last_daily_challenge_date=17734824")));

    std::map<std::string, std::string> statistics;
    for (const auto& row : GetListViewEntriesForStatisticsMenu())
        if (const auto stat = std::dynamic_pointer_cast<VYKListViewEntryModelStat>(row))
            statistics[stat->ID] = stat->stat(KVNLocalization::currentCulture());
    EXPECT_EQ(statistics["Crowns"] + " " + statistics["Trophies"], "11 1");
}

TEST_F(Analyst, HearsOfAFirstDailyChallengeAsAMilestone)
{
    LaunchAndWait();
    WinToday(*board);
    robot->NextFrame();
    EXPECT_THAT(Events("AppsFlyer"), Contains("dailychallenge_completed_1"));
    // A single crown is far from the ten that a trophy takes.
    EXPECT_THAT(Events("TreasureData"), Not(Contains(HasSubstr("Trophy"))));
}

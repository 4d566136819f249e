/*
 * Plays the game against a simulated phone and checks when it asks for ratings, surveys and
 * notifications, how it leads to support and how it assigns test buckets. Each test launches the
 * game, often days later, wins boards and answers what comes up. Results are read from three
 * places: the screen, the addresses that were opened, and the recorded calls to the phone's
 * services. What the phone will answer has to be set before the launch or the step that asks for
 * it.
 */
#include "Matchers.h"
#include "core/save/KVNPrefbook.h"
#include "device/services/KVNNotificationServices.h"
#include "engine/files/Settings.h"
#include "engine/text/Label.h"
#include "game/NimbrelGameLogic.h"
#include "presentation/widgets/KVNBadge.h"
#include "puzzle/NimbrelGameWonResults.h"
#include "services/experiments/KVNABTestManager.h"
#include "shell/analytics/Analyst.h"
#include "shell/app/NimbrelCustomerServiceManager.h"
#include "shell/ui/NimbrelUIManager.h"
#include "statistics/NimbrelStatistics.h"

using namespace std::chrono_literals;

namespace
{
struct ServedPlayer : Analyst
{
    /// Four days after the installation, when rating and survey may be due.
    void Return()
    {
        Launch();
        // The first launch counts as the installation, the second comes four days after it.
        Launch(4 * 24h);
        robot->engine.application().simulatedNetwork = Network::Local;
        // This belongs to the engine of the current launch, so a test that launches again has to
        // set it again.
        robot->engine.application().openOutside = [this](const std::string& address) { opened.push_back(address); };
    }
    void WinAndSeeResults()
    {
        board->Solve();
        board->WaitUntil(
            [this]
            {
                // The condition also acts: a level may have been gained, and its box has to be
                // tapped away before the results can show.
                if (robot->CanTouch("levelUp/primary"))
                    robot->Tap("levelUp/primary");
                return robot->Sees("results");
            },
            "the results");
        robot->Wait(1);
    }
    void Choose(std::string_view button)
    {
        robot->Tap(button);
        robot->Wait(1);
    }
    void ExpectNextBoard()
    {
        board->WaitUntil([this] { return board->CanPlay(); }, "the next board");
    }
    bool IsBadged(std::string_view name) const
    {
        const SceneObject* found = robot->Find(name);
        // A wrong name fails here with its text, and the line below then returns false instead of
        // following a null pointer.
        EXPECT_TRUE(found) << name;
        return found && !found->GetComponentsInChildren<KVNBadge>().empty();
    }

    Names opened;
};
}  // namespace

TEST_F(ServedPlayer, IsAskedOneQuestionALaunchOnTheWayOutOfTheResults)
{
    // With the store's own dialog disabled, the rating is asked for in a message box of the game,
    // which the test can answer.
    phone.ads.parameters = {{"surveyUrl", "https://surveys.example/"}, {"DisableGPReviewSDK", true}};
    Return();
    WinAndSeeResults();
    Choose("results/next");
    // The survey question is open by now. It has to survive the turn, and the back key counts as a
    // no.
    robot->Turn(ScreenOrientation::LandscapeLeft);
    robot->Wait(0.5f);
    robot->PressBack();
    ExpectNextBoard();

    board->Deal("first-two");
    // A second win in the same launch: the way to the next board is free, and the rating has to
    // wait although it is due.
    WinAndSeeResults();
    Choose("results/next");
    ExpectNextBoard();
    board->Deal("first-two");
    EXPECT_THAT(Events("Flurry"), AllOf(IsSupersetOf({"SurveyPrompt", "SurveyNo"}), Not(Contains("RateMessageShown"))));

    Launch(5 * 24h);
    robot->engine.application().openOutside = [this](const std::string& address) { opened.push_back(address); };
    WinAndSeeResults();
    // This time the player leaves for the menu. The question comes in between, and after the
    // answer the play menu still opens, as was asked.
    Choose("results/menu");
    Choose("messageBox/button2");
    EXPECT_FALSE(robot->Sees("results"));
    EXPECT_TRUE(robot->CanTouch("playMenu/cancel"));
    EXPECT_THAT(opened, ElementsAre(EndsWith("details?id=" + Settings::Text("packageName"))));
    EXPECT_THAT(Events("Flurry"), IsSupersetOf({"RateMessageShown", "Rated"}));
    // Read from the save, because a later launch must know that the player has already rated.
    EXPECT_TRUE(BoardPlayer::ReadSave().GetBool("AppRater_Rated", false));
}

TEST_F(ServedPlayer, GoesOnWhenTheStoreHasAskedForARating)
{
    Return();
    WinAndSeeResults();
    // The store's flow is requested while the results are still up and launched only on the way
    // out, so the player need not wait for it.
    EXPECT_THAT(Told("RequestReviewFlow"), SizeIs(1)) << "loaded in advance";
    Choose("results/next");
    ExpectNextBoard();
    EXPECT_THAT(Told("LaunchReviewFlow"), SizeIs(1));
}

TEST_F(ServedPlayer, IsAskedAboutNotificationsAtTheTenthWin)
{
    Launch();
    // Eight wins are entered directly and the ninth is played, which must bring no question yet.
    for (int win = 0; win < 8; ++win)
        NimbrelStatistics::instance().UpdateGameWonStatistics({board->logic().activeGameModel(), 60, 0, false});
    WinAndSeeResults();
    EXPECT_FALSE(robot->Sees("messageBox"));
    Choose("results/next");
    ExpectNextBoard();

    board->Deal("first-two");
    WinAndSeeResults();
    // Emptied so that only the calls that follow the answer are counted.
    notebook->calls.clear();
    Choose("messageBox/button2");
    EXPECT_THAT(Told("requestPermission"), SizeIs(1));
    EXPECT_THAT(Told("scheduleNotification"), ElementsAre("7", "8", "9"));
    EXPECT_TRUE(robot->CanTouch("results/next"));

    // The game is now started through the second of the three notifications 7, 8 and 9, and the
    // report calls it 2.
    phone.tappedNotification = 8;
    LaunchAndWait(30 * 24h);
    EXPECT_THAT(Values("TreasureData", "Comeback_Notification"), HasSubstr("parameter_CBNotification=2"));
}

TEST_F(ServedPlayer, IsLedToAReplyFromSupport)
{
    Return();
    EXPECT_FALSE(IsBadged("header"));
    // The reply arrives unnoticed by the game, and the badge appears once the next board is dealt.
    phone.unreadSupportReplies = 1;
    board->Deal("first-two");
    EXPECT_TRUE(IsBadged("header"));

    // The row with the badge must be in view without any scrolling by the player.
    NimbrelUIManager::gameInstance()->ShowSettingsMenu();
    robot->Wait(1);
    ASSERT_TRUE(robot->CanTouch("CustomerSupport")) << "scrolled into view";
    EXPECT_TRUE(IsBadged("CustomerSupport"));
    Choose("CustomerSupport");
    EXPECT_FALSE(IsBadged("CustomerSupport"));
    EXPECT_THAT(Told("ShowConversation", "customMetadata.Current Board ID"), ElementsAre("first-two"));
    EXPECT_THAT(Told("ShowConversation", "customMetadata.TD"), ElementsAre("True"));

    // Two calls with no time between them. Together with the tap above, three requests may open
    // only two addresses.
    NimbrelCustomerServiceManager::gameInstance()->OpenSupport();
    NimbrelCustomerServiceManager::gameInstance()->OpenSupport();
    robot->Wait(0.1f);
    EXPECT_THAT(opened, ElementsAre(EndsWith("/conversation"), Settings::Text("supportAddress")));

    // With this setting of the phone on, a message comes up first, and no further address has been
    // opened while it is there.
    phone.isDontKeepActivitiesOn = true;
    Choose("CustomerSupport");
    EXPECT_TRUE(robot->Sees("messageBox"));
    EXPECT_THAT(opened, SizeIs(2));
    Choose("messageBox/button1");
    robot->PressBack();
    robot->Wait(1);
    EXPECT_FALSE(IsBadged("header"));
}

TEST_F(ServedPlayer, IsMovedToAnotherBucketByALinkAndByTheRemoteConfiguration)
{
    const auto reportedBucket = [this]
    {
        const bool hasCollapsed = std::ranges::count(Events("TreasureData"), "ab_BaselineCollapse") == 1;
        // The last report counts. The cut is as long as "baseline_a", so exactly one letter
        // follows the underscore and the rest of the list falls away.
        const std::string buckets = Told("AddEvent", "abtest_bucket").back();  // other tests may have theirs, too
        return buckets.substr(buckets.find("baseline_"), std::string_view("baseline_a").size()) +
               (hasCollapsed ? " collapsed" : "");
    };
    Launch();
    KVNABTestManager::instance()->SetUserBucketForTest("Baseline", 0);

    phone.ads.parameters["BaselineTestState"] = 2;
    // The remote value is there in this launch, but the player keeps the old bucket; the change
    // and its report come with the launch after.
    LaunchAndWait();
    EXPECT_EQ(reportedBucket(), "baseline_a");
    LaunchAndWait();
    EXPECT_EQ(reportedBucket(), "baseline_b collapsed");

    phone.ads.parameters.clear();
    Launch({}, [](KVNIStorageWriter&) {});
    KVNABTestManager::instance()->SetUserBucketForTest("Baseline", 1);
    // A link works within the launch that it starts, unlike the remote value, and moves the player
    // from the other bucket back to the first.
    phone.launchLink = "cats://launch?abtest=BaselineTestState&abbucket=baseline_a";
    LaunchAndWait();
    EXPECT_EQ(reportedBucket(), "baseline_a collapsed");
}

/*
 * Drives the running game through taps, pauses, deals, ads and direct calls, and compares the
 * events that come out with exact names, order and values. What the game must know at its start,
 * such as the save, the language, a notification or remote parameters, is set before it opens.
 * Several tests empty the notebook after the start, so that the events of the launch don't mix
 * with those under test. Flurry and TreasureData get different selections of the same actions,
 * which is why some tests read both.
 */
#include "Matchers.h"
#include "ads/KVNAdManager.h"
#include "analytics/events/NimbrelAdEvents.h"
#include "analytics/events/NimbrelAnalyticsEvents.h"
#include "content/texts/LocStringExtentions.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/save/KVNSaveFailure.h"
#include "game/NimbrelGameLogic.h"
#include "progression/levels/VYKProgressionManager.h"
#include "puzzle/NimbrelGameWonResults.h"
#include "shell/analytics/Analyst.h"
#include "shell/app/NimbrelAppManager.h"
#include "statistics/NimbrelStatistics.h"

using namespace NimbrelAnalyticsEvents;

TEST_F(Analyst, ReadsWhatAnAdvertisementHasEarned)
{
    // One advertisement as it is reported, with the texts that AppsFlyer must get for it.
    struct Case
    {
        AdData data;
        const char *type, *placement, *revenue, *source, *price;
    };
    // The revenue is the price divided by 1000: 2.5 gives 0.0025 and 999.99 gives 0.99999. The
    // third row names the price twice, and neither 3 nor Infinity counts, so the floor of 10,000
    // gives "10.", while the last value keeps its comma as it came. A placement without a value is
    // treated like a missing one.
    const Case cases[] = {
        {{{"td_session_event", "Rewarded"}, {"placementid", "p1"}, {"price", "2.5"}}, "RWD", "p1", "0.0025", "price",
            "2.5"},
        {{{"td_session_event", "Banner"}, {"tier", "Internal"}, {"price", "0"}}, "CP", "Unknown", "0.", "None", "0"},
        {{{"price", "3"}, {"pricefloor", "10,000"}, {"price", "Infinity"}, {"placementid", std::nullopt}}, "INT",
            "Unknown", "10.", "floor", "10,000"},
        {{{"price", "999.99"}}, "INT", "Unknown", "0.99999", "price", "999.99"},
    };
    LaunchAndWait();
    notebook->calls.clear();
    for (const auto& [data, type, placement, revenue, source, price] : cases)
    {
        LogAdData(data);
        // Values reads the last event of that name, so the notebook needn't be emptied between the
        // rows.
        EXPECT_EQ(Values("AppsFlyer", "af_ad_view"),
            FormatText("af_adrev_ad_type={0} placement_id={1} af_currency=USD af_revenue={2} revenue_source={3} "
                       "revenue_adwarden2={4} ",
                type, placement, revenue, source, price));
    }
    EXPECT_EQ(Events("TreasureData"), (Names{"Rewarded", "Banner"})) << "none without a name";

    notebook->calls.clear();
    LogAdData({{"td_session_event", "Ad"}, {"clicked", "Y"}, {"zqx_global_id", "7"}, {"AdNet", "n"}, {"", "x"}});
    EXPECT_EQ(Events("AppsFlyer"), (Names{"af_ad_click", "af_ad_view"}));
    // The end of the text is pinned: after the bucket come just these two parameters, with AdNet
    // in lower case. Neither zqx_global_id nor the nameless column may turn up there.
    EXPECT_THAT(
        Values("TreasureData", "Ad"), ContainsRegex("abtest_bucket=[^ ]+ parameter_clicked=Y parameter_adnet=n $"));
}

TEST_F(Analyst, LearnsHowTheGameWasOpened)
{
    phone.installedApps = {"com.zentrova.birch", "com.zentrova.hazel"};
    // This number doesn't fit into 32 bits, so it comes back unchanged only if it is read into
    // something wider.
    phone.notificationPayload = R"({"comeBackNotificationDay": 5000000000})";
    LaunchAndWait();
    EXPECT_EQ(Events("TreasureData"), (Names{"Comeback_Notification", "Start", "InstalledGameCheck", "Game resumed"}));
    EXPECT_THAT(Values("TreasureData", "Comeback_Notification"), EndsWith("parameter_CBNotification=5000000000 "));
    EXPECT_THAT(Values("TreasureData", "InstalledGameCheck"),
        AllOf(HasSubstr("parameter_acorn=False parameter_birch=True"), EndsWith("parameter_maple=False ")));

    notebook->calls.clear();
    for (const char* isReminder : {"false", "true"})
    {
        robot->engine.SetPaused(true);
        // The payload is exchanged during the pause, so that the game finds the new one when it
        // resumes.
        phone.notificationPayload =
            std::string(R"({"comeBackNotificationDay": 1, "isDailyChallengeReminder": )") + isReminder + "}";
        robot->engine.SetPaused(false);
    }
    KVNSaveFailure::onSaveLoadFailure().Trigger("Full", "no room");
    // Two resumes lead to one event of a notification, and neither repeats Comeback_Notification,
    // though both payloads carry its day.
    EXPECT_EQ(Events("TreasureData"), (Names{"EnteredFromDailyNotification", "load_save_failed"}));
}

TEST_F(Analyst, ReadsTitlesInEnglishAndDatesMonthFirst)
{
    phone.language = "de";
    // LaunchAndWait takes no save, hence the two separate calls. Launch writes the level into the
    // save before the game opens.
    Launch({}, [](KVNIStorageWriter& save) { save.SetUInt("Progression_Level", 3); });
    WaitForServices();
    VYKProgressionManager& progression = *VYKProgressionManager::instance();
    const VYKTitleData& title = progression.titles().titles.at(1);
    progression.SetSelectedTitleID(title.titleId);
    EXPECT_THAT(Values("TreasureData", "TitleSet"), HasSubstr("currenttitle=" + GetEnglish(title.maleTitleId) + " "));

    // With the 7th of March, day and month could both be months, so a swapped order would show as
    // 07/03/2025.
    board->logic().LoadGame(board->game().board(), GameType::Daily, false, false, KVNDateTime(2025, 3, 7));
    // Loading a board over the running game first ends that one as lost. TitleSet isn't in this
    // list, as Flurry doesn't get it.
    EXPECT_THAT(Events("Flurry"), ElementsAre("Start", "Game lost", "Game dealt"));
    EXPECT_THAT(Values("TreasureData", "Game dealt"), HasSubstr("parameter_dailychallengedate=03/07/2025 "));
}

TEST_F(Analyst, FollowsThePlayerThroughTheMenus)
{
    LaunchAndWait();
    robot->Wait(4);  // for the report of the settings
    notebook->calls.clear();
    // Does nothing instead of leaving the game. It has to be set after the launch, which creates a
    // new engine.
    robot->engine.application().openOutside = [](const std::string&) {};
    // The empty step stands for the back button, which leads out of HowToPlay.
    for (const std::string step : {"toolbar/games", "toolbar/play", "playMenu/cancel", "header/gear", "HowToPlay", "",
             "CustomerSupport", "Statistics", "STATISTICS_MENU/reset", "messageBox/button1"})
    {
        step.empty() ? robot->PressBack() : robot->Tap(step);
        robot->Wait(1);
    }
    EXPECT_EQ(Events("Flurry"),
        (Names{"ToolbarGames", "CP_Tray_Impression", "ToolbarPlay", "Support_Click", "SettingsStats"}));
    EXPECT_EQ(Events("TreasureData"),
        (Names{"ToolbarGames", "CP_Tray_Impression", "SettingsEnter", "HowToPlayShownFromSettings", "Support_Click",
            "SettingsStats", "PlayerResetStats"}));
}

TEST_F(Analyst, LearnsWhatBecameOfTheOfferOfHardMode)
{
    Launch({},
        [](KVNIStorageWriter& save)
        {
            save.SetBool("GameLogic_Hard_Mode_FTUE_Offer_Needed", true);
            save.SetBool("GameLogic_Has_Completed_Hard_FTUE", false);
        });
    WaitForServices();
    // The wins go straight into the statistics, which spares the test from solving five boards.
    for (int win = 0; win < 5; ++win)
        NimbrelStatistics::instance().UpdateGameWonStatistics({board->logic().activeGameModel(), 60, 0, false});
    for (const char* answer : {"messageBox/button2", "messageBox/button1"})
    {
        // Deals until the offer appears. The limit of ten keeps the loop from running on if it
        // never does.
        for (int deals = 0; deals < 10 && !robot->Sees("messageBox"); ++deals)
        {
            board->logic().LoadNextRandomGame();
            board->WaitForCats();
        }
        robot->Wait(1);
        robot->Tap(answer);
        robot->Wait(3);
    }
    Names told = Events("TreasureData");
    std::erase_if(told, [](const std::string& name) { return name.find("HardMode") == std::string::npos; });
    // Two boxes are answered, but HardModeShown is expected only once, before the first answer.
    EXPECT_EQ(told, (Names{"HardModeShown", "TryHardMode", "HardModeCancel"}));
}

TEST_F(Analyst, LearnsOfTheUpdateAndOfSlowFramesByTheRemoteConfiguration)
{
    // The first start leaves a save behind. The second is done in steps, because openOutside
    // belongs to the new engine and must be replaced before the game opens.
    Launch();
    Prepare();
    robot->engine.application().openOutside = [](const std::string&) {};
    // There is an update, and every frame counts as too slow.
    phone.ads.parameters = {{"UpdatePromptVersionNumber", 9999}, {"bad_performance_tracking", true},
        {"bad_performance_grace_period", 1}, {"bad_performance_rolling_window_time", 1},
        {"bad_performance_percent_threshold", "2"}};
    board->OpenGame();
    WaitForServices();
    robot->Tap("messageBox/button2");
    robot->Wait(1);
    board->Carry(0, board->SolutionCellOf(0), /*seconds*/ 3);
    EXPECT_THAT(Events("Flurry"), IsSupersetOf({"NewUpdatePrompt_Show", "NewUpdatePrompt_Confirm", "BadAd"}));
}

TEST_F(Analyst, HearsOfAVideoThatIsWatchedForItsReward)
{
    LaunchAndWait();
    notebook->calls.clear();
    phone.ads.Choose("usual");
    KVNAdManager::instance()->ActivateRewardedAds();
    KVNAdManager::instance()->DisplayRewardedVideo({}, {}, {}, {}, /*adEventParams*/ nullptr);
    robot->Wait(5.2f);
    robot->Tap("fullScreenAd/close");
    robot->Wait(0.2f);
    // Order and further events don't matter here, only that all four came.
    EXPECT_THAT(Events("TreasureData"), IsSupersetOf({"RVRequested", "RVStarted", "RVRewarded", "RVCompleted"}));
    EXPECT_EQ(KVNAdManager::instance()->rvsWatchedInCurrentSession, 1);
}

/*
 * Checks how events reach the services when these start late, are switched off, lack a key, throw,
 * refuse or are gone for a while. Most tests need exact timing: Launch returns while the slowest
 * service is still starting, so what is logged then has to wait, and WaitForServices lets it
 * through. Repeated starts share the save and the phone, but each one empties the notebook, so a
 * check after a start sees that run alone. The remaining tests cover what is remembered between
 * runs, such as sessions, days, milestones and ids.
 */
#include <bitset>
#include <thread>

#include "Matchers.h"
#include "ads/KVNAdManager.h"
#include "analytics/KVNFirebaseCrashlytics.h"
#include "analytics/events/NimbrelAnalyticsEvents.h"
#include "analytics/providers/KVNTreasureDataAnalyticsProvider.h"
#include "core/save/KVNPrefbook.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "shell/analytics/Analyst.h"
#include "shell/app/NimbrelAppManager.h"

using namespace std::chrono_literals;
using NimbrelAnalyticsEvents::GameLost;

namespace
{
constexpr std::chrono::days DAY{1};
// The position of a service is also its bit in Switches and its place in SWITCH_KEYS and in the
// names of SetRemoteSwitches. All four lists have to keep the same order: 0b1011 has bit 2 cleared
// and so switches off AppsFlyer.
const Names SERVICES = {"Flurry", "FirebaseAnalytics", "AppsFlyer", "TreasureData"};
using Switches = std::bitset<4>;
constexpr const char* SWITCH_KEYS[] = {
    "FlurryDataEnabled", "FirebaseAnalyticsEnabled", "AppsFlyerEnabled", "TreasureDataEnabled"};

// Its two bases together cover all of SERVICES, so logging it once must give each running service
// exactly one event.
struct ForEverybody : KVNFlurryTdEventBase, KVNFaAfEventBase
{
    explicit ForEverybody(const std::string& name) : KVNFlurryTdEventBase(name), KVNFaAfEventBase(name, name) {}
};

/// For the next start.
void SetRemoteSwitches(Switches switches)
{
    const char* names[] = {"flurryEnabled", "firebaseAnalytics", "appsflyer", "treasuredata"};
    for (std::size_t index = 0; index < switches.size(); ++index)
        Phone::instance().ads.parameters[names[index]] = switches.test(index);
}

/// Each stored combination, as it is and turned round by remote configuration while the services are starting.
struct AnySwitches : Analyst, testing::WithParamInterface<std::tuple<int, bool>>
{
};
}  // namespace

TEST_P(AnySwitches, EndInitializedAndTellWhoWaits)
{
    const Switches stored(static_cast<unsigned>(std::get<int>(GetParam())));
    const bool areTurned = std::get<bool>(GetParam());
    // Turns round just the four bits: 0b0101 stored becomes 0b1010.
    const Switches on = areTurned ? ~stored : stored;
    SetRemoteSwitches(on);
    Prepare();
    BoardPlayer::WriteSave("first-two",
        [&](KVNIStorageWriter& save)
        {
            for (std::size_t index = 0; index < stored.size(); ++index)
                save.SetBool(SWITCH_KEYS[index], stored[index]);
        });
    // Opens the loading scene instead of the whole game, to get hold of the managers while the
    // services are still starting.
    robot->Open("scenes/loading.xml");
    board->WaitUntil([] { return KVNAnalyticsManager::instance().get() != nullptr; }, "the managers");

    int told = 0;
    analytics().RegisterCallbackOnInitialization([&] { ++told; });
    KVNTreasureDataAnalyticsProvider::GetTreasureDataUdidAsync([&](const std::string&) { told += 10; });
    board->WaitUntil([] { return KVNAdManager::instance()->adParamsReceived(); }, "the switches");
    // Logged when the switches are known but services may still be starting. An event that is held
    // until then must arrive once, and not at all where the service is off.
    LogAnalytics<ForEverybody>("hello");
    WaitForServices();
    // Bit 2 is AppsFlyer. When only the remote configuration has switched it on, it starts late
    // and needs the longer wait.
    robot->Wait(areTurned && on[2] ? 7.1f : 0.1f);

    EXPECT_TRUE(analytics().isInitialized());
    // 1 and 10 make 11 only if each callback ran exactly once. A second call of the first would
    // give 12, a missing second one 1.
    EXPECT_EQ(told, 11);
    robot->engine.Quit();
    KVNPrefbook save = BoardPlayer::ReadSave();
    for (std::size_t index = 0; index < on.size(); ++index)
    {
        EXPECT_EQ(std::ranges::count(Events(SERVICES[index]), "hello"), on[index] ? 1 : 0) << SERVICES[index];
        // The default is the opposite of what is expected, so a key that was never saved fails
        // too.
        EXPECT_EQ(save.GetBool(SWITCH_KEYS[index], !on[index]), on[index]) << SERVICES[index];
    }
}
// Sixteen stored combinations, each kept and turned round, make 32 cases.
INSTANTIATE_TEST_SUITE_P(Analytics, AnySwitches, testing::Combine(testing::Range(0, 16), testing::Bool()));

TEST_F(Analyst, IsNotHeldUpByAMissingKey)
{
    const std::string key = Settings::Text("appsFlyerApiKey");
    Settings::Replace("appsFlyerApiKey", "");
    Launch();
    Settings::Replace("appsFlyerApiKey", key);
    // There is no wait before this check. Without its key AppsFlyer is left out, and nothing else
    // keeps the start from being complete by the end of Launch.
    EXPECT_TRUE(analytics().isInitialized());
    EXPECT_THAT(Told("initSDK"), IsEmpty());
}

TEST_F(Analyst, GetsTheNewestOfTooManyEarlyEventsInOrder)
{
    Launch();
    Names newest;
    for (int number = 1; number <= 150; ++number)
    {
        LogAnalytics<ForEverybody>(std::to_string(number));
        // Of 150 events the 99 from 52 to 150 survive. The oldest are dropped, and the rest keep
        // their order.
        if (number > 51)
            newest.push_back(std::to_string(number));
    }
    EXPECT_THAT(Told("Log"), IsEmpty());
    WaitForServices();
    for (const std::string& service : SERVICES)
    {
        Names events = Events(service);
        std::erase(events, "ZQID_Set");
        EXPECT_EQ(events, newest) << service;
    }
    // Waiting events aren't written to the crash log either, and the dropped ones never appear
    // there: the first line is that of event 52.
    EXPECT_EQ(Told("Log").front(), "[Analytics]: 52");

    robot->Wait(14.9f);
    // The upload isn't tied to the events themselves. The first one falls between 14.9 and 30.9
    // seconds after the wait for the services.
    EXPECT_THAT(Told("UploadEvents"), IsEmpty());
    robot->Wait(16);
    EXPECT_THAT(Told("UploadEvents"), SizeIs(1));
}

TEST_F(Analyst, LosesOnlyTheServiceThatIsBroken)
{
    ConsoleWatch::AllowErrors();
    for (const char* broken : {"Flurry", "AppsFlyer", "TreasureData", "Crashlytics", "FirebaseAnalytics"})
    {
        SCOPED_TRACE(broken);
        // Set before the start, so the service already throws at its first call. Crashlytics isn't
        // in SERVICES, so in its round all four must get the event.
        notebook->brokenService = broken;
        LaunchAndWait();
        LogAnalytics<ForEverybody>("hello");
        for (const std::string& service : SERVICES)
            EXPECT_EQ(std::ranges::count(Events(service), "hello"), service != broken) << service;
        EXPECT_TRUE(board->CanPlay());
    }
}

TEST_F(Analyst, HearsOfAServiceThatBreaksLater)
{
    LaunchAndWait();
    // This time the service has started well and throws only when the event comes. The others
    // still get the event, and the exception itself goes to the crash report.
    notebook->brokenService = "Flurry";
    ConsoleWatch::AllowErrors();
    LogAnalytics<GameLost>();
    EXPECT_TRUE(ConsoleWatch::HasSeen("Unable to log Analytic: NimbrelAnalyticsEvents::GameLost Reason: out of order"));
    EXPECT_THAT(Events("TreasureData"), Contains("Game lost"));
    EXPECT_THAT(Told("LogException"), ElementsAre("std::runtime_error"));
}

TEST_F(Analyst, PlaysOnAPhoneWithoutServices)
{
    phone.hasServices = false;
    ConsoleWatch::ExpectError("Could not resolve all Firebase dependencies");
    LaunchAndWait();
    board->Solve();
    // Being initialized doesn't mean that the events have been delivered: Flurry has none yet,
    // although a board was won.
    EXPECT_TRUE(analytics().isInitialized());
    EXPECT_THAT(Events("Flurry"), IsEmpty());

    phone.hasServices = true;
    // One frame after the services are back, the events that were held must be there.
    robot->NextFrame();
    EXPECT_THAT(Events("Flurry"), Contains("Game won"));
}

TEST_F(Analyst, GetsWhatFlurryRefusedLaterAndAtMostTenParameters)
{
    // Sets thirteen parameters, but "a" twice, which leaves twelve names. The second "a" doesn't
    // move to the end, so the last ten are c to l.
    struct Talkative : KVNFlurryEventBase
    {
        using KVNFlurryEventBase::KVNFlurryEventBase;
        void FillFlurryParameters(TextParameters& parameters) const override
        {
            for (const char letter : std::string("abcdefghijkla"))
                parameters.Set(std::string(1, letter), "");
        }
    };
    LaunchAndWait();
    notebook->calls.clear();
    notebook->refusingService = "Flurry";
    LogAnalytics<Talkative>("first");
    // Several frames pass while Flurry refuses. The notebook records nothing that is refused, so
    // "first" must be kept and then arrive once, ahead of "second".
    robot->Wait(0.1f);
    notebook->refusingService.clear();
    LogAnalytics<Talkative>("second");
    EXPECT_EQ(Events("Flurry"), (Names{"first", "second"}));
    EXPECT_EQ(Values("Flurry", "first"), "c= d= e= f= g= h= i= j= k= l= ");
}

TEST_F(Analyst, LinksSessionsOverBreaksAndRuns)
{
    LaunchAndWait();
    EXPECT_THAT(Values("TreasureData", "Start"), Not(HasSubstr("previous_session")));
    const std::string firstSession = analytics().treasureDataSessionId();
    // Copied now, because the next start empties the notebook.
    const Names firstTime = Told("AddEvent", "first_time_played"), installation = Told("SetCustomKey", "value");
    // A pause is enough to begin a new session, which names the one before it.
    robot->engine.SetPaused(true);
    robot->engine.SetPaused(false);
    LogAnalytics<GameLost>();
    EXPECT_THAT(Values("TreasureData", "Game lost"), HasSubstr("previous_session_id=" + firstSession));
    const std::string secondSession = analytics().treasureDataSessionId();

    LaunchAndWait(1h);
    // The new run continues from the session after the pause, not from the first one of the
    // earlier run.
    EXPECT_THAT(Told("AddEvent", "previous_session_id"), Each(secondSession));
    EXPECT_THAT(Told("AddEvent", "first_time_played"), Each(firstTime.at(0)));
    EXPECT_EQ(Told("SetCustomKey", "value"), installation);

    TextParameters identifiers;
    analytics().RegisterUserIdentifiers(identifiers);
    // The id that the crash reports got in the first run is also the one that the identifiers and
    // the customer service see.
    EXPECT_THAT(identifiers.entries,
        ElementsAre(Key("GFBAppInstanceID"), Key("AppsFlyerId"), Pair("TDUUID", installation.at(0))));
    EXPECT_EQ(analytics().GetCustomerServiceMetaData().at(1).value(), ColumnValue(installation.at(0)));
}

TEST_F(Analyst, HearsWhereThePlayerCameFrom)
{
    phone.launchLink = "https://example.com/cats";
    LaunchAndWait();
    robot->NextFrame();
    EXPECT_EQ(Told("AFLog"), (Names{"didReceiveConversionData", "onAppOpenAttribution"}));

    ConsoleWatch::ExpectError("Could not resolve all Firebase dependencies");
    phone.hasServices = false;
    LaunchAndWait();
    robot->NextFrame();
    // Without services both answers still come, but as their failing counterparts.
    EXPECT_EQ(Told("AFLog"), (Names{"didReceiveConversionDataWithError", "onAppOpenAttributionFailure"}));
}

TEST_F(Analyst, HearsOfADayOnlyOnThatDayAndOnlyOnce)
{
    Launch();
    // These times count from the very first start and don't add up, so the later starts of the
    // third day are only minutes apart.
    Launch(2 * DAY);
    EXPECT_THAT(Events("FirebaseAnalytics"), IsEmpty());

    ConsoleWatch::ExpectError("Could not resolve all Firebase dependencies");
    phone.hasServices = false;
    Launch(3 * DAY);  // and gone before anybody has taken it
    phone.hasServices = true;
    Launch(3 * DAY + 1min);  // and gone before the slower service has started
    // The event of the lost run was kept and reaches the first service that is ready. AppsFlyer
    // hasn't started yet and gets it in the next run, where Firebase must not get it again:
    // delivery is remembered for each service.
    EXPECT_EQ(Events("FirebaseAnalytics"), Names{"ThirdDay"});
    EXPECT_THAT(Events("AppsFlyer"), IsEmpty());
    LaunchAndWait(3 * DAY + 2min);
    EXPECT_THAT(Events("FirebaseAnalytics"), IsEmpty());
    EXPECT_EQ(Events("AppsFlyer"), (Names{"ThirdDay", "ZQID_Set"}));
    LaunchAndWait(3 * DAY + 3min);
    EXPECT_THAT(Events("AppsFlyer"), IsEmpty());
}

TEST_F(Analyst, HearsOfEachMilestoneOnceInTheFirstTwoWeeks)
{
    const auto deal = [](std::initializer_list<int> counts)
    {
        for (const int count : counts)
            LogConversion(VYKConversionEventType::GamesDealt, count);
    };
    Launch();
    deal({9});  // and gone before anybody has taken it
    Launch(1min);
    // 9 was already logged in the run before and 10 comes twice, yet each is told once. 11 is no
    // milestone and is left out.
    deal({9, 10, 10, 11, 12});
    WaitForServices();
    EXPECT_EQ(Events("AppsFlyer"), (Names{"ZQID_Set", "games_dealt_9", "games_dealt_10", "games_dealt_12"}));

    // Begins one minute before the two weeks are over. 12 is already known and 14 still counts,
    // but after the sleep of two minutes 16 comes too late.
    LaunchAndWait(14 * DAY - 1min);
    notebook->calls.clear();
    deal({12, 14});
    robot->engine.clock().Sleep(120);
    deal({16});
    EXPECT_EQ(Events("FirebaseAnalytics"), Names{"games_dealt_14"});
    EXPECT_EQ(BoardPlayer::ReadSave().GetString("CVA_gamesDealt_LoggedValues", ""), "9 10 12 ");
}

TEST_F(Analyst, HearsOfTheSettingsAtMostOnceADay)
{
    // Starts without Launch, so no save is written first. The ten seconds give the report time to
    // come, and a run without one returns "(not sent)".
    const auto settingsTold = [this](std::chrono::seconds later)
    {
        Prepare(later);
        board->OpenGame();
        robot->Wait(10);
        return Values("Flurry", "User_Settings_1");
    };
    EXPECT_EQ(settingsTold(0h), "(not sent)");
    EXPECT_EQ(settingsTold(1h), "Righthanded=True Sounds=True Music=True Orientation=Auto Piecetype=Cat Hardmode=False "
                                "PlacementConfirm=False ");
    // Only 23 hours after the report at 1h, so nothing is sent. At 26h it is 25 hours, and the
    // next report is due.
    EXPECT_EQ(settingsTold(24h), "(not sent)");
    EXPECT_NE(settingsTold(26h), "(not sent)");
}

TEST_F(Analyst, GetsTheMakersIdOnceAndThenStartsAtOnce)
{
    phone.ads.crossAppId = "";
    Launch();
    WaitForServices();
    LogAnalytics<ForEverybody>("hello");
    // The other services are ready, but AppsFlyer waits for the id, and its events wait with it.
    EXPECT_THAT(Events("AppsFlyer"), IsEmpty());
    phone.ads.crossAppId = "player-7";
    robot->Wait(1.1f);
    EXPECT_EQ(Told("setCustomerUserId"), Names{"player-7"});
    EXPECT_EQ(Events("AppsFlyer"), (Names{"hello", "ZQID_Set"}));

    // A run without the service doesn't forget it.
    SetRemoteSwitches(0b1011);
    Launch();
    // The second start empties the notebook, so only a run that follows one with the service
    // switched off is judged.
    Launch();
    EXPECT_THAT(Told("startSDK"), IsEmpty());
    SetRemoteSwitches(0b1111);
    Launch();
    // The id is known from the earlier run, so the service starts within Launch, without the wait
    // for it.
    EXPECT_THAT(Told("startSDK"), SizeIs(1));
    EXPECT_THAT(Events("AppsFlyer"), IsEmpty());
}

TEST_F(Analyst, HearsFromServicesThatAreSwitchedOnLate)
{
    // The first run stores AppsFlyer and TreasureData as switched off. The second learns only
    // after 12 seconds that they are on.
    SetRemoteSwitches(0b0011);
    Launch();
    SetRemoteSwitches(0b1111);
    phone.ads.secondsUntilParameters = 12;
    phone.ads.crossAppId = "";
    Launch();
    KVNAdManager::instance()->GetZQXID();  // in vain, and over before AppsFlyer starts
    std::string treasureDataId = "(no answer)";
    KVNTreasureDataAnalyticsProvider::GetTreasureDataUdidAsync([&](const std::string& id) { treasureDataId = id; });

    // 12 seconds until the switches arrive, then the same 7.1 that AppsFlyer gets above when it is
    // switched on late.
    robot->Wait(12 + 7.1f);
    LogAnalytics<ForEverybody>("hello");
    EXPECT_THAT(Events("AppsFlyer"), Contains("hello"));
    EXPECT_EQ(treasureDataId, KVNTreasureDataAnalyticsProvider::GetTreasureDataUdid());
    EXPECT_NE(treasureDataId, "");
}

TEST_F(Analyst, FindsTheFirstFiftyEarlyCallsInTheCrashReport)
{
    Prepare();
    KVNFirebaseCrashlytics::Initialize();
    // The second call must change nothing, or the count below would be higher.
    KVNFirebaseCrashlytics::Initialize();
    KVNFirebaseCrashlytics::SetCustomKey("key", "value");
    for (int number = 1; number <= 60; ++number)
        KVNLogger::LogWarning(std::to_string(number));
    EXPECT_THAT(notebook->calls, IsEmpty());

    KVNFirebaseCrashlytics::OnFirebaseInitialized();
    // Fifty early calls are kept: the key and the warnings 1 to 49. With one more call ahead of
    // them that makes 51. Unlike the waiting events, the oldest stay and the newest are dropped.
    ASSERT_THAT(notebook->calls, SizeIs(51));
    EXPECT_EQ(notebook->calls[1].name, "key");
    EXPECT_EQ(notebook->calls.back().name, "49");

    ConsoleWatch::ExpectError("boom");
    // Logs from another thread, and joins it at once so that the checks see its report.
    std::thread([] { KVNLogger::LogException(std::runtime_error("boom")); }).join();
    EXPECT_THAT(Told("Log").back(), StartsWith("[ZQError] "));
    EXPECT_EQ(Told("LogException", "message"), Names{"boom"});

    const std::filesystem::path folder = DataFolder::Path();
    ConsoleWatch::ExpectError("Can't open");
    KVNLogger::LogException(std::runtime_error("Can't open " + (folder / "save").string()));
    // Only the last part of the folder stays: /a/b/cats/save would become cats/save. The log line
    // must not hold the full path either.
    EXPECT_EQ(Told("LogException", "message").back(), "Can't open " + folder.filename().string() + "/save")
        << "the way there often holds the player's name";
    EXPECT_THAT(Told("Log").back(), Not(HasSubstr(folder.string())));
}

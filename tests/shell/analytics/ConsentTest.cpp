/*
 * Checks that the services hear no more than the player's consent and the phone's tracking limit
 * allow: before the game has asked, after an opt-out, after a withdrawal and during loading. The
 * tests prepare or launch the game, change the rights or the phone, and then read the notebook and
 * the requests that reached the test server. The notebook is emptied within a test where only
 * later calls may count.
 */
#include "Matchers.h"
#include "analytics/events/NimbrelAnalyticsEvents.h"
#include "analytics/providers/KVNTreasureDataAnalyticsProvider.h"
#include "engine/files/Files.h"
#include "robots/TestServer.h"
#include "shell/analytics/Analyst.h"

using NimbrelAnalyticsEvents::GameLost;

TEST_F(Analyst, HearsNothingOfAGameThatHasNotAsked)
{
    Prepare();
    robot->Open("scenes/main.xml");
    ConsoleWatch::ExpectError("private");
    KVNLogger::LogError("private");
    VYKStandardAnalyticsManager::TriggerAttributionUrl("https://ads.example/attr");
    robot->Wait(11);

    int told = 0;
    analytics().RegisterCallbackOnInitialization([&] { ++told; });
    KVNTreasureDataAnalyticsProvider::GetTreasureDataUdidAsync([&](const std::string& id) { told += id.empty(); });
    // Both callbacks have to run without any wait: the first adds 1, and the second adds 1 only
    // because the id it gets is empty.
    EXPECT_EQ(told, 2);
    EXPECT_EQ(TestServer::Count("/attr"), 0);
    EXPECT_THAT(notebook->calls, Each(Field(&ServiceCall::service, "Adwarden"))) << "only the ad library runs";
}

TEST_F(Analyst, SeesAnOptOutAndLimitedTrackingAtOnce)
{
    phone.advertisingId = "abc";
    phone.isAdTrackingLimited = false;
    Prepare();
    rights().CCPA_UserOptIn();
    LaunchAndWait();
    const auto tellAll = []
    {
        LogAnalytics<GameLost>();
        VYKStandardAnalyticsManager::TriggerAttributionUrl("https://ads.example/attr?device_id=device_id");
        VYKStandardAnalyticsManager::TriggerAttributionUrl("http://ads.example/attr?device_id=device_id");
    };

    tellAll();
    EXPECT_THAT(Values("TreasureData", "Game lost"), AllOf(HasSubstr("idfa=abc"), HasSubstr("=CCPAOptIn")));
    rights().CCPA_UserOptOut();
    tellAll();
    EXPECT_THAT(Values("TreasureData", "Game lost"), HasSubstr("=CCPAOptOut"));
    rights().CCPA_UserOptIn();
    phone.isAdTrackingLimited = true;
    tellAll();
    EXPECT_THAT(Values("TreasureData", "Game lost"), HasSubstr("idfa=n/a"));

    // The first entry comes from the start, the others from the opt-out and the second opt-in.
    // LaunchAndWait empties the notebook, so the opt-in before it leaves none, and the tracking
    // limit adds none.
    EXPECT_EQ(Told("setSharingFilterForPartners", "partners"), (Names{"", "all", ""}));
    EXPECT_EQ(Told("SetUserProperty", "value"), (Names{"true", "false", "true"}));
    Names attributions;
    for (const TestServer::Request& request : TestServer::Received("/attr"))
        attributions.push_back(request.query);
    // Six addresses are triggered but three requests arrive, one for each round. The word
    // device_id in them is replaced by abc in the first round alone.
    EXPECT_EQ(attributions, (Names{"device_id=abc", "device_id=device_id", "device_id=device_id"}));
}

TEST_F(Analyst, HearsNoMoreOnceConsentIsWithdrawn)
{
    phone.country = "AT";
    for (const bool haveServicesStarted : {true, false})
    {
        Launch();
        if (haveServicesStarted)
            WaitForServices();
        notebook->calls.clear();
        rights().UserConsentRevoked();
        EXPECT_EQ(Told("SetAnalyticsCollectionEnabled", "enabled"), Names{"False"});
        EXPECT_EQ(Told("SetCrashlyticsCollectionEnabled", "enabled"), Names{"False"});
        EXPECT_THAT(Told("ResetAnalyticsData"), SizeIs(1));
        EXPECT_THAT(Told("stopSDK"), SizeIs(haveServicesStarted ? 1 : 0));

        notebook->calls.clear();
        LogAnalytics<GameLost>();
        KVNLogger::LogWarning("private");
        robot->engine.SetPaused(true);
        robot->engine.SetPaused(false);
        robot->Wait(16);
        EXPECT_THAT(notebook->calls, IsEmpty());
        // The missing first letter lets the search match TreasureData and treasureData alike.
        EXPECT_THAT(Files::Read(DataFolder::Path() / "preferences.json").value_or(""),
            Not(AnyOf(HasSubstr("reasureData"), HasSubstr("AppsFlyer"), HasSubstr("Firebase"))));
        // Makes the next Launch write the save anew, so the second round doesn't begin with the
        // withdrawal of the first.
        isInstalled = false;
    }
}

TEST_F(Analyst, GetsNoCrashReportsOfWhoWithdrawsWhileTheGameLoads)
{
    phone.country = "AT";
    Prepare();
    BoardPlayer::GiveConsent();
    robot->Open("scenes/loading.xml");
    robot->NextFrame();
    rights().UserConsentRevoked();
    robot->Wait(1);
    KVNLogger::LogWarning("private");
    EXPECT_THAT(Told("Log"), IsEmpty());
}

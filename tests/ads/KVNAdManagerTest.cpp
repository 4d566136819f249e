/*
 * Plays through the ad manager's rules with a simulated library and clock: when an ad may show,
 * how long to wait for it, what is counted and what the player's privacy choices hold back.
 * Callbacks append words to one string, so a comparison checks both which of them came and in what
 * order. The tests move the clock themselves, and later steps build on the time and counts left by
 * earlier ones.
 */
#include "Matchers.h"
#include "ads/WithAds.h"
#include "core/app/KVNAppManager.h"
#include "core/phone/KVNUserDeviceInfo.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "core/save/KVNDictionaryStorage.h"

namespace
{
constexpr double SECONDS_A_DAY = 24 * 3600;

struct AdManager : WithAds
{
    bool Ask() { return ads().DisplayAd(Note("started"), Note("finished"), Note("none")); }
    /// Today, in all, interstitials, paid.
    static std::vector<int> Counts()
    {
        return {static_cast<int>(ads().adsShownToday()), ads().adsShownLifetime(), ads().interstitialAdsShownLifetime(),
            ads().paidInterstitialAndRVAdsShownLifetime()};
    }
};
}  // namespace

TEST_F(AdManager, AnswersEveryRequestWithOneCallback)
{
    Start("usual");
    ads().SetDontShowNextInterstitial();
    EXPECT_FALSE(Ask());
    // Empties the story as it is read, so that the next check sees only its own callbacks.
    EXPECT_EQ(std::exchange(story, ""), "finished ") << "skipped";
    EXPECT_FALSE(Ask());
    EXPECT_EQ(std::exchange(story, ""), "none ") << "nobody is greeted with an ad";
    engine.clock().Sleep(180);

    EXPECT_TRUE(Ask());
    EXPECT_TRUE(Sees("adLoading"));
    EXPECT_FALSE(Ask());
    WatchAndClose();
    EXPECT_EQ(std::exchange(story, ""), "started none finished ") << "a second request while the first shows";

    engine.clock().Sleep(175);
    EXPECT_FALSE(Ask());
    EXPECT_FALSE(Sees("adLoading"));
    // 175 and 5 seconds complete the 180 that must lie between ads. The refusals on the way do not
    // start the wait anew, or the last request would fail as well.
    engine.clock().Sleep(5);
    engine.application().simulatedNetwork = Network::None;
    EXPECT_FALSE(Ask());
    engine.application().simulatedNetwork = Network::Carrier;
    EXPECT_TRUE(Ask());
    EXPECT_EQ(story, "none none started ") << "too soon, without a network, and after three minutes";
}

TEST_F(AdManager, WaitsForALateAdAsLongAsItIsTold)
{
    scenario.parameters["AdLoadingScreen_MaxDuration"] = 3;
    Start("eager,late");
    Ask();
    // 2.8 seconds are just under the limit of 3, and the 0.4 that follow go just over it.
    Wait(2.8f);
    EXPECT_TRUE(Sees("adLoading"));
    EXPECT_EQ(story, "started ");
    Wait(0.4f);
    EXPECT_FALSE(Sees("adLoading"));
    EXPECT_EQ(story, "started finished ");
    // The late ad comes after the game has gone on. It must not call "finished" a second time.
    WatchAndClose(7.2f);
    EXPECT_EQ(story, "started finished ");
}

TEST_F(AdManager, KeepsAnAdThatOutlastsTheOverlayButNotOneThatNeverEnds)
{
    Start("eager,running,stuck");
    Ask();
    Wait(10);
    Tap(Vector2(5));
    // The overlay is gone, yet "finished" is still due: the ad keeps the game waiting, and another
    // request gets "none".
    EXPECT_FALSE(Sees("adLoading"));
    EXPECT_EQ(story, "started ") << "a touch on the ad is none on the game";
    EXPECT_FALSE(Ask());
    WatchAndClose();
    Wait(49);
    EXPECT_EQ(story, "started none finished ") << "the library had no other ad";
}

TEST_F(AdManager, CountsByDayAndKindAndKeepsTheCounts)
{
    Start();
    KVNDictionaryStorage old;
    old.SetInt("ADMANAGER_adsShownLifetime", 40);
    ads().LoadMyData(old);
    EXPECT_THAT(Counts(), ElementsAre(0, 40, 40, 40)) << "from a version that kept one count";

    ads().onPaidAdImpression.AddListener([this](int count) { story += "paid " + std::to_string(count) + " "; });
    for (const char* network : {"LocalNet", "Internal Demo"})
    {
        scenario.network = network;
        ads().DisplayAd({}, {}, {});
        WatchAndClose();
    }
    // The second ad, from the internal network, raises the lifetime count to 42 but not the paid
    // one, which stays at 41.
    EXPECT_EQ(story, "paid 41 ");
    EXPECT_EQ(KVNAdManager::GetAdMetaData().at(1).value(), "LocalNet,Internal Demo");

    KVNDictionaryStorage save;
    ads().SaveMyData(save);
    // Loading the old save first puts other numbers in place, so the counts below must come from
    // the new save.
    ads().LoadMyData(old);
    ads().LoadMyData(save);
    EXPECT_THAT(Counts(), ElementsAre(2, 42, 42, 41));
    engine.clock().Sleep(SECONDS_A_DAY);
    Ask();
    // A day later today's count starts again at 1 while the lifetime counts go on from 42 to 43.
    // The paid one stays, as the network is still the internal one.
    EXPECT_THAT(Counts(), ElementsAre(1, 43, 43, 41));
    ads().LoadMyData(save);
    // The save is from the day before, so its 2 ads no longer count for today.
    EXPECT_THAT(Counts(), ElementsAre(0, 42, 42, 41));
}

TEST_F(AdManager, LooksForTheCrossAppIdForTenSeconds)
{
    scenario.crossAppId = "";
    Start();
    ads().onZQXIDCached.AddListener([this](const std::string& id) { story += "[" + id + "]"; });
    for (int second = 0; second < 10; ++second)
    {
        EXPECT_EQ(ads().GetZQXID(), "");
        EXPECT_EQ(story, "");
        Wait(1);
    }
    Wait(5);
    // Ten requests during the search lead to a single answer, an empty id once the time is up.
    EXPECT_EQ(story, "[]");

    ads().GetZQXID();
    // Set only after the request, so the id has to be found by the new search that the request
    // began.
    scenario.crossAppId = "player-7";
    Wait(3);
    EXPECT_EQ(story, "[][player-7]");
    EXPECT_EQ(KVNUserDeviceInfo::instance().crossAppId(), "player-7");
    // Reading the stored id does not announce it again.
    EXPECT_EQ(story, "[][player-7]");
}

TEST_F(AdManager, TellsTheLibraryWhatThePlayerAllows)
{
    using enum KVNUserDataRightsFlagHandler::UserDataRightsDesignation;
    KVNUserDataRightsFlagHandler& rights = KVNUserDataRightsFlagHandler::instance();
    rights.currentUserDataRightsDesignation = CCPA;
    // Must come before the scene opens, as the opt-out is expected among the calls at the
    // library's start.
    rights.CCPA_UserOptOut();
    scenario.Choose("eager");
    scenario.gender = "female";
    Open("scenes/main.xml");
    Wait(0.2f);
    EXPECT_THAT(Told(), IsSupersetOf({"start com.zentrova.nimbrel", "optOutCCPA", "setSound true"}));
    EXPECT_EQ(ads().GetDemographicGender(), "");
    ads().SetCCPAOptOutStatus(false);
    EXPECT_EQ(ads().GetDemographicGender(), "female");

    rights.currentUserDataRightsDesignation = GDPR;
    ads().SetCCPAOptOutStatus(true);
    EXPECT_TRUE(KVNAppManager::instance()->DeleteLocalData(/*allowSavingAfter*/ false));
    ads().ShowBannerAd(KVNAdManager::BannerAdPosition::TopCenter);
    EXPECT_FALSE(Ask());
    // The opt-in stems from the CCPA part above. Under GDPR the CCPA opt-out is not passed on, and
    // once the data is deleted neither the banner nor the ad is requested.
    EXPECT_THAT(Told(), ElementsAre("optInCCPA", "revokeConsent", "clearBanner"));
}

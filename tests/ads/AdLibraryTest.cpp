/*
 * Checks the wrappers around the ad library and the event service against a simulated library that
 * notes the calls reaching it. A test chooses a scenario, calls the wrapper, lets time pass and
 * compares the notes. Reading the notes also empties them, so each comparison covers just the
 * calls since the one before, and the order of the steps matters.
 */
#include <thread>

#include "Matchers.h"
#include "ads/WithAds.h"
#include "ads/library/Adwarden.h"
#include "ads/library/ZQESControl.h"

using AdLibrary = WithAds;

namespace
{
// Keeps the order of the calls as a string, but only the thread of the last one.
struct Listener
{
    void One() { Hear('1'); }
    void Two() { Hear('2'); }
    void Hear(char what)
    {
        heard += what;
        thread = std::this_thread::get_id();
    }

    std::string heard;
    std::thread::id thread;
};
}  // namespace

TEST(AnAdwardenEvent, EndsTheLatestOfEqualSubscriptions)
{
    AdwardenEvent<> event;
    Listener listener, other;
    for (const auto operation : {&Listener::One, &Listener::Two, &Listener::One})
        event.Subscribe(&listener, operation);
    event.Unsubscribe(&other, &Listener::Two);
    // One, Two, One are subscribed, and the line before removes nothing since the object differs.
    // Taking away the later One leaves "12"; taking the earlier would leave "21".
    event.Unsubscribe(&listener, &Listener::One);
    event.Raise();
    EXPECT_EQ(listener.heard, "12");
}

TEST_F(AdLibrary, IsSilentOnOtherPlatforms)
{
    scenario.Choose("eager");
    Adwarden library("name", AdwardenPlatforms::iOS, /*consent*/ true, /*gdpr*/ false);
    Wait(1);
    EXPECT_FALSE(library.areAdParamsReady());
    EXPECT_FALSE(library.displayAd());
    EXPECT_EQ(library.getAdparamString("CpxEndpointUrl", "usual"), "usual");
    EXPECT_EQ(library.getVersion(), "-Vessa2.7.8.843");
    EXPECT_THAT(Told(), IsEmpty());
}

TEST_F(AdLibrary, GetsTheCallsThatItKnowsByOtherNames)
{
    scenario.Choose("eager");
    Adwarden library("name", AdwardenPlatforms::Android, /*consent*/ true, /*gdpr*/ false);
    EXPECT_THAT(Told(), ElementsAre("setBuildType 1", "start name"));
    library.showBanner(ZQBannerAdPosition::BottomCenter);
    library.showBanner(10, 20);
    library.hideVolumeControl(true);
    library.setAdParamsTimeout(4);
    library.activateRewardedAd("TierB");
    library.nativeAdClick(nullptr);
    EXPECT_TRUE(library.displayAd2("menu"));
    // There is no entry for hideVolumeControl: that call does not reach the library.
    EXPECT_THAT(Told(), ElementsAre("showBanner 5", "setBannerExactPosition true", "showBanner 10 20",
                            "setListenerTimeout 4", "activateRewardedAd TierB", "clickOnNativeAd", "displayAd menu"));

    Wait(1);
    std::vector<int> byType;
    // Begins at -1 to try a type out of range, so the second and fourth numbers below belong to
    // types 0 and 2.
    for (int type = -1; type <= 4; ++type)
        byType.push_back(library.getTotalAdsDisplayedByType(type));
    EXPECT_THAT(byType, ElementsAre(0, 1, 0, 1, 0, 0));
    EXPECT_GT(library.getTotalAdsRevenueByType(0), library.getTotalAdsRevenueByType(2));
    EXPECT_EQ(library.getTotalAdsRevenueByType(4), 0);
}

TEST_F(AdLibrary, IsAskedAgainForANativeAdOnlyAfterAnError)
{
    Adwarden library("name", AdwardenPlatforms::Android, /*consent*/ true, /*gdpr*/ false);
    library.requestNativeAd();
    // Drops the notes of the start and the first request, so that the next check can show that no
    // second request was made.
    Told();
    EXPECT_FALSE(library.displayNativeAd());
    EXPECT_THAT(Told(), IsEmpty());
    Wait(1);

    scenario.Choose("house");
    // Still has no ad to give, but after the error it asks again. The ad of that request is there
    // a second later.
    EXPECT_FALSE(library.displayNativeAd());
    Wait(1);
    const std::optional<NativeAd> ad = library.displayNativeAd();
    EXPECT_THAT(Told(), ElementsAre("requestNativeAd", "readyToDisplayNativeAd"));
    ASSERT_TRUE(ad && ad->iconImage);
    EXPECT_FALSE(ad->privacyImage);
    EXPECT_EQ(ad->adNetworkName, "Internal");
}

TEST_F(AdLibrary, HasAnEventServiceThatTellsOfUploadsOnItsOwnThread)
{
    EXPECT_EQ(ZQESControl::GetInstance(), nullptr);
    ZQESControl service;
    Listener listener;
    ZQESControl::GetInstance()->eventSentSuccess.Subscribe(&listener, &Listener::One);
    service.eventSentFail.Subscribe(&listener, &Listener::Two);
    const ZQESEvent event{{{"text", "a"}, {"long", std::int64_t{1}}, {"double", 0.5}, {"flag", true}}};
    const auto playASession = [&]
    {
        service.StartSession("Games");
        service.AddEvent(event, "Games");
        service.EndSession("Games");
        service.UploadEvents();
        Wait(0.1f);
    };

    service.InitZQES(/*database*/ "", "table", "app");
    playASession();
    // After the failed start the session goes nowhere: the notes hold initZQES and nothing of the
    // four calls that followed.
    EXPECT_TRUE(ConsoleWatch::HasSeen("ZQES: InitZQES() FAILED"));
    EXPECT_THAT(Told(), ElementsAre("initZQES"));

    service.InitZQES("base", "table", "app");
    playASession();
    EXPECT_THAT(Told(),
        ElementsAre("initZQES base", "startSession games", "addEvent Games", "endSession games", "uploadEvents 1"));
    service.SetEndpoint("https://events.example/");
    service.EnableAutoUploadEvents(2);
    service.AddEvent(event, "Games");
    // UploadEvents() is not called this time, so the success can only come from the automatic
    // upload.
    Wait(0.1f);
    EXPECT_EQ(listener.heard, "21") << "without an endpoint, and with one";
    EXPECT_NE(listener.thread, std::this_thread::get_id());
}

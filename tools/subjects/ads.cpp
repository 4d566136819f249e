/*
 * Leads one running game through banners, full-screen ads and a native ad, photographing each. The
 * steps share one player and depend on their order: each starts on the screen that the one before
 * left behind. Pictures are timed by waiting, so the delays set on the phone and the waits here
 * must change together.
 */
#include "Subject.h"
#include "ads/KVNAdManager.h"
#include "ads/native/KVNNativeAdsView.h"
#include "device/Phone.h"
#include "engine/data/Template.h"
#include "engine/interface/UIRect.h"
#include "presentation/screens/KVNUIManager.h"
#include "robots/BoardPlayer.h"

namespace
{
void Take(Photographer& photographer, const char* what, float seconds)
{
    photographer.player.Wait(seconds);
    photographer.Take(what);
}

void ShowBanners(Photographer& photographer)
{
    RobotPlayer& player = photographer.player;
    Take(photographer, "board", 2);
    player.Tap("header/gear");
    Take(photographer, "list", 1);
    // Dismissed while the list is still open, so that the next picture shows what takes the
    // banner's place.
    KVNAdManager::instance()->DismissBannerAd();
    Take(photographer, "house", 0.1f);
    player.PressBack();
    player.Wait(1);
}

void ShowFullScreenAds(Photographer& photographer)
{
    RobotPlayer& player = photographer.player;
    KVNAdManager& ads = *KVNAdManager::instance();
    // One second of delay leaves room for the loading picture: it is taken at 0.5 s, the ad itself
    // at 3.5 s.
    Phone::instance().ads.secondsUntilShown = 1;
    ads.DisplayAd({}, {}, {});
    Take(photographer, "loading", 0.5f);
    Take(photographer, "interstitial", 3);
    player.Tap("fullScreenAd/close");
    player.Wait(1);

    Phone::instance().ads.secondsUntilShown = 0;
    ads.DisplayRewardedVideo({}, {}, {}, {}, nullptr);
    Take(photographer, "video", 1);
    player.Wait(5);
    player.PressBack();
}

void ShowNativeAd(Photographer& photographer)
{
    KVNNativeAdsView::SetupNativeAd();
    photographer.player.Wait(4);
    SceneObject& canvas = KVNUIManager::instance()->GetUiRoot().object();
    Template::Load("screens/parts/native_ad.xml")->Instantiate(canvas).Need<KVNNativeAdsView>().Display();
    Take(photographer, "native", 0.1f);
}

const Subject ads("ads", "banners, the house banner, an interstitial, a rewarded video and a native ad",
    [](Photographer& photographer)
    {
        Phone::instance().ads.Choose("eager");
        BoardPlayer(photographer.player).OpenGameOn("first-heart");
        ShowBanners(photographer);
        ShowFullScreenAds(photographer);
        ShowNativeAd(photographer);
    });
}  // namespace

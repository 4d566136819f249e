/*
 * Joins the app to one ad client, with calls going down and events coming up. An operation runs
 * through a thin inline method to `adc`, which the constructor gets from the factory and which
 * isn't null, so no method checks it. In return the client calls the Fire methods of the listener
 * interface, and these raise the events. The client is created after the events and the flag and
 * destroyed before them, so they exist as long as it does. The tracking functions are static and
 * bypass the client.
 */
#pragma once

#include <atomic>
#include <memory>

#include "ads/library/AdwardenEvent.h"
#include "ads/library/AdwardenEventArgs.h"
#include "ads/library/IAdwarden2Client.h"

// Android alone can lead to a working client; the factory answers the other two with the inactive
// one.
enum class AdwardenPlatforms
{
    None,
    Android,
    iOS
};

namespace Adwarden2ClientFactory
{
/// The inactive client, unless the platform is Android and the phone has the library.
std::unique_ptr<IAdwarden2Client> getAdwarden2Client(IAdwarden2Listener& listener, const std::string& paramsName,
    AdwardenPlatforms platform, bool test, bool consent, bool gdpr);
}  // namespace Adwarden2ClientFactory

/// The one way to the maker's ad library, whichever platform's client is behind it.
///
/// Its operations are for the main thread. Its events come on the library's.
class Adwarden : public IAdwarden2Listener
{
public:
    static constexpr const char* bridgeVersion = "2.7.8.843";

    Adwarden(Text paramsName, AdwardenPlatforms platform, bool consent, bool gdpr);
    // Here the third argument is `test`, where the shorter form has `consent`. All are bools, so
    // adding or dropping one shifts their meaning without a compile error.
    Adwarden(Text paramsName, AdwardenPlatforms platform, bool test, bool consent, bool gdpr);

    /// The id by which the maker knows a player across its apps; empty while the library has none.
    static std::string getZQXGlobalID();

    // Raised straight from the Fire methods, without a change of thread, so a subscriber that
    // touches the scene has to get to the main thread itself. The client already runs when the
    // constructor returns, so an early notice can be missed; only `adParamsReady` has a flag to
    // make up for that.
    AdwardenEvent<> adDismissed, firstInterstitialLoaded, adBannerReady, adParamsReady, adDisplayTimeout, requestError,
        requestSuccess;
    AdwardenEvent<AdRewardEventArgs> adRewarded;
    AdwardenEvent<AdCrashDataEventArgs> adCrashData;
    AdwardenEvent<AdDataEventArgs> logAdData;
    AdwardenEvent<EventEventArgs> logEvent;
    AdwardenEvent<AdClickEventArgs> adClick;
    AdwardenEvent<OfferwallCreditsEventArgs> offerwallCredits;
    AdwardenEvent<ZQIDRecievedEventArgs> onZQIDReceived;
    /// For who subscribes to `adParamsReady` too late.
    bool areAdParamsReady() const { return _areAdParamsReady; }

    // Interstitials
    bool displayAd() { return adc->displayAd(); }
    bool displayAd(Text placement) { return adc->displayAd(placement); }
    bool displayAdTime(int secs) { return adc->displayAdTime(secs); }
    bool displayAdTime(int secs, Text placement) { return adc->displayAdTime(secs, placement); }
    bool displayAd2() { return adc->displayAd2(); }
    bool displayAd2(Text placement) { return adc->displayAd2(placement); }
    bool isAdDisplaying() { return adc->isAdDisplaying(); }
    bool isTimeForAd() { return adc->isTimeForAd(); }
    bool isInterstitialReady() { return adc->isInterstitialReady(); }
    std::string getLastDisplayAdNetworkName() { return adc->getLastDisplayAdNetworkName(); }

    // Rewarded videos
    std::string getRewardTierNames() { return adc->getRewardTierNames(); }
    void activateRewardedAd() { adc->activateRewardedAd(); }
    // A single text means a tier here but a placement in displayRewardedAd: "gold" is a tier to
    // the one and a placement to the other.
    void activateRewardedAd(Text tierName) { adc->activateRewardedAdWithTierName(tierName); }
    bool isRewardedAdAvailable() { return adc->isRewardedAdAvailable(); }
    bool isRewardedAdAvailableWithTierName(Text tierName) { return adc->isRewardedAdAvailableWithTierName(tierName); }
    bool displayRewardedAd() { return adc->displayRewardedAd(); }
    bool displayRewardedAd(Text placement) { return adc->displayRewardedAd(placement); }
    bool displayRewardedAdWithTierName(Text tierName) { return adc->displayRewardedAdWithTierName(tierName); }
    // Tier first, placement second; swapped, they would still compile.
    bool displayRewardedAdWithTierName(Text tierName, Text placement)
    {
        return adc->displayRewardedAdWithTierName(tierName, placement);
    }
    bool displayInternalRewardedAd() { return adc->displayInternalRewardedAd(); }
    std::string getLastRewardedAdNetworkName() { return adc->getLastRewardedAdNetworkName(); }
    std::string getLastRewardedAdSourceName() { return adc->getLastRewardedAdSourceName(); }
    bool getLastRewardedAdClicked() { return adc->getLastRewardedAdClicked(); }

    // Banners
    void showBanner(ZQBannerAdPosition position) { adc->showBanner(position); }
    void showBanner(ZQBannerAdPosition position, Text placement) { adc->showBanner(position, placement); }
    // The coordinates go on as they are: nothing here converts canvas units or dp.
    void showBanner(int x, int y) { adc->showBanner(x, y); }
    void showBanner(int x, int y, Text placement) { adc->showBanner(x, y, placement); }
    void clearBanner() { adc->clearBanner(); }
    void setBannerRefreshTime(int interval) { adc->setBannerRefreshTime(interval); }

    // Native ads
    void requestNativeAd() { adc->requestNativeAd(); }
    void requestNativeAd(Text placement) { adc->requestNativeAd(placement); }
    std::optional<NativeAd> displayNativeAd() { return adc->displayNativeAd(); }
    // The argument of this and the next two methods isn't used: the client isn't told which ad is
    // meant, and null makes no difference.
    void nativeDisplayFinished(const NativeAd*) { adc->nativeDisplayAdFinished(); }
    void nativeAdClick(const NativeAd*) { adc->nativeAdClick(); }
    void nativeAdPrivacyClick(const NativeAd*) { adc->nativeAdPrivacyClick(); }

    // Sources and the offerwall
    std::string getSourceNames() { return adc->getSourceNames(); }
    std::string getAdSourceInfo(Text source) { return adc->getAdSourceInfo(source); }
    bool requestAdFromSource(Text source) { return adc->requestAdFromSource(source); }
    bool displayAdFromSource(Text source) { return adc->displayAdFromSource(source); }
    bool isOfferwallAvailable() { return adc->isOfferwallAvailable(); }
    bool displayOfferwall() { return adc->displayOfferwall(); }

    // Remote configuration
    std::string getAdparamString(Text key, Text defaultValue) { return adc->getAdparamString(key, defaultValue); }
    int getAdparamInt(Text key, int defaultValue) { return adc->getAdparamInt(key, defaultValue); }
    bool getAdparamBool(Text key, bool defaultValue) { return adc->getAdparamBool(key, defaultValue); }
    // Gives JSON text that is still to be unpacked, as AdParamArrayWrapperStringToArray does:
    // {"arraydata":["a"]} becomes a vector with the one item a.
    std::string getAdparamArray(Text key, Text defaultValue) { return adc->getAdparamArray(key, defaultValue); }
    void setAdParamsTimeout(int timeout) { adc->setAdParamsTimeout(timeout); }

    // The player
    void setSound(bool sound) { adc->setSound(sound); }
    void hideVolumeControl(bool hide) { adc->hideVolumeControl(hide); }
    void allowDemographicAds() { adc->allowDemographicAds(); }
    void revokeConsent() { adc->revokeConsent(); }
    void optOutCCPA() { adc->optOutCCPA(); }
    void optInCCPA() { adc->optInCCPA(); }
    std::string getGender() { return adc->getGender(); }
    std::string getAgeRange() { return adc->getAgeRange(); }

    // Diagnostics
    void setLogging(bool log) { adc->setLogging(log); }
    // The client's version with the bridge's behind it: a client that answers 1.2 gives
    // 1.2-Vessa2.7.8.843.
    std::string getVersion() { return adc->getVersion() + "-Vessa" + bridgeVersion; }
    std::optional<std::string> getAdwardenError() { return adc->getAdwardenError(); }
    std::string getLastAdNets() { return adc->getLastAdNets(); }
    std::string getCachedAdInfo() { return adc->getCachedAdInfo(); }
    int getTotalAdsDisplayed() { return adc->getTotalAdsDisplayed(); }
    int getTotalAdsDisplayedByType(int adType) { return adc->getTotalAdsDisplayedByType(adType); }
    double getTotalAdsRevenue() { return adc->getTotalAdsRevenue(); }
    double getTotalAdsRevenueByType(int adType) { return adc->getTotalAdsRevenueByType(adType); }

    // The system's question whether the player may be tracked, which Android doesn't ask
    static int getTrackingAuthorizationStatus() { return 3; }
    // Does nothing, and so doesn't raise `trackingPopupComplete` either; that takes a call of
    // fireTrackingPopupComplete.
    static void showTrackingPopup() {}
    static void registerForAdNetworkAttribution() {}
    static void updateConversionValue(int) {}
    static void fireTrackingPopupComplete() { trackingPopupComplete.Raise(); }
    // One event for the whole program, not one for each Adwarden, so subscriptions outlast a
    // single instance.
    static inline AdwardenEvent<> trackingPopupComplete;

    // What the client calls
    void FireAdDismissed() override { adDismissed.Raise(); }
    // The code is passed on unread: the event comes whatever its value, so the subscriber has to
    // look at it.
    void FireAdRewarded(int errCode) override { adRewarded.Raise({errCode}); }
    void FireFirstInterstitialLoaded() override { firstInterstitialLoaded.Raise(); }
    void FireAdBannerReady() override { adBannerReady.Raise(); }
    // Not a plain raise like its neighbours: it also sets the flag behind areAdParamsReady.
    void FireAdParamsReady() override;
    void FireAdDisplayTimeout() override { adDisplayTimeout.Raise(); }
    void FireAdCrashData(const std::optional<std::string>& value, Text key) override
    {
        // Value first, then key, the reverse of KVNAdCrashDataEventArgs, so copy from one to the
        // other by name.
        adCrashData.Raise({value, key});
    }
    void FireLogAdData(Text json) override { logAdData.Raise({json}); }
    void FireLogEvent(Text eventName, Text json) override { logEvent.Raise({eventName, json}); }
    void FireAdClick(Text adSource, Text adNet, Text placement) override
    {
        // Three texts in a row: their order has to match the event's struct, as the compiler can't
        // notice a swap.
        adClick.Raise({adSource, adNet, placement});
    }
    void FireRequestError() override { requestError.Raise(); }
    void FireRequestSuccess() override { requestSuccess.Raise(); }
    void FireOfferwallCredits(int credits, int totalCredits) override
    {
        offerwallCredits.Raise({credits, totalCredits});
    }
    void FireOnZQIDReceived(Text zqid) override { onZQIDReceived.Raise({zqid}); }

private:
    // Atomic because the library's thread sets it while the main thread may read it. It has to
    // stay declared before the client, or its initialisation could wipe out a notice that the
    // client gave early.
    std::atomic<bool> _areAdParamsReady = false;
    /// Last, since it may notify as soon as it exists.
    std::unique_ptr<IAdwarden2Client> adc;
};

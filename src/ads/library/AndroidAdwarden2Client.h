/*
 * Connects the game's ad interfaces to the Android ad library in both directions. Calls go through
 * AndroidAdwarden2Client to its `library` member, mostly in one line, and notifications come back
 * through Adwarden2Listener, which the client owns and gives to the library at construction. Some
 * overrides reach a library method of another name, or join two interface methods into overloads
 * of one. Neither class locks or queues, so a listener's work runs inside the library's own
 * callback.
 */
#pragma once

#include "ads/library/IAdwarden2Client.h"
#include "device/ads/VessaAdwarden.h"

/// Passes the library's notifications on as they come, on the library's thread.
class Adwarden2Listener : public VessaAdwardenListener
{
public:
    using Text = const std::string&;

    // Keeps a reference and not a copy, so the listener must live at least as long as this object.
    // `explicit` stops a listener from being turned into a proxy unnoticed.
    explicit Adwarden2Listener(IAdwarden2Listener& listener) : listener(listener) {}

    void adDismissed() override { listener.FireAdDismissed(); }
    // The code goes on unchanged, whatever its value, so telling an earned reward from a failed
    // one is left to the receiver.
    void adRewarded(int errCode) override { listener.FireAdRewarded(errCode); }
    void firstInterstitialLoaded() override { listener.FireFirstInterstitialLoaded(); }
    void adBannerReady() override { listener.FireAdBannerReady(); }
    void adParamsReady() override { listener.FireAdParamsReady(); }
    void adDisplayTimeout() override { listener.FireAdDisplayTimeout(); }
    // An absent value is passed on as absent and not as an empty string, so the receiver can tell
    // the two apart. The value comes before the key, in both this call and the one it makes.
    void adCrashData(const std::optional<std::string>& value, Text key) override
    {
        listener.FireAdCrashData(value, key);
    }
    void logAdData(Text json) override { listener.FireLogAdData(json); }
    void logEvent(Text eventName, Text json) override { listener.FireLogEvent(eventName, json); }
    // Three strings of the same type stand side by side, so the compiler would not notice if two
    // were swapped. Their order must match `FireAdClick`.
    void adClick(Text adSource, Text adNet, Text placement) override
    {
        listener.FireAdClick(adSource, adNet, placement);
    }
    void requestError() override { listener.FireRequestError(); }
    void requestSuccess() override { listener.FireRequestSuccess(); }
    void offerwallCredits(int credits, int totalCredits) override
    {
        listener.FireOfferwallCredits(credits, totalCredits);
    }
    void onZQIDReceived(Text zqid) override { listener.FireOnZQIDReceived(zqid); }

private:
    // Not owned. It is bound once at construction and cannot be pointed at another listener later.
    IAdwarden2Listener& listener;
};

/// Binds each operation to the phone's ad library, and decides nothing itself.
class AndroidAdwarden2Client : public IAdwarden2Client
{
public:
    // The listener must be ready for calls before this runs, because the library receives the
    // proxy during construction. It must also outlive the client, since the proxy refers to it.
    AndroidAdwarden2Client(IAdwarden2Listener& listener, Text paramsName, bool test, bool consent, bool gdpr);
    // Static, so the identifier can be asked for without a client and without starting the library
    // through one.
    static std::string getZQXGlobalID() { return Adwarden2::getZQXGlobalID(); }

    // Interstitials
    bool displayAd() override { return library.displayAd(); }
    bool displayAd(Text placement) override { return library.displayAd(placement); }
    // The seconds go to the library as they are, with no range check here, and the library decides
    // what they mean for zero or less.
    bool displayAdTime(int secs) override { return library.displayAdTime(secs); }
    bool displayAdTime(int secs, Text placement) override { return library.displayAdTime(secs, placement); }
    // Does the same as `displayAd` on this platform: both overloads call the library's
    // `displayAd`, so the choice between the two names makes no difference here.
    bool displayAd2() override { return library.displayAd(); }
    bool displayAd2(Text placement) override { return library.displayAd(placement); }
    bool isAdDisplaying() override { return library.isAdDisplaying(); }
    bool isTimeForAd() override { return library.isTimeForAd(); }
    bool isInterstitialReady() override { return library.isInterstitialReady(); }
    std::string getLastDisplayAdNetworkName() override { return library.getLastDisplayAdNetworkName(); }

    // Rewarded videos
    std::string getRewardTierNames() override { return library.getRewardedTierNames(); }
    void activateRewardedAd() override { library.activateRewardedAd(); }
    // The interface gives the tier variant a name of its own, while the library overloads one
    // name. The tier name argument alone picks the right overload, so dropping it would still
    // compile and activate without a tier.
    void activateRewardedAdWithTierName(Text tierName) override { library.activateRewardedAd(tierName); }
    bool isRewardedAdAvailable() override { return library.isRewardedAdAvailable(); }
    bool isRewardedAdAvailableWithTierName(Text tierName) override { return library.isRewardedAdAvailable(tierName); }
    bool displayRewardedAd() override { return library.displayRewardedAd(); }
    bool displayRewardedAd(Text placement) override { return library.displayRewardedAd(placement); }
    bool displayRewardedAdWithTierName(Text tierName) override
    {
        return library.displayRewardedAdWithTierName(tierName);
    }
    // Tier first, placement second. Both are strings, so swapping them would compile and ask for
    // the wrong tier.
    bool displayRewardedAdWithTierName(Text tierName, Text placement) override
    {
        return library.displayRewardedAdWithTierName(tierName, placement);
    }
    bool displayInternalRewardedAd() override { return library.displayInternalRewardedAd(); }
    std::string getLastRewardedAdNetworkName() override { return library.getLastRewardedAdNetworkName(); }
    std::string getLastRewardedAdSourceName() override { return library.getLastRewardedAdSourceName(); }
    bool getLastRewardedAdClicked() override { return library.getLastRewardedAdClicked(); }

    // Banners
    void showBanner(ZQBannerAdPosition position) override;
    // The overloads that take a position pass it on as a number, and those that take two integers
    // first switch the library to exact positions. The scoped enum keeps the pairs apart, because
    // an integer does not convert to it by itself.
    void showBanner(ZQBannerAdPosition position, Text placement) override;
    void showBanner(int x, int y) override;
    void showBanner(int x, int y, Text placement) override;
    void clearBanner() override { library.clearBanner(); }
    void setBannerRefreshTime(int interval) override { library.setBannerRefreshTime(interval); }

    // Native ads
    void requestNativeAd() override { library.requestNativeAd(); }
    void requestNativeAd(Text placement) override { library.requestNativeAd(placement); }
    // Not a plain getter: when no ad is ready and the last attempt has failed, it also requests a
    // new one. When it does return an ad, the library has been told that the ad is about to be
    // displayed.
    std::optional<NativeAd> displayNativeAd() override;
    void nativeDisplayAdFinished() override { library.nativeDisplayAdFinished(); }
    // Clicks have to be reported by the game, because it draws the native ad itself and the
    // library sees no touch on it.
    void nativeAdClick() override { library.clickOnNativeAd(); }
    void nativeAdPrivacyClick() override { library.clickOnNativePrivacy(); }

    // Sources and the offerwall
    std::string getSourceNames() override { return library.getSourceNames(); }
    std::string getAdSourceInfo(Text source) override { return library.getAdSourceInfo(source); }
    bool requestAdFromSource(Text source) override { return library.requestAdFromSource(source); }
    bool displayAdFromSource(Text source) override { return library.displayAdFromSource(source); }
    bool isOfferwallAvailable() override { return library.isOfferwallAvailable(); }
    bool displayOfferwall() override { return library.displayOfferwall(); }

    // Remote configuration
    std::string getAdparamString(Text key, Text defaultValue) override
    {
        return library.getAdparamString(key, defaultValue);
    }
    // The default travels to the library with the key, so the choice between a stored value and
    // the default is made there and not here.
    int getAdparamInt(Text key, int defaultValue) override { return library.getAdparamInt(key, defaultValue); }
    bool getAdparamBool(Text key, bool defaultValue) override { return library.getAdparamBool(key, defaultValue); }
    std::string getAdparamArray(Text key, Text defaultValue) override
    {
        return library.getAdparamArray(key, defaultValue);
    }
    // The library knows this setting as its listener timeout. The number is passed without
    // conversion, so it is in whatever unit the library expects.
    void setAdParamsTimeout(int timeout) override { library.setListenerTimeout(timeout); }

    // The player
    void setSound(bool sound) override { library.setSound(sound); }
    // Has no effect on this platform. The override must exist because the interface method is pure
    // virtual, and the parameter is unnamed because it is not used.
    void hideVolumeControl(bool) override {}
    void allowDemographicAds() override { library.allowDemographicAds(); }
    void revokeConsent() override { library.revokeConsent(); }
    void optOutCCPA() override { library.optOutCCPA(); }
    void optInCCPA() override { library.optInCCPA(); }
    std::string getGender() override { return library.getGender(); }
    std::string getAgeRange() override { return library.getAgeRange(); }

    // Diagnostics
    void setLogging(bool log) override { library.setLogging(log); }
    std::string getVersion() override { return library.getVersion(); }
    // An absent result stays distinct from an empty message, so test whether there is a value
    // before reading it.
    std::optional<std::string> getAdwardenError() override { return library.getAdwardenError(); }
    std::string getLastAdNets() override { return library.getLastAdNets(); }
    std::string getCachedAdInfo() override { return library.getCachedAdInfo(); }
    int getTotalAdsDisplayed() override { return library.getTotalAdsDisplayed(); }
    // Takes the interface's number, from 0 to 3, and converts it to the library's type. A number
    // outside that range gives 0.
    int getTotalAdsDisplayedByType(int adType) override;
    double getTotalAdsRevenue() override { return library.getTotalAdsRevenue(); }
    double getTotalAdsRevenueByType(int adType) override;

private:
    // Declared before `library` on purpose: members are built in this order and destroyed in
    // reverse. The library is given the proxy in its constructor, so the proxy must exist first
    // and must still be there while the library is torn down. Swapping the two lines would break
    // both.
    Adwarden2Listener proxy;
    VessaAdwarden library;
};

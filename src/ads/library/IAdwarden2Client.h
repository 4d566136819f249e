/*
 * Separates the game from any one ad library by means of two interfaces and the data they
 * exchange. The game calls IAdwarden2Client, and a client reports back through the
 * IAdwarden2Listener it was given. Display and availability calls answer at once with a bool,
 * whereas the outcome of an ad, such as a dismissal or a reward, comes later as a notification.
 * Since notifications may come on another thread, a listener has to guard any state it shares with
 * the game.
 */
#pragma once

#include <optional>
#include <string>

// The order matters, because the Android client casts the enumerator to an int for the library.
// The values run from 0 for TopLeft to 6 for BottomRight, so inserting or moving one would shift
// the banners of those after it.
enum class ZQBannerAdPosition
{
    TopLeft,
    TopCenter,
    TopRight,
    Centered,
    BottomLeft,
    BottomCenter,
    BottomRight
};

/// An ad that the game lays out itself.
struct NativeAd
{
    // The Android client fills this struct with designated initialisers, which C++ accepts only in
    // the order of declaration. Reordering the fields means reordering that code too.
    std::string titleText, mainText, callToAction;
    /// The bytes of picture files.
    std::optional<std::string> iconImage, privacyImage;
    // The network that supplied this ad, read together with the texts so that it belongs to the
    // same ad.
    std::string adNetworkName;
};

/// What a client tells of the library, on whichever thread the library uses.
class IAdwarden2Listener
{
public:
    using Text = const std::string&;

    // Virtual, so that an implementation is destroyed in full when deleted through this interface.
    virtual ~IAdwarden2Listener() = default;

    virtual void FireAdDismissed() = 0;
    virtual void FireFirstInterstitialLoaded() = 0;
    // Comes for failures too, so check the code before granting anything.
    virtual void FireAdRewarded(int errCode) = 0;
    virtual void FireAdBannerReady() = 0;
    virtual void FireAdParamsReady() = 0;
    virtual void FireAdDisplayTimeout() = 0;
    // The value may be absent while the key is always given. Note the order, value before key.
    virtual void FireAdCrashData(const std::optional<std::string>& value, Text key) = 0;
    virtual void FireLogAdData(Text json) = 0;
    virtual void FireLogEvent(Text eventName, Text json) = 0;
    virtual void FireAdClick(Text adSource, Text adNet, Text placement) = 0;
    virtual void FireRequestError() = 0;
    virtual void FireRequestSuccess() = 0;
    // The first number is the credits of this notification and the second the total, both plain
    // ints that would swap without a compiler error.
    virtual void FireOfferwallCredits(int credits, int totalCredits) = 0;
    virtual void FireOnZQIDReceived(Text zqid) = 0;
};

/// The ad library of one platform.
class IAdwarden2Client
{
public:
    using Text = const std::string&;

    // Lets the owner hold either platform's client through a pointer to this interface and delete
    // it correctly.
    virtual ~IAdwarden2Client() = default;

    // Interstitials. A display call answers whether an ad starts.
    virtual bool displayAd() = 0;
    virtual bool displayAd(Text placement) = 0;
    virtual bool displayAdTime(int secs) = 0;
    virtual bool displayAdTime(int secs, Text placement) = 0;
    // A separate entry beside `displayAd`, which a platform may treat alike: the Android client
    // sends both to the same library call.
    virtual bool displayAd2() = 0;
    virtual bool displayAd2(Text placement) = 0;
    virtual bool isAdDisplaying() = 0;
    virtual bool isTimeForAd() = 0;
    virtual bool isInterstitialReady() = 0;
    virtual std::string getLastDisplayAdNetworkName() = 0;

    // Rewarded videos
    virtual std::string getRewardTierNames() = 0;
    virtual void activateRewardedAd() = 0;
    // Pairs with `isRewardedAdAvailableWithTierName` and `displayRewardedAdWithTierName`, so use
    // the same tier name in all three.
    virtual void activateRewardedAdWithTierName(Text tierName) = 0;
    virtual bool isRewardedAdAvailable() = 0;
    virtual bool isRewardedAdAvailableWithTierName(Text tierName) = 0;
    virtual bool displayRewardedAd() = 0;
    virtual bool displayRewardedAd(Text placement) = 0;
    virtual bool displayRewardedAdWithTierName(Text tierName) = 0;
    virtual bool displayRewardedAdWithTierName(Text tierName, Text placement) = 0;
    virtual bool displayInternalRewardedAd() = 0;
    virtual std::string getLastRewardedAdNetworkName() = 0;
    virtual std::string getLastRewardedAdSourceName() = 0;
    virtual bool getLastRewardedAdClicked() = 0;

    // Banners
    virtual void showBanner(ZQBannerAdPosition position) = 0;
    virtual void showBanner(ZQBannerAdPosition position, Text placement) = 0;
    // Coordinates instead of a named position. No unit or origin is fixed by this interface, so
    // they are passed in the terms of the platform's library.
    virtual void showBanner(int x, int y) = 0;
    virtual void showBanner(int x, int y, Text placement) = 0;
    virtual void clearBanner() = 0;
    virtual void setBannerRefreshTime(int interval) = 0;

    // Native ads. The library knows one at a time.
    virtual void requestNativeAd() = 0;
    virtual void requestNativeAd(Text placement) = 0;
    // Empty when there is nothing to show yet, which is a normal answer and not a failure. Ask
    // again later, since a client may use the call to request another ad after an error.
    virtual std::optional<NativeAd> displayNativeAd() = 0;
    // The counterpart of `displayNativeAd`: call it when the game has taken the ad off the screen.
    virtual void nativeDisplayAdFinished() = 0;
    virtual void nativeAdClick() = 0;
    virtual void nativeAdPrivacyClick() = 0;

    // Sources and the offerwall
    virtual std::string getSourceNames() = 0;
    virtual std::string getAdSourceInfo(Text source) = 0;
    virtual bool requestAdFromSource(Text source) = 0;
    virtual bool displayAdFromSource(Text source) = 0;
    virtual bool isOfferwallAvailable() = 0;
    virtual bool displayOfferwall() = 0;

    // Remote configuration. An array comes as JSON.
    virtual std::string getAdparamString(Text key, Text defaultValue) = 0;
    // The caller supplies the default with each call, so two places that read the same key should
    // pass the same one.
    virtual int getAdparamInt(Text key, int defaultValue) = 0;
    virtual bool getAdparamBool(Text key, bool defaultValue) = 0;
    virtual std::string getAdparamArray(Text key, Text defaultValue) = 0;
    virtual void setAdParamsTimeout(int timeout) = 0;

    // The player
    virtual void setSound(bool sound) = 0;
    virtual void hideVolumeControl(bool hide) = 0;
    virtual void allowDemographicAds() = 0;
    virtual void revokeConsent() = 0;
    virtual void optOutCCPA() = 0;
    virtual void optInCCPA() = 0;
    virtual std::string getGender() = 0;
    virtual std::string getAgeRange() = 0;

    // Diagnostics. The ad types count from 0: interstitial, rewarded, banner, native.
    virtual void setLogging(bool log) = 0;
    virtual std::string getVersion() = 0;
    virtual std::optional<std::string> getAdwardenError() = 0;
    virtual std::string getLastAdNets() = 0;
    virtual std::string getCachedAdInfo() = 0;
    virtual int getTotalAdsDisplayed() = 0;
    // Numbers outside 0 to 3 give 0 in the clients of this program, and so does a type with no ads
    // displayed.
    virtual int getTotalAdsDisplayedByType(int adType) = 0;
    virtual double getTotalAdsRevenue() = 0;
    virtual double getTotalAdsRevenueByType(int adType) = 0;
};

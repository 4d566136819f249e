#pragma once

#include <array>
#include <optional>
#include <set>
#include <string>

#include "device/ads/AdParameterStore.h"
#include "device/ads/AdViews.h"
#include "device/ads/LibraryScheduler.h"

/// Hears the ad library, on the library's own thread and never from inside one of its calls.
class VessaAdwardenListener
{
public:
    virtual ~VessaAdwardenListener() = default;

    virtual void adDismissed() = 0;
    virtual void adRewarded(int errCode) = 0;
    virtual void firstInterstitialLoaded() = 0;
    virtual void adBannerReady() = 0;
    virtual void adParamsReady() = 0;
    virtual void adDisplayTimeout() = 0;
    virtual void adCrashData(const std::optional<std::string>& value, const std::string& key) = 0;
    virtual void logAdData(const std::string& json) = 0;
    virtual void logEvent(const std::string& eventName, const std::string& json) = 0;
    virtual void adClick(const std::string& source, const std::string& net, const std::string& placement) = 0;
    virtual void requestError() = 0;
    virtual void requestSuccess() = 0;
    virtual void offerwallCredits(int credits, int totalCredits) = 0;
    virtual void onZQIDReceived(const std::string& zqid) = 0;
};

/// What the ad library answers without having been started.
namespace Adwarden2
{
/// Whether the phone has the library at all.
bool isInstalled();
void setBuildType(int type);
/// The id by which the maker knows a player across its apps; empty while there is none.
std::string getZQXGlobalID();
}  // namespace Adwarden2

namespace ZQAdNetController
{
enum class AdTypes
{
    INTERSTITIAL,
    REWARDED,
    BANNER,
    NATIVE
};
}

/// The maker's ad library, simulated: it decides when there is an ad, draws it over the game, and holds the remote
/// configuration. `Phone::ads` says how it behaves; what it is told goes to the record.
class VessaAdwarden
{
public:
    using Text = const std::string&;
    using AdTypes = ZQAdNetController::AdTypes;

    /// The listener outlives it.
    VessaAdwarden(
        VessaAdwardenListener& listener, Text paramsName, bool test, bool consent, bool gdpr, Text engineVersion);
    VessaAdwarden(const VessaAdwarden&) = delete;

    // Interstitials. A display call answers whether an ad starts.
    bool displayAd(Text placement = "");
    /// With its own least time since the last one, or since the start.
    bool displayAdTime(int secs, Text placement = "");
    bool isAdDisplaying() const { return claimsToDisplay; }
    bool isTimeForAd() const;
    bool isInterstitialReady() const { return CanStartFullScreenAd(); }
    std::string getLastDisplayAdNetworkName() const { return lastDisplayNetwork; }

    // Rewarded videos. A tier has none before it was activated.
    std::string getRewardedTierNames() const;
    void activateRewardedAd();
    void activateRewardedAd(Text tierName);
    bool isRewardedAdAvailable() const;
    bool isRewardedAdAvailable(Text tierName) const;
    bool displayRewardedAd(Text placement = "");
    bool displayRewardedAdWithTierName(Text tierName, Text placement = "");
    bool displayInternalRewardedAd();
    std::string getLastRewardedAdNetworkName() const { return lastRewarded.network; }
    std::string getLastRewardedAdSourceName() const { return lastRewarded.source; }
    bool getLastRewardedAdClicked() const { return wasRewardedAdClicked; }

    // Banners
    /// 0 to 6: the three places at the top, the middle, the three at the bottom.
    void showBanner(int position, Text placement = "");
    /// In dp from the upper left corner, once the exact position is switched on.
    void showBanner(int x, int y, Text placement = "");
    void setBannerExactPosition(bool isExact);
    void clearBanner();
    void setBannerRefreshTime(int interval);

    // Native ads: one at a time, from a request until its display has finished
    void requestNativeAd(Text placement = "");
    bool isNativeAdReady() const { return native.has_value(); }
    bool isNativeAdError() const { return hasNativeRequestFailed; }
    /// "Title", "Text" or "CallToAction"
    std::string getNativeAdAttribute(Text name) const;
    std::optional<std::string> getNativeAdIconImage() const;
    std::optional<std::string> getNativeAdPrivacyImage() const;
    std::string vessaAdNetName() const { return native ? native->network : ""; }
    void readyToDisplayNativeAd();
    void nativeDisplayAdFinished();
    void clickOnNativeAd();
    void clickOnNativePrivacy();

    // Sources. There is one, and it has no offerwall.
    std::string getSourceNames() const;
    std::string getAdSourceInfo(Text source) const;
    bool requestAdFromSource(Text source) const;
    bool displayAdFromSource(Text source);
    bool isOfferwallAvailable() const { return false; }
    bool displayOfferwall() const { return false; }

    // Remote configuration
    std::string getAdparamString(Text key, Text defaultValue) const { return parameters.Get(key, defaultValue); }
    int getAdparamInt(Text key, int defaultValue) const { return parameters.Get(key, defaultValue); }
    bool getAdparamBool(Text key, bool defaultValue) const { return parameters.Get(key, defaultValue); }
    std::string getAdparamArray(Text key, Text defaultValue) const { return parameters.GetArray(key, defaultValue); }
    void setListenerTimeout(int timeout);

    // The player
    void setSound(bool sound);
    void allowDemographicAds();
    void revokeConsent();
    void optOutCCPA();
    void optInCCPA();
    /// Both are empty for a player who doesn't allow them to be known.
    std::string getGender() const;
    std::string getAgeRange() const;

    // Diagnostics
    void setLogging(bool log);
    std::string getVersion() const { return "2.7.8-simulated"; }
    std::optional<std::string> getAdwardenError() const { return lastError; }
    /// Of the last three full-screen ads, with commas between them.
    std::string getLastAdNets() const;
    std::string getCachedAdInfo() const;
    int getTotalAdsDisplayed() const;
    int getTotalAdsDisplayed(AdTypes type) const { return numDisplayed[static_cast<std::size_t>(type)]; }
    double getTotalAdsRevenue() const;
    double getTotalAdsRevenue(AdTypes type) const { return revenue[static_cast<std::size_t>(type)]; }

private:
    struct Ad
    {
        AdTypes type = AdTypes::INTERSTITIAL;
        std::string network, source, placement;
        AdCreative creative;
    };

    static bool HasAds();
    Ad NextAd(AdTypes type, Text placement);
    bool CanStartFullScreenAd() const { return HasAds() && !isFullScreenAdUnderWay; }
    bool Decline();
    bool StartVideo(Text tierName, Text placement);
    void StartFullScreenAd(const Ad& ad);
    void ShowFullScreenAd(const Ad& ad);
    void EndFullScreenAd(const Ad& ad, float secondsSeen);
    void LoadBanner(AdBannerView::Place place, Text placement);

    void CountImpression(const Ad& ad);
    void HandleClick(const Ad& ad);
    void LogAdData(const Ad& ad, bool wasClicked);
    bool MayKnowPlayer() const { return hasConsent && !hasOptedOut; }

    VessaAdwardenListener& listener;
    AdParameterStore parameters;
    bool hasConsent, hasOptedOut = false, areDemographicsAllowed = false;

    bool isFullScreenAdUnderWay = false, claimsToDisplay = false;
    /// Or of the start: nobody is greeted with an ad.
    double timeOfLastInterstitial;
    std::string lastDisplayNetwork;
    std::vector<std::string> lastNetworks;
    std::set<std::string> activatedTiers;
    Ad lastRewarded;
    bool wasRewardedAdClicked = false;

    Ref<AdBannerView> banner;
    bool isBannerWanted = false, isBannerPositionExact = false;
    AdBannerView::Place bannerPlace;
    /// A load that was begun under another number is no longer wanted.
    int bannerRequest = 0;

    std::optional<Ad> native;
    bool hasNativeRequestFailed = false;

    /// By type.
    std::array<int, 4> numDisplayed{};
    std::array<double, 4> revenue{};
    std::optional<std::string> lastError;
    LibraryScheduler scheduler{"adLibrary"};
};

/*
 * Lets the game run the same code on a platform without ads. Each call returns at once with an
 * empty, zero or false answer, or does nothing, and the configuration getters hand back the
 * caller's own default. The class keeps no state, so calls may come in any order and have no
 * influence on each other. It takes no listener, so code that waits for a notification after a
 * call would wait forever.
 */
#pragma once

#include "ads/library/IAdwarden2Client.h"

/// Stands in where there is no ad library: it has nothing to show, knows nothing and never notifies.
class InactiveClient : public IAdwarden2Client
{
public:
    // Has the same name and signature as the static method of the Android client, so calling code
    // can name either class. The answer here is an empty string, which callers must accept as
    // having no identifier.
    static std::string getZQXGlobalID() { return {}; }

    // Interstitials
    bool displayAd() override { return false; }
    // The parameters stay unnamed because they are not used, which also avoids warnings about it.
    bool displayAd(Text) override { return false; }
    // False means that no ad starts, whatever the number of seconds, so the caller should carry on
    // with the game and not pause for one.
    bool displayAdTime(int) override { return false; }
    bool displayAdTime(int, Text) override { return false; }
    bool displayAd2() override { return false; }
    bool displayAd2(Text) override { return false; }
    bool isAdDisplaying() override { return false; }
    // Never time for an ad, so a game that asks this first does not even try to display one.
    bool isTimeForAd() override { return false; }
    bool isInterstitialReady() override { return false; }
    std::string getLastDisplayAdNetworkName() override { return {}; }

    // Rewarded videos
    std::string getRewardTierNames() override { return {}; }
    void activateRewardedAd() override {}
    // Activation leaves no trace: the availability calls below still answer false for every tier.
    void activateRewardedAdWithTierName(Text) override {}
    bool isRewardedAdAvailable() override { return false; }
    bool isRewardedAdAvailableWithTierName(Text) override { return false; }
    bool displayRewardedAd() override { return false; }
    // No ad starts, so no reward notification will follow. Anything granted on a reward has to
    // stay ungranted here.
    bool displayRewardedAd(Text) override { return false; }
    bool displayRewardedAdWithTierName(Text) override { return false; }
    bool displayRewardedAdWithTierName(Text, Text) override { return false; }
    bool displayInternalRewardedAd() override { return false; }
    std::string getLastRewardedAdNetworkName() override { return {}; }
    std::string getLastRewardedAdSourceName() override { return {}; }
    // False because no rewarded ad has been shown that could have been clicked.
    bool getLastRewardedAdClicked() override { return false; }

    // Banners
    void showBanner(ZQBannerAdPosition) override {}
    void showBanner(ZQBannerAdPosition, Text) override {}
    // Both kinds of banner call are accepted and dropped, so no room needs to be kept for a
    // banner.
    void showBanner(int, int) override {}
    void showBanner(int, int, Text) override {}
    void clearBanner() override {}
    void setBannerRefreshTime(int) override {}

    // Native ads
    void requestNativeAd() override {}
    // The request is forgotten, so `displayNativeAd` stays empty however often it is repeated.
    void requestNativeAd(Text) override {}
    // Callers already handle this answer, since the Android client gives it too while no ad is
    // ready.
    std::optional<NativeAd> displayNativeAd() override { return std::nullopt; }
    void nativeDisplayAdFinished() override {}
    void nativeAdClick() override {}
    void nativeAdPrivacyClick() override {}

    // Sources and the offerwall
    std::string getSourceNames() override { return {}; }
    std::string getAdSourceInfo(Text) override { return {}; }
    // Refuses every source, which agrees with the empty list that `getSourceNames` returns.
    bool requestAdFromSource(Text) override { return false; }
    bool displayAdFromSource(Text) override { return false; }
    bool isOfferwallAvailable() override { return false; }
    bool displayOfferwall() override { return false; }

    // Remote configuration
    std::string getAdparamString(Text, Text defaultValue) override { return defaultValue; }
    // The key is ignored, so asking for any key with a default of 5 gives 5. The game therefore
    // runs on the defaults written at its calls, which must be usable values and not mere
    // placeholders.
    int getAdparamInt(Text, int defaultValue) override { return defaultValue; }
    bool getAdparamBool(Text, bool defaultValue) override { return defaultValue; }
    // Returns the default text as it is, without checking that it is JSON, so the caller's default
    // must parse as an array if the caller parses the result.
    std::string getAdparamArray(Text, Text defaultValue) override { return defaultValue; }
    // Nothing is fetched, so there is no wait to limit and no notification that the parameters are
    // ready.
    void setAdParamsTimeout(int) override {}

    // The player
    void setSound(bool) override {}
    void hideVolumeControl(bool) override {}
    void allowDemographicAds() override {}
    // The consent calls may be made without asking first which platform is running. There is no ad
    // library to inform, and nothing is stored.
    void revokeConsent() override {}
    void optOutCCPA() override {}
    void optInCCPA() override {}
    std::string getGender() override { return {}; }
    std::string getAgeRange() override { return {}; }

    // Diagnostics
    void setLogging(bool) override {}
    std::string getVersion() override { return {}; }
    // Absent, not an empty message: having no library does not count as an error.
    std::optional<std::string> getAdwardenError() override { return std::nullopt; }
    std::string getLastAdNets() override { return {}; }
    std::string getCachedAdInfo() override { return {}; }
    int getTotalAdsDisplayed() override { return 0; }
    // Zero for any number, valid or not, so no range check is needed.
    int getTotalAdsDisplayedByType(int) override { return 0; }
    double getTotalAdsRevenue() override { return 0; }
    double getTotalAdsRevenueByType(int) override { return 0; }
};

#pragma once

#include <array>
#include <atomic>
#include <optional>

#include "ads/KVNAdCounts.h"
#include "ads/KVNCrossAppId.h"
#include "ads/KVNIAdManagerAppDelegate.h"
#include "ads/banners/KVNInternalBannerAdDefinition.h"
#include "ads/library/AdwardenEventArgs.h"
#include "core/app/KVNIRemoteParameters.h"
#include "core/app/KVNSingletonBehaviour.h"
#include "core/flow/KVNEvent.h"
#include "core/time/KVNDateTime.h"
#include "core/values/KVNDynamicKeyValuePair.h"
#include "engine/basics/Values.h"
#include "engine/data/EnumNames.h"

class Adwarden;
class KVNAdParamsProvider;
class KVNIAdEventParams;
class KVNIRewardedAdEventHandler;
class KVNTimerBase;
struct NativeAd;

using KVNAdClickEventArgs = AdClickEventArgs;
using KVNAdEventEventArgs = EventEventArgs;

/// The game's one front to the ad library: it shows ads, counts them, and reads the remote configuration, which the
/// library delivers as its "ad parameters". When and how often there is an ad, the library decides.
///
/// Everything here happens on the main thread, the events too. Before `InitializeAds` nothing is shown and every
/// parameter has its default.
class KVNAdManager : public KVNSingletonManagerBehaviour<KVNAdManager>, public KVNIRemoteParameters
{
public:
    using Action = std::function<void()>;
    enum class AdType
    {
        Interstitial,
        Rewarded,
        Banner,
        Native
    };
    enum class BannerAdPosition
    {
        TopLeft,
        TopCenter,
        TopRight,
        Centered,
        BottomLeft,
        BottomCenter,
        BottomRight
    };
    /// What the library has noted of one ad.
    struct AdDataEvent
    {
        struct ArrayEntry
        {
            std::string key;
            std::optional<std::string> value;
        };
        /// Nothing for text of another form.
        static std::optional<AdDataEvent> Parse(std::string_view json);

        std::vector<ArrayEntry> eventdata;
    };

    static constexpr const char* AD_DATA_EVENT_NAME = "AdData";
    static constexpr const char* INTERNAL_RV_TIER = "InternalVideo";
    static constexpr int AD_REWARDED_CODE = 0, AD_SKIPPED_CODE = 1;
    /// In dp.
    static constexpr int BANNER_AD_HEIGHT_PHONE = 50, BANNER_AD_HEIGHT_TABLET = 90;

    KVNAdManager();
    ~KVNAdManager() override;
    static void DeclareFields(FieldList& fields);

    /// Only the first call counts. Without `doLoadAds` there are parameters, but no ads.
    void InitializeAds(bool doLoadAds, std::unique_ptr<KVNIAdManagerAppDelegate> appDelegate);
    KVNIAdManagerAppDelegate* adManagerAppDelegate() const { return _adManagerAppDelegate.get(); }
    bool AreAdsEnabled() const { return AreAdsEnabled(/*needsController*/ true); }
    /// Never again in a run in which the player's data was deleted.
    virtual bool AreAdsEnabled(bool needsController) const;

    // Remote configuration; the README lists the keys
    /// The manager's parameters, or only defaults in a scene without one.
    static const KVNIRemoteParameters& RemoteParameters();
    bool GetAdParamBool(std::string_view key, bool defaultValue) const override;
    int GetAdParamInt(std::string_view key, int defaultValue) const override;
    std::string GetAdParamString(std::string_view key, std::string_view defaultValue) const override;
    std::vector<std::string> GetAdParamArray(std::string_view key) const;
    bool adParamsReceived() const { return _adParamsReceived; }
    /// Runs once: when the parameters arrive, which may be never, or at once when they have. One that throws harms no
    /// other. A callable that may outlive its owner goes through `WhileAlive`.
    void RegisterOnAdParamsReadyCB(Action callback);
    /// The same, but it dies with its target, and runs once however often it is registered meanwhile.
    template <class Target, class Class>
    void RegisterOnAdParamsReadyCB(Target* target, void (Class::*operation)())
    {
        if (_adParamsReceived)
            return RegisterOnAdParamsReadyCB(std::bind_front(operation, target));
        onAdParamsReadyCB.Unsubscribe(target, operation);
        onAdParamsReadyCB.Subscribe(target, operation);
    }

    // Full-screen ads. Any callback may be empty.
    /// Asks for an interstitial and answers whether one started. Then `onAdFinishedDisplaying` follows once, whatever
    /// the library does; else `onNoAdShown` has run, or for a skipped request `onAdFinishedDisplaying`.
    bool DisplayAd(Action onAdShowStarted, Action onAdFinishedDisplaying, Action onNoAdShown);
    /// The way of every full-screen ad. The method asks the library to show one; an empty one says that there are none.
    virtual bool DisplayAd(const std::function<bool()>& adDisplayMethod, Action onAdShowStarted,
        Action onAdFinishedDisplaying, Action onNoAdShown, std::function<void(bool isGranted)> onAdRewarded);
    void SetDontShowNextInterstitial() { dontShowNextInterstitialAd = true; }
    virtual bool ShouldShowNextInterstitial() const { return !dontShowNextInterstitialAd; }
    bool isShowingAd() const { return _isShowingAd; }
    /// The same; false in a scene without a manager.
    static bool IsAnyAdShowing() { return instance() && instance()->isShowingAd(); }
    AdType currentDisplayAdType() const { return _currentDisplayAdType; }

    /// Ends the current ad, if there is one. A video first gets a moment for its reward.
    virtual void OnAdNoLongerShowing();
    bool IsRetryAfterPriorIncompleteAd() const;
    bool ShouldIgnoreInputBelowAd() const;
    void CheckCancelAdShowing();
    void OnTouchCheckCancelAdShowing() { CheckCancelAdShowing(); }
    void OnAdImpressionMade() { onLogAdImpression.Trigger(); }
    void CallOnAdFinishedDisplayingCB();
    void CallOnAdRewardedCB(bool shouldGrantReward);

    // Rewarded videos
    /// Tries the activated tiers in their order and then the house video, and answers whether one started. Then
    /// `onAdRewarded` or `onAdSkipped` follows, once. Without a callback of its own, a skip or a lack of videos is told
    /// in a message box. A request within a second of the last is ignored.
    bool DisplayRewardedVideo(Action onAdShowStarted, Action onAdRewarded, Action onAdSkipped, Action onNoAdShown,
        std::shared_ptr<KVNIAdEventParams> adEventParams);
    /// A video of any tier, whose reward nobody waits for.
    bool DisplayedIncentivizedAd(Action onAdShowStarted, Action onAdFinishedDisplaying, Action onNoAdShown);
    void ActivateRewardedAds();
    void ActivateRewardedAdTier(const std::string& tierName);
    bool IsRewardedAdAvailable() const;
    static bool ShouldRewardUser(const AdRewardEventArgs* args) { return args && args->errCode == AD_REWARDED_CODE; }
    void SetAdEventHandler(std::shared_ptr<KVNIRewardedAdEventHandler> handler);
    bool HasAdEventHandler() const { return rewardedAdEventHandler != nullptr; }
    bool isRewardProcessing() const { return rewardedRequest != nullptr; }
    std::string currentRewardedAdNetwork() const;
    std::string currentRewardedAdSource() const;
    /// What was set, else what the library remembers.
    std::string lastRewardedAdNetwork() const;
    std::string lastRewardedAdSource() const;
    void SetLastRewardedAdNetwork(std::string name) { _lastRewardedAdNetwork = std::move(name); }
    void SetLastRewardedAdSource(std::string name) { _lastRewardedAdSource = std::move(name); }
    /// Counted by the event handler.
    int rvsWatchedInCurrentSession = 0;

    // Banners
    /// Does nothing without a network.
    void ShowBannerAd(BannerAdPosition position);
    void DismissBannerAd();
    static int GetBannerAdHeight(bool isTablet) { return isTablet ? BANNER_AD_HEIGHT_TABLET : BANNER_AD_HEIGHT_PHONE; }
    int GetBannerAdHeight() const;
    bool hasReceivedBannerAd() const { return _hasReceivedBannerAd; }
    /// Null when the scene sets no house banner.
    const KVNInternalBannerAdDefinition* internalBannerAdDefinition() const;
    void HandleInternalBannerAdClicked(const KVNInternalBannerAdDefinition& definition);

    // Native ads
    /// Waits for the parameters.
    void RequestNativeAd();
    std::optional<NativeAd> RetrieveNativeAd();
    void HandleNativeAdImpression() { onLogNativeAdImpression.Trigger(); }
    void NativeAdClick(const NativeAd* ad);
    void NativeAdPrivacyClick(const NativeAd* ad);
    void DismissNativeAD(const NativeAd* ad);

    // The player
    void SetAdAudioEnabled(bool isEnabled);
    /// Does nothing for a player to whom that law doesn't apply.
    void SetCCPAOptOutStatus(bool hasUserOptedOut);
    void EnableDemographicAds(bool isEnabled);
    bool demoAdsEnabled() const { return _demoAdsEnabled; }
    /// Both are empty until the parameters have arrived.
    std::string GetDemographicGender();
    std::string GetDemographicAgeRange();
    /// The id by which the maker knows a player across its apps. While the library has none it is empty, and the
    /// library is asked again for ten seconds.
    std::string GetZQXID() { return crossAppId.Get(); }
    /// With the id, or with no text when those seconds have passed in vain.
    KVNEvent<std::string> onZQXIDCached;
    /// Whether that event has come at least once.
    bool hasReportedZQXID() const { return crossAppId.hasReported(); }

    // The system's prompt about tracking, which this platform doesn't have
    int GetTrackingAuthorizationStatus() const;
    void ShowTrackingPopup();
    /// Runs once, when the prompt has been answered, however often it is registered meanwhile.
    template <class Target, class Class>
    void RegisterOnTrackingPopupCompleteCB(Target* target, void (Class::*operation)())
    {
        onTrackingPopupCompleteCB.Unsubscribe(target, operation);
        onTrackingPopupCompleteCB.Subscribe(target, operation);
    }

    // For analytics and support. Without the library the texts are empty.
    std::string GetAdwardenVersion();
    std::string GetLastAdNets() const;
    std::string GetLastDisplayAdNetworkName() const;
    std::string GetCachedAdInfo() const;
    static std::vector<KVNDynamicKeyValuePair<std::string, std::string>> GetAdMetaData();

    KVNEvent<const AdDataEvent&> onLogAdData;
    KVNEvent<const KVNAdEventEventArgs&> onLogEventData;
    KVNEvent<const KVNAdClickEventArgs&> onLogAdClick;
    KVNEvent<const KVNAdCrashDataEventArgs&> onLogCrashData;
    KVNEvent<const KVNInternalBannerAdDefinition&> onLogBannerClicked;
    KVNEvent<> onLogAdImpression, onLogNativeAdImpression, onLogNativeAdClick, onBannerAdReady;
    /// An interstitial or video that is no house ad has started; with the count of the player's whole life.
    KVNEvent<int> onPaidAdImpression;

    // Counts of full-screen ads
    unsigned adsShownInSession() const { return counts.inSession; }
    unsigned adsShownToday() const { return counts.today; }
    int adsShownLifetime() const { return counts.lifetime; }
    int interstitialAdsShownLifetime() const { return counts.interstitialsLifetime; }
    int paidInterstitialAndRVAdsShownLifetime() const { return counts.paidLifetime; }
    KVNDateTime lastDayAdsShown() const { return counts.lastDay; }
    /// UTC
    KVNDateTime lastTimeAdShown() const { return counts.lastTime; }
    unsigned gamesSinceLastAd() const { return counts.gamesSinceLastAd; }
    void IncrementNumberOfGamesSinceLastAd() { ++counts.gamesSinceLastAd; }
    /// Seconds. Both are kept for a game that paces its ads itself; nothing here waits for them.
    int minAdTimeAfterRV = 30, minAdTimeAfterPurchase = 300;

    void OnAppResume() override;
    void DoCreate() override;
    void DoFirstUpdate() override;
    void DoUpdate(KVNTimeVals) override {}
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

protected:
    // On the library's thread
    virtual void OnAdDisplayTimedOut() {}
    virtual void OnAdDismissed();
    virtual void OnAdRewarded(const AdRewardEventArgs& args);
    virtual void OnAdParamsReady();

private:
    struct RewardedRequest;

    void StartLibrary(const std::string& paramsName);
    void HandleAdParamsReady();
    void OnLocalDataDeleted();
    void RequestNativeAdNow();

    // On the library's thread
    void OnLogAdData(const AdDataEventArgs& args);
    void OnCrashData(const AdCrashDataEventArgs& args);
    void OnLogEvent(const EventEventArgs& args);
    void OnAdClick(const AdClickEventArgs& args);
    void OnBannerAdReady();
    void OnTrackingPopupComplete();
    void OnMainThread(Action work) const;

    /// Empty while ads are not enabled.
    std::function<bool()> DisplayMethod(std::function<bool(Adwarden&)> display) const;
    bool StartAd(const std::function<bool()>& adDisplayMethod);
    void CountImpression();
    void StartAdLoadingScreenAndTimers();
    void StopAdLoadingScreenAndTimers();
    void HideAdLoadingScreen();
    void CheckWhetherAdHasGone();
    void HandleTouch(Vector2) { OnTouchCheckCancelAdShowing(); }
    double SecondsSinceAdStarted() const;

    bool TryToStartVideo(const std::shared_ptr<RewardedRequest>& request);
    void OnRVAdStart(const std::shared_ptr<RewardedRequest>& request, const std::string& tierName);
    void OnRVAdRewarded(bool isGranted);
    void OnRVAdClicked(const AdClickEventArgs& args);
    void AwaitRewardBriefly();
    void RVAdNotAvailable(const RewardedRequest& request);

    /// Made on the main thread, so that the library's may hand on copies.
    const Ref<KVNAdManager> self = this;
    std::unique_ptr<KVNIAdManagerAppDelegate> _adManagerAppDelegate;
    std::unique_ptr<Adwarden> controller;
    std::unique_ptr<KVNAdParamsProvider> adParamsProvider;
    Event<> onAdParamsReadyCB, onTrackingPopupCompleteCB;
    bool _adParamsReceived = false;
    bool wasLocalDataDeleted = false;

    // The ad on the screen
    bool _isShowingAd = false, isInternalAdShowing = false, dontShowNextInterstitialAd = false;
    /// Whether the library has confirmed that it displays the current ad.
    bool hasAdAppeared = false;
    AdType _currentDisplayAdType = AdType::Interstitial;
    /// By the engine's clock, which nobody can set back.
    double timeAdStarted = 0;
    Action onAdFinishedDisplaying;
    std::function<void(bool)> onAdRewarded;
    Ref<SceneObject> adLoadingScreen;
    std::shared_ptr<KVNTimerBase> hideLoadingScreenTimer, adWatchTimer;
    int loadingScreenMaxDurationSeconds = 7;

    /// From the start of its video until the reward is decided.
    std::shared_ptr<RewardedRequest> rewardedRequest;
    std::shared_ptr<KVNIRewardedAdEventHandler> rewardedAdEventHandler;
    std::vector<std::string> activatedRewardedTiers;
    std::optional<double> lastTimeRVRequested;
    std::string _lastRewardedAdNetwork, _lastRewardedAdSource;

    std::optional<KVNInternalBannerAdDefinition> _internalBannerAdDefinition;
    std::atomic<bool> _hasReceivedBannerAd = false;

    KVNAdCounts counts;
    KVNDateTime lastTimeRVRewarded, lastPurchaseTime;

    KVNCrossAppId crossAppId{onZQXIDCached};
    bool _demoAdsEnabled = true;
    std::string cachedAdwardenVersion;
    std::optional<std::string> cachedAdwardenGender, cachedAdwardenAge;
};

constexpr auto NamesOf(KVNAdManager::AdType)
{
    using enum KVNAdManager::AdType;
    return std::to_array<EnumName<KVNAdManager::AdType>>(
        {{Interstitial, "Interstitial"}, {Rewarded, "Rewarded"}, {Banner, "Banner"}, {Native, "Native"}});
}

constexpr auto NamesOf(KVNAdManager::BannerAdPosition)
{
    using enum KVNAdManager::BannerAdPosition;
    return std::to_array<EnumName<KVNAdManager::BannerAdPosition>>(
        {{TopLeft, "TopLeft"}, {TopCenter, "TopCenter"}, {TopRight, "TopRight"}, {Centered, "Centered"},
            {BottomLeft, "BottomLeft"}, {BottomCenter, "BottomCenter"}, {BottomRight, "BottomRight"}});
}

/*
 * Stands between the game and the ad library: starts it, passes on consent and settings, and turns
 * its signals into events for the rest of the program. InitializeAds picks either the full library
 * or a provider of parameters alone; with no controller, the calls that need one do nothing or
 * give a default. Library signals handled here reach their listeners on the main thread. Those who
 * wait for the remote parameters are called once when these arrive, or at once if they are late.
 */
#include "ads/KVNAdManager.h"

#include "ads/config/KVNAdParamsProviders.h"
#include "ads/library/Adwarden.h"
#include "core/app/KVNAppManager.h"
#include "core/app/KVNInputManager.h"
#include "core/app/KVNThreadManager.h"
#include "core/phone/KVNDevice.h"
#include "core/phone/KVNUserDeviceInfo.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/values/KVNPlatformSchemeStrings.h"
#include "engine/data/Json.h"
#include "engine/files/Settings.h"

REGISTER_COMPONENT(KVNAdManager);

namespace
{
constexpr const char* ADPARAM_KEY_LOADING_SCREEN_MAX_DURATION = "AdLoadingScreen_MaxDuration";
constexpr const char* ADPARAM_KEY_MIN_AD_TIME_AFTER_RV = "minAdTimeAfterRV";

constexpr const char* DEMO_ADS_KEY = "ADMANAGER_demo_ads_enabled";
constexpr const char* MIN_TIME_AFTER_RV_KEY = "minAdTimeAfterRV";
constexpr const char* LAST_REWARD_TIME_KEY = "lastTimeRewarded";
constexpr const char* MIN_TIME_AFTER_PURCHASE_KEY = "minAdTimeAfterPurchase";
constexpr const char* LAST_PURCHASE_TIME_KEY = "lastPurchaseTime";

// Answers each question with the caller's own default, so code can ask for parameters while there
// is no ad manager.
struct NoParameters : KVNIRemoteParameters
{
    bool GetAdParamBool(std::string_view, bool defaultValue) const override { return defaultValue; }
    int GetAdParamInt(std::string_view, int defaultValue) const override { return defaultValue; }
    std::string GetAdParamString(std::string_view, std::string_view defaultValue) const override
    {
        return std::string(defaultValue);
    }
};

/// Ad data as the library writes it.
struct AdDataJson
{
    // Derives from the public entry type just to add the field list for reading. Parse copies the
    // entries back into the plain base type.
    struct Entry : KVNAdManager::AdDataEvent::ArrayEntry
    {
        static void DeclareFields(FieldList& fields)
        {
            fields.Add<Entry, std::string>("key", &Entry::key);
            fields.Add<Entry, std::optional<std::string>>("value", &Entry::value);
        }
    };
    static void DeclareFields(FieldList& fields) { fields.Add("eventdata", &AdDataJson::eventdata); }

    // Unset when the JSON has no such member, which tells that case from an empty list.
    std::optional<std::vector<Entry>> eventdata;
};

bool IsUnderGDPR()
{
    return KVNUserDataRightsFlagHandler::instance().currentUserDataRightsDesignation ==
           KVNUserDataRightsFlagHandler::UserDataRightsDesignation::GDPR;
}

/// Calls each listener once, and forgets them.
void TriggerOnce(Event<>& callbacks)
{
    callbacks.Trigger();
    callbacks.ClearAll();
}
}  // namespace

KVNAdManager::KVNAdManager() = default;

KVNAdManager::~KVNAdManager()
{
    // This event is static and outlives the controller, so the subscription has to be undone by
    // hand.
    Adwarden::trackingPopupComplete.Unsubscribe(this, &KVNAdManager::OnTrackingPopupComplete);
}

void KVNAdManager::DeclareFields(FieldList& fields)
{
    fields.Add("internalBannerAdDefinition", &KVNAdManager::_internalBannerAdDefinition);
}

// The start

void KVNAdManager::DoFirstUpdate()
{
    // The function may be called after the manager has gone, so it checks self and then gives an
    // empty ID.
    KVNUserDeviceInfo::instance().crossAppId = [manager = self] { return manager ? manager->GetZQXID() : ""; };
    RegisterOnAdParamsReadyCB(this, &KVNAdManager::HandleAdParamsReady);
    // The setting is a fallback: a definition with a link of its own keeps it.
    if (_internalBannerAdDefinition && _internalBannerAdDefinition->androidAttributionLink.empty())
        _internalBannerAdDefinition->androidAttributionLink = Settings::Text("houseBannerAttributionLink");
}

void KVNAdManager::InitializeAds(bool doLoadAds, std::unique_ptr<KVNIAdManagerAppDelegate> appDelegate)
{
    // Both branches below set the provider, so it marks that the start has been made. A second
    // call changes nothing, and the delegate passed with it is dropped.
    if (adParamsProvider)
        return;
    _adManagerAppDelegate = std::move(appDelegate);
    std::string paramsName = KVNPlatformSchemeStrings::Load("adParamsName").value();
    if (paramsName.empty())
        paramsName = Settings::Text("packageName");

    // Without ads the parameters still arrive, but there is no controller, so AreAdsEnabled is
    // false for whoever needs one.
    if (doLoadAds)
        StartLibrary(paramsName);
    else
        adParamsProvider = std::make_unique<KVNAndroidAdParamsLite>(paramsName);
    adParamsProvider->SetOnAdParamsReadyCB([this] { OnAdParamsReady(); });
}

void KVNAdManager::StartLibrary(const std::string& paramsName)
{
    // Outside GDPR consent counts as given; under it, the player's own answer is what the library
    // starts with.
    const bool hasConsent = !IsUnderGDPR() || KVNUserDataRightsFlagHandler::instance().HasUserConsented();
    controller = std::make_unique<Adwarden>(paramsName, AdwardenPlatforms::Android, hasConsent, IsUnderGDPR());

    controller->adDisplayTimeout.Subscribe(this, &KVNAdManager::OnAdDisplayTimedOut);
    controller->adDismissed.Subscribe(this, &KVNAdManager::OnAdDismissed);
    controller->adRewarded.Subscribe(this, &KVNAdManager::OnAdRewarded);
    controller->logAdData.Subscribe(this, &KVNAdManager::OnLogAdData);
    controller->adCrashData.Subscribe(this, &KVNAdManager::OnCrashData);
    controller->logEvent.Subscribe(this, &KVNAdManager::OnLogEvent);
    controller->adClick.Subscribe(this, &KVNAdManager::OnAdClick);
    controller->adBannerReady.Subscribe(this, &KVNAdManager::OnBannerAdReady);
    Adwarden::trackingPopupComplete.Subscribe(this, &KVNAdManager::OnTrackingPopupComplete);
    adParamsProvider = std::make_unique<KVNAdwarden2AdParams>(*controller);

    // Choices made or loaded earlier reach the library here. They need the controller, so they
    // can't be passed on before it has been made.
    SetCCPAOptOutStatus(KVNUserDataRightsFlagHandler::instance().CCPA_HasUserOptedOut());
    EnableDemographicAds(_demoAdsEnabled);
    // With no delegate to ask, the ads start muted.
    SetAdAudioEnabled(_adManagerAppDelegate && _adManagerAppDelegate->IsAudioEnabled());

    if (const auto app = KVNAppManager::instance())
        app->onLocalDataDeleted.Subscribe(this, &KVNAdManager::OnLocalDataDeleted);
    if (const auto input = KVNInputManager::instance())
        input->onTouchStarted.Subscribe(this, &KVNAdManager::HandleTouch);
}

bool KVNAdManager::AreAdsEnabled(bool needsController) const
{
    // With needsController set, a true answer also means that the controller is there, and callers
    // go on to use it without another check.
    return !wasLocalDataDeleted && (controller || !needsController);
}

void KVNAdManager::OnLocalDataDeleted()
{
    // Set first, so that from here on AreAdsEnabled is false and no new banner or native ad is
    // asked for.
    wasLocalDataDeleted = true;
    // Needs no null check, because StartLibrary subscribes this handler after making the
    // controller.
    controller->revokeConsent();
    DismissBannerAd();
}

// Remote configuration

const KVNIRemoteParameters& KVNAdManager::RemoteParameters()
{
    // Static, so the reference stays valid after the call. A reference to the manager is good only
    // while that manager lives.
    static const NoParameters none;
    if (instance())
        return *instance();
    return none;
}

bool KVNAdManager::GetAdParamBool(std::string_view key, bool defaultValue) const
{
    // Until InitializeAds has made a provider the caller's default comes back. The three getters
    // below do the same, the array one with an empty list.
    return adParamsProvider ? adParamsProvider->GetBool(std::string(key), defaultValue) : defaultValue;
}

int KVNAdManager::GetAdParamInt(std::string_view key, int defaultValue) const
{
    return adParamsProvider ? adParamsProvider->GetInt(std::string(key), defaultValue) : defaultValue;
}

std::string KVNAdManager::GetAdParamString(std::string_view key, std::string_view defaultValue) const
{
    const std::string fallback(defaultValue);
    return adParamsProvider ? adParamsProvider->GetString(std::string(key), fallback) : fallback;
}

std::vector<std::string> KVNAdManager::GetAdParamArray(std::string_view key) const
{
    return adParamsProvider ? adParamsProvider->GetArray(std::string(key)) : std::vector<std::string>();
}

void KVNAdManager::RegisterOnAdParamsReadyCB(Action callback)
{
    if (!callback)
        return;
    // The signal comes once, so a latecomer would wait in vain and is called right here, before
    // this method returns.
    if (_adParamsReceived)
        Guarded("OnAdParamsReady", callback);
    else
        onAdParamsReadyCB.AddListener(std::move(callback));
}

void KVNAdManager::OnAdParamsReady()
{
    OnMainThread(
        [this]
        {
            // Set before the listeners run: if one of them registers another callback, that is
            // called at once instead of joining a list that is about to be cleared.
            _adParamsReceived = true;
            TriggerOnce(onAdParamsReadyCB);
        });
}

// A parameter that wasn't sent leaves its value as it is. The loading screen's seconds are held
// between 1 and 60, so 0 becomes 1 and 300 becomes 60.
void KVNAdManager::HandleAdParamsReady()
{
    // The game waits behind the loading screen, whatever the parameter says.
    loadingScreenMaxDurationSeconds =
        std::clamp(GetAdParamInt(ADPARAM_KEY_LOADING_SCREEN_MAX_DURATION, loadingScreenMaxDurationSeconds), 1, 60);
    // SaveMyData stores this too, so the next start has it before the parameters arrive again.
    minAdTimeAfterRV = GetAdParamInt(ADPARAM_KEY_MIN_AD_TIME_AFTER_RV, minAdTimeAfterRV);
}

// What the library tells

void KVNAdManager::OnMainThread(Action work) const
{
    // The work may come up after the manager has gone. Checking self on the main thread, right
    // before the call, is what lets the callers' lambdas capture a plain this.
    KVNThreadManager::ExecuteOnMainThread(
        [manager = self, work = std::move(work)]
        {
            if (manager)
                work();
        });
}

void KVNAdManager::OnAdDismissed()
{
    OnMainThread([this] { OnAdNoLongerShowing(); });
}

void KVNAdManager::OnAdRewarded(const AdRewardEventArgs& args)
{
    // ShouldRewardUser looks at args now, while the reference is valid; only its answer travels to
    // the main thread.
    OnMainThread(
        [this, isGranted = ShouldRewardUser(&args)]
        {
            CallOnAdRewardedCB(isGranted);
            OnRVAdRewarded(isGranted);
        });
}

std::optional<KVNAdManager::AdDataEvent> KVNAdManager::AdDataEvent::Parse(std::string_view json)
{
    AdDataJson data;
    // Unreadable JSON and a missing list both give nullopt, which OnLogAdData reports as an error.
    // An empty list is fine and gives an event without entries.
    if (!ReadJsonText(data, json) || !data.eventdata)
        return std::nullopt;
    return AdDataEvent{{data.eventdata->begin(), data.eventdata->end()}};
}

void KVNAdManager::OnLogAdData(const AdDataEventArgs& args)
{
    // Captures a copy of args, as the work may run after the library's own object has gone.
    OnMainThread(
        [this, args]
        {
            if (const std::optional<AdDataEvent> data = AdDataEvent::Parse(args.json))
                onLogAdData.Trigger(*data);
            else
                KVNLogger::LogError("Failed to log Ad Data!");
        });
}

void KVNAdManager::OnCrashData(const AdCrashDataEventArgs& args)
{
    // Data without a key or a value is dropped, so the value can be read below. One that is set
    // but empty still passes.
    if (args.key.empty() || !args.value)
        return;
    OnMainThread(
        [this, data = KVNAdCrashDataEventArgs{args.key, *args.value}]
        {
            if (_adManagerAppDelegate)
                _adManagerAppDelegate->LogAdCrashData(data);
            onLogCrashData.Trigger(data);
        });
}

void KVNAdManager::OnLogEvent(const EventEventArgs& args)
{
    // Events of other names are dropped here, before any work is queued for the main thread.
    if (args.eventName == "AdImp")
        OnMainThread([this, args] { onLogEventData.Trigger(args); });
}

void KVNAdManager::OnAdClick(const AdClickEventArgs& args)
{
    OnMainThread(
        [this, args]
        {
            onLogAdClick.Trigger(args);
            OnRVAdClicked(args);
        });
}

void KVNAdManager::OnBannerAdReady()
{
    // Set at once on the calling thread, so the flag may already be true while the listeners have
    // yet to hear of it.
    _hasReceivedBannerAd = true;
    OnMainThread([this] { onBannerAdReady.Trigger(); });
}

int KVNAdManager::GetTrackingAuthorizationStatus() const
{
    return Adwarden::getTrackingAuthorizationStatus();
}

void KVNAdManager::ShowTrackingPopup()
{
    Adwarden::showTrackingPopup();
}

void KVNAdManager::OnTrackingPopupComplete()
{
    // The listeners are forgotten afterwards, so whoever waits for another popup has to register
    // again.
    OnMainThread([this] { TriggerOnce(onTrackingPopupCompleteCB); });
}

// Banners

void KVNAdManager::ShowBannerAd(BannerAdPosition position)
{
    // The cast hands on the bare number, so both enums must number their positions alike.
    if (AreAdsEnabled() && IsInternetAvailable())
        controller->showBanner(static_cast<ZQBannerAdPosition>(position));
}

void KVNAdManager::DismissBannerAd()
{
    // Goes by the controller and not by AreAdsEnabled, which is already false when
    // OnLocalDataDeleted takes the banner down.
    if (controller)
        controller->clearBanner();
}

int KVNAdManager::GetBannerAdHeight() const
{
    // Without a delegate the device counts as no tablet.
    return GetBannerAdHeight(_adManagerAppDelegate && _adManagerAppDelegate->IsRunningOnTablet());
}

const KVNInternalBannerAdDefinition* KVNAdManager::internalBannerAdDefinition() const
{
    // Null if there is no definition, so callers have to check.
    return _internalBannerAdDefinition ? &*_internalBannerAdDefinition : nullptr;
}

void KVNAdManager::HandleInternalBannerAdClicked(const KVNInternalBannerAdDefinition& definition)
{
    onLogBannerClicked.Trigger(definition);
}

// Native ads

void KVNAdManager::RequestNativeAd()
{
    // May be called early: the request then waits for the parameters. Whether ads are enabled is
    // checked when it goes out, since that can change in the meantime.
    RegisterOnAdParamsReadyCB(this, &KVNAdManager::RequestNativeAdNow);
}

void KVNAdManager::RequestNativeAdNow()
{
    if (AreAdsEnabled())
        controller->requestNativeAd();
}

std::optional<NativeAd> KVNAdManager::RetrieveNativeAd()
{
    return AreAdsEnabled() ? controller->displayNativeAd() : std::nullopt;
}

void KVNAdManager::NativeAdClick(const NativeAd* ad)
{
    // A click that can't reach the library isn't logged either.
    if (!controller)
        return;
    controller->nativeAdClick(ad);
    onLogNativeAdClick.Trigger();
}

void KVNAdManager::NativeAdPrivacyClick(const NativeAd* ad)
{
    if (controller)
        controller->nativeAdPrivacyClick(ad);
}

void KVNAdManager::DismissNativeAD(const NativeAd* ad)
{
    // Like the two click methods, this asks for the controller alone, so an ad still on screen can
    // be finished with after AreAdsEnabled has turned false.
    if (controller)
        controller->nativeDisplayFinished(ad);
}

// The player

void KVNAdManager::SetAdAudioEnabled(bool isEnabled)
{
    if (AreAdsEnabled())
        controller->setSound(isEnabled);
}

void KVNAdManager::SetCCPAOptOutStatus(bool hasUserOptedOut)
{
    // Where CCPA doesn't apply, neither choice is sent and the cached gender and age are kept.
    if (!controller || !KVNUserDataRightsFlagHandler::instance().IsUnderCCPA())
        return;
    hasUserOptedOut ? controller->optOutCCPA() : controller->optInCCPA();
    // What the library may tell of the player has changed with it.
    cachedAdwardenGender.reset();
    cachedAdwardenAge.reset();
}

void KVNAdManager::EnableDemographicAds(bool isEnabled)
{
    _demoAdsEnabled = isEnabled;
    // False is only remembered and saved; StartLibrary then makes no call to allow them at the
    // next start.
    if (isEnabled && AreAdsEnabled())
        controller->allowDemographicAds();
}

std::string KVNAdManager::GetDemographicGender()
{
    // An answer from the library is kept until SetCCPAOptOutStatus clears it. Before the
    // parameters have come nothing is asked, so a later call can still get one. The age range
    // below works alike.
    if (!cachedAdwardenGender && controller && _adParamsReceived)
        cachedAdwardenGender = controller->getGender();
    return cachedAdwardenGender.value_or("");
}

std::string KVNAdManager::GetDemographicAgeRange()
{
    if (!cachedAdwardenAge && controller && _adParamsReceived)
        cachedAdwardenAge = controller->getAgeRange();
    return cachedAdwardenAge.value_or("");
}

// For analytics and support

std::string KVNAdManager::GetAdwardenVersion()
{
    // An empty version counts as not known yet, so the next call asks again.
    if (cachedAdwardenVersion.empty() && controller)
        cachedAdwardenVersion = controller->getVersion();
    return cachedAdwardenVersion;
}

std::string KVNAdManager::GetLastAdNets() const
{
    return controller ? controller->getLastAdNets() : "";
}

std::string KVNAdManager::GetLastDisplayAdNetworkName() const
{
    return controller ? controller->getLastDisplayAdNetworkName() : "";
}

std::string KVNAdManager::GetCachedAdInfo() const
{
    return controller ? controller->getCachedAdInfo() : "";
}

std::vector<KVNDynamicKeyValuePair<std::string, std::string>> KVNAdManager::GetAdMetaData()
{
    // Holds functions instead of values, so each entry is read when it is wanted. They look the
    // manager up every time and give N/A when there is none.
    return {{"Adwarden Version", [] { return instance() ? instance()->GetAdwardenVersion() : "N/A"; }},
        {"Last Ad Networks", [] { return instance() ? instance()->GetLastAdNets() : "N/A"; }}};
}

// Saving

void KVNAdManager::SaveMyData(KVNIStorageWriter& writer)
{
    // The counts write to the same writer under keys of their own, which must stay different from
    // those here.
    counts.SaveMyData(writer);
    writer.SetBool(DEMO_ADS_KEY, _demoAdsEnabled);
    writer.SetInt(MIN_TIME_AFTER_RV_KEY, minAdTimeAfterRV);
    writer.SetDateTime(LAST_REWARD_TIME_KEY, lastTimeRVRewarded);
    writer.SetInt(MIN_TIME_AFTER_PURCHASE_KEY, minAdTimeAfterPurchase);
    writer.SetDateTime(LAST_PURCHASE_TIME_KEY, lastPurchaseTime);
}

void KVNAdManager::LoadMyData(KVNIStorageReader& reader)
{
    counts.LoadMyData(reader);
    // A save without this key counts as enabled.
    _demoAdsEnabled = reader.GetBool(DEMO_ADS_KEY, true);
    // A missing number keeps the value held now, while a missing time becomes a default
    // KVNDateTime.
    minAdTimeAfterRV = reader.GetInt(MIN_TIME_AFTER_RV_KEY, minAdTimeAfterRV);
    lastTimeRVRewarded = reader.GetDateTime(LAST_REWARD_TIME_KEY, {});
    minAdTimeAfterPurchase = reader.GetInt(MIN_TIME_AFTER_PURCHASE_KEY, minAdTimeAfterPurchase);
    lastPurchaseTime = reader.GetDateTime(LAST_PURCHASE_TIME_KEY, {});
}

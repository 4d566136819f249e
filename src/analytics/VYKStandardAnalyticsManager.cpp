/*
 * Starts and stops Flurry, Firebase, AppsFlyer and Treasure Data, each according to a flag that is
 * saved and that remote configuration can change. InitializeProviders starts three of them at
 * once, while Treasure Data waits for the advertising id; HandleAdParamsReady later goes through
 * all four again. A service counts as running while its provider is in activeProviders, which
 * holds plain pointers to objects that the Service members own. DoCreate has to come before saving
 * and loading, and loading before InitializeProviders if the remembered flags are to count.
 */
#include "analytics/VYKStandardAnalyticsManager.h"

#include "ads/KVNAdManager.h"
#include "analytics/KVNFirebaseCrashlytics.h"
#include "analytics/events/KVNEventBases.h"
#include "analytics/providers/KVNAppsFlyerProvider.h"
#include "analytics/providers/KVNFirebaseAnalyticsProvider.h"
#include "analytics/providers/KVNFlurryAnalyticsProvider.h"
#include "analytics/providers/KVNTreasureDataAnalyticsProvider.h"
#include "core/app/KVNAppManager.h"
#include "core/phone/KVNFirebaseHandler.h"
#include "core/phone/KVNUserDeviceInfo.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/time/KVNTimeSpan.h"
#include "core/values/KVNReplaceAll.h"
#include "device/KVNUtils.h"
#include "device/services/Firebase.h"
#include "engine/data/Fields.h"
#include "engine/files/Settings.h"
#include "network/KVNNetworkingManager.h"

namespace
{
constexpr const char* FLURRY_DATA_KILLSWITCH_ADPARAM = "flurryEnabled";
constexpr const char* TREASURE_DATA_KILLSWITCH_ADPARAM = "treasuredata";
constexpr const char* FIREBASE_ANALYTICS_KILLSWITCH_ADPARAM = "firebaseAnalytics";
constexpr const char* APPSFLYER_KILLSWITCH_ADPARAM = "appsflyer";

// These keys are in players' saves. Under a changed key the old value is no longer found, and
// LoadMyData falls back to its default.
constexpr const char* FLURRY_DATA_ENABLED_KEY = "FlurryDataEnabled";
constexpr const char* TREASURE_DATA_ENABLED_KEY = "TreasureDataEnabled";
constexpr const char* FIREBASE_ANALYTICS_ENABLED_KEY = "FirebaseAnalyticsEnabled";
constexpr const char* APPSFLYER_ENABLED_KEY = "AppsFlyerEnabled";
constexpr const char* APPSFLYER_ZQID_EVENT_SENT_KEY = "ZQID_Sent_Key";
constexpr const char* DAILY_EVENT_FIRED_SAVE_FORMAT_KEY = "Analytics_Kochava_Fired_Index_{0}";
constexpr const char *WITH_FIREBASE_SUFFIX = "_Firebase", *WITH_APPSFLYER_SUFFIX = "_AppsFlyer";

constexpr const char* TREASURE_DATA_ZQX_ID_COLUMN = "zq_global_id";
}  // namespace

// Constructor and destructor are defined here because the header only declares the provider
// classes, and a unique_ptr needs the complete class to delete its object.
VYKStandardAnalyticsManager::VYKStandardAnalyticsManager() = default;
VYKStandardAnalyticsManager::~VYKStandardAnalyticsManager() = default;

void VYKStandardAnalyticsManager::DeclareFields(FieldList& fields)
{
    fields.Add("uploadEventsEverySecs", &VYKStandardAnalyticsManager::uploadEventsEverySecs);
    fields.Add("appsFlyerMinTimeBetweenSessions", &VYKStandardAnalyticsManager::appsFlyerMinTimeBetweenSessions);
}

Ref<VYKStandardAnalyticsManager> VYKStandardAnalyticsManager::vykInstance()
{
    // Null when there is no manager, and also when the scene's manager is of another class.
    return dynamic_cast<VYKStandardAnalyticsManager*>(instance().get());
}

void VYKStandardAnalyticsManager::DoCreate()
{
    KVNAnalyticsManager::DoCreate();
    // CreateConversionAnalytics is virtual, so it is called here and not in the constructor, where
    // a game's override wouldn't be reached. SaveMyData and LoadMyData dereference the result
    // without a check.
    _conversionAnalytics = CreateConversionAnalytics();
}

std::unique_ptr<VYKConversionValueAnalytics> VYKStandardAnalyticsManager::CreateConversionAnalytics()
{
    return std::make_unique<VYKConversionValueAnalytics>();
}

// The start

void VYKStandardAnalyticsManager::InitializeProviders()
{
    KVNAppManager::instance()->onLocalDataDeleted.Subscribe(this, &VYKStandardAnalyticsManager::OnLocalDataDeleted);
    RegisterGameSystemAnalytics();
    if (flurry.isEnabled)
        StartFlurry();
    if (firebase.isEnabled)
        StartFirebase();
    if (appsFlyer.isEnabled)
        StartAppsFlyer();
    // Comes after the starts above, since FireDailyEvent passes over a provider that isn't active
    // yet.
    FireDailyEvents();
    KVNUserDeviceInfo::instance().GetAdvertisingIdAsync(WhileAlive(this,
        [this](const std::string&)
        {
            // The id may arrive after the manager was turned off, and Treasure Data must not start
            // then.
            if (IsRunning())
                OnAdvertisingIdKnown();
        }));
    if (const auto ads = KVNAdManager::instance())
        ads->RegisterOnAdParamsReadyCB(this, &VYKStandardAnalyticsManager::HandleAdParamsReady);
}

void VYKStandardAnalyticsManager::OnAdvertisingIdKnown()
{
    // Set even if Treasure Data is off or fails to start, so that the initialization doesn't wait
    // for it.
    ranProviderInit = true;
    // Who waits for its id goes on waiting while it is off: the remote configuration may switch it on again.
    if (treasureData.isEnabled)
        StartTreasureData();
    CompleteIfAllAreReady();
}

void VYKStandardAnalyticsManager::CompleteIfAllAreReady()
{
    // Without an AppsFlyer provider there is nothing to wait for. The id, AppsFlyer's own callback
    // and the remote configuration all lead here, in whatever order they come, so
    // OnProvidersInitialized can be reached more than once.
    if (ranProviderInit && !(appsFlyer.provider && appsFlyer.provider->IsWaitingToStart()))
        OnProvidersInitialized();
}

void VYKStandardAnalyticsManager::FireDailyEvents()
{
    const KVNTimeSpan installed(KVNAppManager::instance()->sessionInfo().freshInstallDateTime, KVNDateTime::Now());
    for (DailyAttribution& daily : dailyEvents)
    {
        // The span has to match exactly: with a dayQty of 7, a start after 6 or 8 days sends
        // nothing, and a missed day isn't made up for.
        if (daily.hasBeenSent || installed.spanBetweenDates != std::chrono::days(daily.dayQty))
            continue;
        FireDailyEvent(daily, firebase.provider.get(), daily.isWithFirebase);
        FireDailyEvent(daily, appsFlyer.provider.get(), daily.isWithAppsFlyer);
    }
}

void VYKStandardAnalyticsManager::FireDailyEvent(
    DailyAttribution& daily, KVNIAnalyticsProvider* provider, bool& isWithIt)
{
    // The flag belongs to one service, so Firebase isn't sent the event again on a later start
    // that day just because AppsFlyer still lacks it. A provider that is null or switched off is
    // passed over with its flag unchanged.
    if (isWithIt || !IsActive(provider))
        return;
    // Only our own providers hold it, so the entry outlives it.
    const auto mark = [this, &daily, &isWithIt]
    {
        isWithIt = true;
        // With both services active, Firebase's mark leaves this false, as AppsFlyer is active and
        // still lacks the event; AppsFlyer's mark then makes it true. If AppsFlyer is off at that
        // moment, Firebase's mark is enough. What counts is who is active when the mark is made,
        // not when the event was fired.
        daily.hasBeenSent = (daily.isWithFirebase || !IsActive(firebase.provider.get())) &&
                            (daily.isWithAppsFlyer || !IsActive(appsFlyer.provider.get()));
    };
    Guarded(daily.ToString(), [&] { provider->FireDailyEvent(daily.eventName, mark); });
}

std::string VYKStandardAnalyticsManager::DailyAttribution::ToString() const
{
    return FormatText("DailyAttribution - Day: {0} EventName: {1} DuplicateEvent: {2}", dayQty, eventName, hasBeenSent);
}

// The services

template <class Provider, class Create>
void VYKStandardAnalyticsManager::Activate(Service<Provider>& service, Create create)
{
    // A provider that exists is used again, so switching a service back on only returns it to the
    // list. If create fails, the pointer stays null, nothing is listed, and the next start tries
    // again. Calling this for a running service changes nothing, which HandleAdParamsReady relies
    // on.
    if (!service.provider)
        Guarded("Starting an analytics service", [&] { service.provider = create(); });
    if (service.provider && !IsActive(service.provider.get()))
        activeProviders.push_back(service.provider.get());
}

bool VYKStandardAnalyticsManager::IsActive(const KVNIAnalyticsProvider* provider) const
{
    return std::ranges::find(activeProviders, provider) != activeProviders.end();
}

void VYKStandardAnalyticsManager::StartFlurry()
{
    Activate(flurry, [] { return std::make_unique<KVNFlurryAnalyticsProvider>(Settings::Text("flurryApiKey")); });
}

void VYKStandardAnalyticsManager::StartFirebase()
{
    Activate(firebase, [] { return std::make_unique<KVNFirebaseAnalyticsProvider>(); });
}

void VYKStandardAnalyticsManager::StartAppsFlyer()
{
    Activate(appsFlyer,
        [this]
        {
            auto provider = std::make_unique<KVNAppsFlyerProvider>(
                Settings::Text("appsFlyerApiKey"), appsFlyerMinTimeBetweenSessions, appsFlyerZQIDEventSent);
            // appsFlyer.provider is assigned only after this function returns. A callback that
            // came during Start would find it null and take AppsFlyer for ready.
            provider->Start([this] { CompleteIfAllAreReady(); });
            return provider;
        });
}

void VYKStandardAnalyticsManager::StartTreasureData()
{
    // The columns are functions and not values, so an advertising id or an ad manager that is
    // missing now can still be found when a column is asked for.
    const std::vector<KVNTreasureDataAnalyticsProvider::AlwaysAddParameter> columns = {
        {"idfa", [] { return KVNUserDeviceInfo::instance().GetAdvertisingIdIfAllowed().value_or("n/a"); }},
        {"device_id", [] { return KVNUserDeviceInfo::instance().GetAndroidID(); }},
        {TREASURE_DATA_ZQX_ID_COLUMN,
            [] { return KVNAdManager::instance() ? KVNAdManager::instance()->GetZQXID() : ""; }},
    };
    Activate(treasureData,
        [&]
        {
            // Capturing the local columns by reference works because Activate calls this before it
            // returns and doesn't keep it.
            return std::make_unique<KVNTreasureDataAnalyticsProvider>(Settings::Text("treasureDataApiKey"),
                TreasureData::Destination{Settings::Text("treasureDataDatabase"), Settings::Text("treasureDataTable")},
                uploadEventsEverySecs, /*appendModelInformation*/ true, columns);
        });
    // A failed creation is handled like a service that is switched off.
    if (!treasureData.provider)
        StopTreasureData();
}

void VYKStandardAnalyticsManager::StopFlurry()
{
    std::erase(activeProviders, flurry.provider.get());
}

void VYKStandardAnalyticsManager::StopFirebase()
{
    // Leaving the list stands outside the guarded part, so it happens even if the library call
    // fails.
    std::erase(activeProviders, firebase.provider.get());
    Guarded("Stopping Firebase Analytics",
        [this]
        {
            if (firebase.provider)
                firebase.provider->DisableAnalytics();
            else
                KVNFirebaseAnalyticsProvider::SwitchCollectionOff();
        });
}

void VYKStandardAnalyticsManager::StopAppsFlyer()
{
    std::erase(activeProviders, appsFlyer.provider.get());
    if (appsFlyer.provider)
        Guarded("Stopping AppsFlyer", [this] { appsFlyer.provider->DisableAnalytics(); });
}

void VYKStandardAnalyticsManager::StopTreasureData()
{
    std::erase(activeProviders, treasureData.provider.get());
    KVNTreasureDataAnalyticsProvider::AnalyticsDisabled();
}

void VYKStandardAnalyticsManager::TurnOff()
{
    StopFirebase();
    StopAppsFlyer();
    StopTreasureData();
    KVNAnalyticsManager::TurnOff();
}

void VYKStandardAnalyticsManager::OnLocalDataDeleted()
{
    KVNFirebaseCrashlytics::Disable();
    TurnOff();
    if (KVNFirebaseHandler::isFirebaseInitialized())
        FirebaseAnalytics::ResetAnalyticsData();
}

void VYKStandardAnalyticsManager::HandleAdParamsReady()
{
    // Without this, parameters that arrive after TurnOff would start the services again.
    if (!IsRunning())
        return;
    const Ref<KVNAdManager> adParams = KVNAdManager::instance();
    // A parameter that is missing counts as on, so a service that was saved as off comes back once
    // its parameter is gone.
    appsFlyer.isEnabled = adParams->GetAdParamBool(APPSFLYER_KILLSWITCH_ADPARAM, true);
    treasureData.isEnabled = adParams->GetAdParamBool(TREASURE_DATA_KILLSWITCH_ADPARAM, true);
    flurry.isEnabled = adParams->GetAdParamBool(FLURRY_DATA_KILLSWITCH_ADPARAM, true);
    firebase.isEnabled = adParams->GetAdParamBool(FIREBASE_ANALYTICS_KILLSWITCH_ADPARAM, true);

    appsFlyer.isEnabled ? StartAppsFlyer() : StopAppsFlyer();
    // This may happen before the advertising id is known. ranProviderInit is still false then, and
    // the initialization goes on waiting for the id.
    treasureData.isEnabled ? StartTreasureData() : StopTreasureData();
    flurry.isEnabled ? StartFlurry() : StopFlurry();
    firebase.isEnabled ? StartFirebase() : StopFirebase();
    CompleteIfAllAreReady();
}

// While it runs

void VYKStandardAnalyticsManager::OnAppPause()
{
    // Asks for the active provider and not merely for an existing one, because a provider outlives
    // being switched off.
    if (IsActive(treasureData.provider.get()))
        Guarded("Ending the session", [this] { treasureData.provider->EndSession(); });
}

void VYKStandardAnalyticsManager::OnAppResume()
{
    if (IsActive(treasureData.provider.get()))
        Guarded("Starting a session", [this] { treasureData.provider->StartSession(); });
}

const std::string& VYKStandardAnalyticsManager::treasureDataUdid()
{
    return KVNTreasureDataAnalyticsProvider::GetTreasureDataUdid();
}

std::string VYKStandardAnalyticsManager::treasureDataSessionId() const
{
    return treasureData.provider ? treasureData.provider->GetCurentTreasureDataSession() : "";
}

void VYKStandardAnalyticsManager::PopulateAllTreasureDataParameters(Columns& columns)
{
    // Each call uses up a number: the first record gets 0, the next 1. The counter isn't saved, so
    // it begins again with each new manager.
    columns.Set("eventsequence", eventSequence++);
    columns.Set("td_locale_country", KVNUtils::GetUserCountryCode(/*useLocaleOnly*/ false));
    columns.Set("td_locale_lang", KVNUtils::GetLanguageCode());
}

void VYKStandardAnalyticsManager::TriggerAttributionUrl(std::string url)
{
    if (!vykInstance() || !vykInstance()->IsRunning() || !ToLower(url).starts_with("https://"))
        return;
    const std::optional<std::string> id = KVNUserDeviceInfo::instance().GetAdvertisingIdIfAllowed();
    // If the id isn't available or the player has opted out, the request still goes out, with the
    // placeholder left in the address as it is.
    if (id && !KVNUserDataRightsFlagHandler::instance().CCPA_HasUserOptedOut())
        ReplaceAll(url, "device_id=device_id", "device_id=" + *id);
    KVNNetworkingManager::ExecuteAsyncRESTRequest(KVNRESTMethod::GET, url, "");
}

// Saving

void VYKStandardAnalyticsManager::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetBool(TREASURE_DATA_ENABLED_KEY, treasureData.isEnabled);
    writer.SetBool(FLURRY_DATA_ENABLED_KEY, flurry.isEnabled);
    for (std::size_t index = 0; index < dailyEvents.size(); ++index)
    {
        // The entry at index 2 is saved under "Analytics_Kochava_Fired_Index_2", and its two
        // services under the same key with "_Firebase" and "_AppsFlyer" added.
        const std::string key = FormatText(DAILY_EVENT_FIRED_SAVE_FORMAT_KEY, index);
        writer.SetBool(key, dailyEvents[index].hasBeenSent);
        writer.SetBool(key + WITH_FIREBASE_SUFFIX, dailyEvents[index].isWithFirebase);
        writer.SetBool(key + WITH_APPSFLYER_SUFFIX, dailyEvents[index].isWithAppsFlyer);
    }
    writer.SetBool(FIREBASE_ANALYTICS_ENABLED_KEY, firebase.isEnabled);
    writer.SetBool(APPSFLYER_ENABLED_KEY, appsFlyer.isEnabled);
    writer.SetBool(APPSFLYER_ZQID_EVENT_SENT_KEY, appsFlyerZQIDEventSent);
    conversionAnalytics().SaveMyData(writer);
    if (treasureData.provider)
        treasureData.provider->SerializeTreasureDataToPrefs();
}

void VYKStandardAnalyticsManager::LoadMyData(KVNIStorageReader& reader)
{
    // The services default to on and the sent marks to false, so a new player starts with
    // everything running and nothing sent.
    treasureData.isEnabled = reader.GetBool(TREASURE_DATA_ENABLED_KEY, true);
    flurry.isEnabled = reader.GetBool(FLURRY_DATA_ENABLED_KEY, true);
    for (std::size_t index = 0; index < dailyEvents.size(); ++index)
    {
        const std::string key = FormatText(DAILY_EVENT_FIRED_SAVE_FORMAT_KEY, index);
        dailyEvents[index].hasBeenSent = reader.GetBool(key, false);
        dailyEvents[index].isWithFirebase = reader.GetBool(key + WITH_FIREBASE_SUFFIX, false);
        dailyEvents[index].isWithAppsFlyer = reader.GetBool(key + WITH_APPSFLYER_SUFFIX, false);
    }
    firebase.isEnabled = reader.GetBool(FIREBASE_ANALYTICS_ENABLED_KEY, true);
    appsFlyer.isEnabled = reader.GetBool(APPSFLYER_ENABLED_KEY, true);
    appsFlyerZQIDEventSent = reader.GetBool(APPSFLYER_ZQID_EVENT_SENT_KEY, false);
    conversionAnalytics().LoadMyData(reader);
}

#pragma once

#include "analytics/KVNAnalyticsManager.h"
#include "analytics/VYKConversionValueAnalytics.h"

class KVNAppsFlyerProvider;
class KVNFirebaseAnalyticsProvider;
class KVNFlurryAnalyticsProvider;
class KVNTreasureDataAnalyticsProvider;

/// Runs the four services. The maker can switch each off by remote configuration, which is remembered for the next
/// start.
///
/// It is initialized when the phone has told the advertising id and AppsFlyer no longer waits to start. A service that
/// is off or fails to start holds up nobody.
class VYKStandardAnalyticsManager : public KVNAnalyticsManager
{
public:
    VYKStandardAnalyticsManager();
    ~VYKStandardAnalyticsManager() override;
    static void DeclareFields(FieldList& fields);
    static Ref<VYKStandardAnalyticsManager> vykInstance();

    VYKConversionValueAnalytics& conversionAnalytics() { return *_conversionAnalytics; }

    /// Tells an advertiser that the player has followed their link. Only https addresses.
    static void TriggerAttributionUrl(std::string url);
    /// Of this installation; empty while it isn't known.
    static const std::string& treasureDataUdid();
    /// Empty without a session.
    std::string treasureDataSessionId() const;

    void OnAppPause();
    void OnAppResume() override;

    void PopulateAllTreasureDataParameters(Columns& columns) override;
    void DoCreate() override;
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

protected:
    template <class Provider>
    struct Service
    {
        bool isEnabled = true;
        /// Made at most once, and kept when the service is switched off.
        std::unique_ptr<Provider> provider;
    };

    void InitializeProviders() override;
    void TurnOff() override;
    /// The game begins to listen to what it wants to report.
    virtual void RegisterGameSystemAnalytics() = 0;
    /// A game may have milestones of its own.
    virtual std::unique_ptr<VYKConversionValueAnalytics> CreateConversionAnalytics();

    Service<KVNFlurryAnalyticsProvider> flurry;
    Service<KVNFirebaseAnalyticsProvider> firebase;
    Service<KVNAppsFlyerProvider> appsFlyer;
    Service<KVNTreasureDataAnalyticsProvider> treasureData;

private:
    /// Sent when the game is started on that very day after its installation.
    struct DailyAttribution
    {
        std::string ToString() const;

        const char* eventName;
        int dayQty;
        /// All running services have it. Until then each counts by itself: one starts seconds after the other.
        bool hasBeenSent = false;
        bool isWithFirebase = false, isWithAppsFlyer = false;
    };
    void FireDailyEvent(DailyAttribution& daily, KVNIAnalyticsProvider* provider, bool& isWithIt);

    template <class Provider, class Create>
    void Activate(Service<Provider>& service, Create create);
    void StartFlurry();
    void StartFirebase();
    void StartAppsFlyer();
    void StartTreasureData();
    void StopFlurry();
    void StopFirebase();
    void StopAppsFlyer();
    void StopTreasureData();
    bool IsActive(const KVNIAnalyticsProvider* provider) const;

    void OnAdvertisingIdKnown();
    void CompleteIfAllAreReady();
    /// The remote configuration switches the services on and off.
    void HandleAdParamsReady();
    void FireDailyEvents();
    void OnLocalDataDeleted();

    /// An entry's place is part of its key in the save.
    std::array<DailyAttribution, 7> dailyEvents{{{"FirstDay", 1}, {"SeventhDay", 7}, {"FourteenthDay", 14},
        {"ThirtyDay", 30}, {"ThirdDay", 3}, {"FifthDay", 5}, {"TenthDay", 10}}};
    std::unique_ptr<VYKConversionValueAnalytics> _conversionAnalytics;
    bool appsFlyerZQIDEventSent = false;
    bool ranProviderInit = false;
    int eventSequence = 0;

    // Set by the scene, in seconds
    float uploadEventsEverySecs = 15;
    int appsFlyerMinTimeBetweenSessions = 30;
};

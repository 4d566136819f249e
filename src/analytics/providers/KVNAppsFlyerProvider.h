#pragma once

#include <functional>

#include "analytics/providers/KVNIAnalyticsProvider.h"
#include "analytics/providers/KVNWaitingEvents.h"
#include "device/services/AppsFlyer.h"
#include "engine/scene/Event.h"

class KVNTimerBase;

/// Holds events back until the library runs and knows the maker's id of the player, or that there is none.
///
/// Until that id has been told once, the library starts some seconds late, to give the ad library time to find it.
class KVNAppsFlyerProvider : public KVNIAnalyticsProvider, private AppsFlyer::IConversionData
{
public:
    /// The flag, which outlives it, is whether "ZQID_Set" has ever gone out; its owner saves it.
    KVNAppsFlyerProvider(std::string apiKey, int minTimeBetweenSessions, bool& appsFlyerZQIDEventSent);
    ~KVNAppsFlyerProvider() override;

    /// Without a key it never starts. Only a late start calls back, whether it succeeds or not.
    void Start(std::function<void()> onLateStart);
    bool IsWaitingToStart() const { return appsFlyerSDKStartTimer != nullptr; }
    /// For the rest of the run.
    void DisableAnalytics();

    void LogEventIfSupported(const KVNAnalyticsEventPtr& event) override;
    void RegisterUserIdentifiers(TextParameters& identifiers) const override;
    /// Empty unless the library runs.
    std::string GetAppsFlyerId() const;

private:
    void StartSDK();
    void ApplyOptOut();
    void AskForCustomerUserId();
    void SetAppsFlyerCustomerUserId(const std::string& id);
    void SendQueuedEvents();
    void StopWaiting();

    void onConversionDataSuccess(const std::string& data) override;
    void onConversionDataFail(const std::string& error) override;
    void onAppOpenAttribution(const std::string& data) override;
    void onAppOpenAttributionFailure(const std::string& error) override;

    std::string apiKey;
    int minTimeBetweenSessions;
    bool& appsFlyerZQIDEventSent;

    KVNWaitingEvents<std::shared_ptr<const KVNIAppsFlyerEvent>> appsFlyerEventQueue;
    bool isInitialized = false;
    bool isUserIdSet = false;
    bool providerDisabled = false;
    std::shared_ptr<KVNTimerBase> appsFlyerSDKStartTimer;
    Subscription optOutSubscription, userIdSubscription;
};

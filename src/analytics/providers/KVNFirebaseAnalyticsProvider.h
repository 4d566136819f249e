#pragma once

#include "analytics/providers/KVNIAnalyticsProvider.h"
#include "analytics/providers/KVNWaitingEvents.h"
#include "engine/scene/Event.h"

/// Holds events back until the library is ready and has been told whether advertisements may be personal.
class KVNFirebaseAnalyticsProvider : public KVNIAnalyticsProvider, public Referable
{
public:
    KVNFirebaseAnalyticsProvider();

    void LogEventIfSupported(const KVNAnalyticsEventPtr& event) override;
    void RegisterUserIdentifiers(TextParameters& identifiers) const override;

    /// Calls back on the main thread, with no text when there is no id.
    static void GetInstanceIdAsync(std::function<void(const std::string& id)> callback);

    /// For the rest of the run.
    void DisableAnalytics();
    /// The library remembers from run to run whether it collects, so it may be told without a provider.
    static void SwitchCollectionOff();

private:
    void OnFirebaseInitialized();
    void ApplyOptOut();
    void SendQueuedEvents();

    KVNWaitingEvents<std::shared_ptr<const KVNIFirebaseAnalyticsEvent>> firebaseAnalyticsEventQueue;
    std::string instanceId;
    bool isReady = false;
    bool providerDisabled = false;
    Subscription optOutSubscription;
};

/*
 * Passes events to AppsFlyer, holding them in a queue until the SDK runs and the question of the
 * user id is settled. Start leads to StartSDK, at once or through a timer, and StartSDK applies
 * the opt-out, asks for the id and starts the SDK. Both conditions are checked in
 * SendQueuedEvents, which is called after each step that may have met the last of them.
 * DisableAnalytics ends the timer, the queue and the subscriptions.
 */
#include "analytics/providers/KVNAppsFlyerProvider.h"

#include "ads/KVNAdManager.h"
#include "analytics/events/KVNEventBases.h"
#include "core/app/KVNAppManager.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "presentation/timers/KVNTimers.h"

namespace
{
constexpr float SDK_START_DELAY_SECONDS = 7;

struct AppsFlyerZQIDEvent : KVNAppsFlyerEventBase
{
    explicit AppsFlyerZQIDEvent(bool& wasSent) : KVNAppsFlyerEventBase("ZQID_Set"), wasSent(wasSent) {}
    // The flag changes when the event is handed to the SDK, not when it is queued. If the queue is
    // cleared before that, the flag stays false and the event can be tried again in a later run.
    void OnHandedOver() const override { wasSent = true; }

    bool& wasSent;
};
}  // namespace

// The key is tested through this->apiKey because the parameter has already been moved from. This
// relies on apiKey being declared before providerDisabled, since members are initialized in that
// order.
KVNAppsFlyerProvider::KVNAppsFlyerProvider(std::string apiKey, int minTimeBetweenSessions, bool& appsFlyerZQIDEventSent)
    : apiKey(std::move(apiKey)), minTimeBetweenSessions(minTimeBetweenSessions),
      appsFlyerZQIDEventSent(appsFlyerZQIDEventSent), providerDisabled(this->apiKey.empty())
{
}

KVNAppsFlyerProvider::~KVNAppsFlyerProvider()
{
    // The timer's callback holds a bare pointer to this object and must not fire after it is gone.
    StopWaiting();
}

void KVNAppsFlyerProvider::Start(std::function<void()> onLateStart)
{
    if (providerDisabled)
        return;
    if (appsFlyerZQIDEventSent)
        return StartSDK();

    appsFlyerSDKStartTimer = std::make_shared<KVNCountdownTimer>(SDK_START_DELAY_SECONDS,
        [this, onLateStart = std::move(onLateStart)]
        {
            // Cleared first, so that IsWaitingToStart is already false when onLateStart runs.
            appsFlyerSDKStartTimer = nullptr;
            Guarded("Starting AppsFlyer", [this] { StartSDK(); });
            onLateStart();
        });
    appsFlyerSDKStartTimer->Start();
}

void KVNAppsFlyerProvider::StartSDK()
{
    AppsFlyer::initSDK(apiKey, KVNAppManager::instance()->GetAppStoreID(), *this);
    // The sharing filter is set before startSDK, so the first session already follows the player's
    // choice.
    ApplyOptOut();
    optOutSubscription = KVNUserDataRightsFlagHandler::instance().onOptOutChanged.Subscribe([this] { ApplyOptOut(); });
    // This may already settle the id and try to send, but nothing leaves the queue while
    // isInitialized is false. The call at the end of this method sends what has gathered.
    AskForCustomerUserId();

    AppsFlyer::startSDK();
    AppsFlyer::setMinTimeBetweenSessions(minTimeBetweenSessions);
    isInitialized = true;
    SendQueuedEvents();
}

void KVNAppsFlyerProvider::ApplyOptOut()
{
    AppsFlyer::setSharingFilterForPartners(
        {KVNUserDataRightsFlagHandler::instance().CCPA_HasUserOptedOut() ? "all" : ""});
}

void KVNAppsFlyerProvider::AskForCustomerUserId()
{
    const auto ads = KVNAdManager::instance();
    const std::string id = ads ? ads->GetZQXID() : "";
    // An id that is known is used at once. With no id, waiting makes sense only if ads are
    // enabled; otherwise the empty id settles the matter and lets the events go.
    const bool mayCome = id.empty() && ads && ads->AreAdsEnabled();
    if (mayCome)
        userIdSubscription =
            ads->onZQXIDCached.Subscribe([this](const std::string& lateId) { SetAppsFlyerCustomerUserId(lateId); });
    // The events wait for one search, not for a second.
    if (!mayCome || ads->hasReportedZQXID())
        SetAppsFlyerCustomerUserId(id);
}

void KVNAppsFlyerProvider::SetAppsFlyerCustomerUserId(const std::string& id)
{
    // Set before the event is logged, because LogEventIfSupported tries to send at once and would
    // otherwise find the queue still closed.
    isUserIdSet = true;
    if (!id.empty())
    {
        AppsFlyer::setCustomerUserId(id);
        if (!appsFlyerZQIDEventSent)
            LogEventIfSupported(std::make_shared<AppsFlyerZQIDEvent>(appsFlyerZQIDEventSent));
    }
    // Needed when there is no id or the event has gone out before, as nothing above has then
    // opened the queue.
    SendQueuedEvents();
}

void KVNAppsFlyerProvider::LogEventIfSupported(const KVNAnalyticsEventPtr& event)
{
    // Events that don't implement the AppsFlyer interface are dropped here without notice.
    auto supported = std::dynamic_pointer_cast<const KVNIAppsFlyerEvent>(event);
    if (!supported || providerDisabled)
        return;
    appsFlyerEventQueue.Add(std::move(supported));
    SendQueuedEvents();
}

void KVNAppsFlyerProvider::SendQueuedEvents()
{
    if (!isInitialized || !isUserIdSet)
        return;
    appsFlyerEventQueue.SendAll(
        [](const auto& event)
        {
            // Parameters are gathered on sending, so an event that waited reports what holds then.
            TextParameters parameters;
            event->FillAppsFlyerParams(parameters);
            AppsFlyer::sendEvent(event->appsFlyerEventName(), parameters);
            event->OnHandedOver();
            return true;
        });
}

void KVNAppsFlyerProvider::DisableAnalytics()
{
    // Set first, so that from here on no new event enters the queue.
    providerDisabled = true;
    StopWaiting();
    appsFlyerEventQueue.Clear();
    optOutSubscription.End();
    userIdSubscription.End();
    if (!AppsFlyer::isSDKStopped())
        AppsFlyer::stopSDK();
}

void KVNAppsFlyerProvider::StopWaiting()
{
    // The member is emptied before the timer is stopped, so a second call finds nothing to do.
    if (const auto timer = std::exchange(appsFlyerSDKStartTimer, nullptr))
        timer->Stop();
}

std::string KVNAppsFlyerProvider::GetAppsFlyerId() const
{
    return isInitialized && !providerDisabled ? AppsFlyer::getAppsFlyerId() : "";
}

void KVNAppsFlyerProvider::RegisterUserIdentifiers(TextParameters& identifiers) const
{
    if (const std::string id = GetAppsFlyerId(); !id.empty())
        identifiers.Set("AppsFlyerId", id);
}

void KVNAppsFlyerProvider::onConversionDataSuccess(const std::string& data)
{
    // This callback and the three after it only write to the log; nothing in the provider depends
    // on their data.
    AppsFlyer::AFLog("didReceiveConversionData", data);
}

void KVNAppsFlyerProvider::onConversionDataFail(const std::string& error)
{
    AppsFlyer::AFLog("didReceiveConversionDataWithError", error);
}

void KVNAppsFlyerProvider::onAppOpenAttribution(const std::string& data)
{
    AppsFlyer::AFLog("onAppOpenAttribution", data);
}

void KVNAppsFlyerProvider::onAppOpenAttributionFailure(const std::string& error)
{
    AppsFlyer::AFLog("onAppOpenAttributionFailure", error);
}

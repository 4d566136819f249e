/*
 * Passes events to Firebase Analytics and keeps them in a queue until Firebase reports that it is
 * initialized. OnFirebaseInitialized then switches collection on, applies the opt-out, asks for
 * the instance id and sends what has gathered. After DisableAnalytics new events are dropped, and
 * collection is switched off at once or as soon as Firebase is there.
 */
#include "analytics/providers/KVNFirebaseAnalyticsProvider.h"

#include "core/app/KVNThreadManager.h"
#include "core/phone/KVNFirebaseHandler.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "device/services/Firebase.h"

namespace
{
void AllowAdPersonalization(bool isAllowed)
{
    FirebaseAnalytics::SetUserProperty(
        FirebaseAnalytics::USER_PROPERTY_ALLOW_AD_PERSONALIZATION_SIGNALS, isAllowed ? "true" : "false");
}
}  // namespace

KVNFirebaseAnalyticsProvider::KVNFirebaseAnalyticsProvider()
{
    KVNFirebaseHandler::AddOnFirebaseInitializedListener(
        WhileAlive(this, &KVNFirebaseAnalyticsProvider::OnFirebaseInitialized));
}

void KVNFirebaseAnalyticsProvider::OnFirebaseInitialized()
{
    // If analytics was disabled before Firebase was ready, SwitchCollectionOff had to return
    // without effect, so it is repeated here.
    if (providerDisabled)
        return SwitchCollectionOff();

    FirebaseAnalytics::SetAnalyticsCollectionEnabled(true);
    // The player's choice is applied before the queue is sent, so that the waiting events already
    // fall under it.
    ApplyOptOut();
    optOutSubscription = KVNUserDataRightsFlagHandler::instance().onOptOutChanged.Subscribe([this] { ApplyOptOut(); });
    isReady = true;
    // The id arrives later; until then RegisterUserIdentifiers leaves it out.
    GetInstanceIdAsync(WhileAlive(this, [this](const std::string& id) { instanceId = id; }));
    SendQueuedEvents();
}

void KVNFirebaseAnalyticsProvider::ApplyOptOut()
{
    AllowAdPersonalization(!KVNUserDataRightsFlagHandler::instance().CCPA_HasUserOptedOut());
}

void KVNFirebaseAnalyticsProvider::GetInstanceIdAsync(std::function<void(const std::string& id)> callback)
{
    // The answer may come on another thread, while instanceId is read without a lock, so the
    // callback is moved to the main thread. It and the id are captured by value because the outer
    // call may have ended by then.
    FirebaseAnalytics::GetAnalyticsInstanceIdAsync([callback = std::move(callback)](const std::string& id)
        { KVNThreadManager::ExecuteOnMainThread([callback, id] { callback(id); }); });
}

void KVNFirebaseAnalyticsProvider::LogEventIfSupported(const KVNAnalyticsEventPtr& event)
{
    auto supported = std::dynamic_pointer_cast<const KVNIFirebaseAnalyticsEvent>(event);
    if (!supported || providerDisabled)
        return;
    firebaseAnalyticsEventQueue.Add(std::move(supported));
    // Before Firebase is ready the event simply stays in the queue.
    if (isReady)
        SendQueuedEvents();
}

void KVNFirebaseAnalyticsProvider::SendQueuedEvents()
{
    firebaseAnalyticsEventQueue.SendAll(
        [](const auto& event)
        {
            // Parameters are filled on sending, not on logging, so a waiting event reports the
            // values of that later moment.
            TextParameters parameters;
            event->FillFirebaseAnalyticsParams(parameters);
            FirebaseAnalytics::LogEvent(event->firebaseAnalyticsEventName(), parameters);
            event->OnHandedOver();
            return true;
        });
}

void KVNFirebaseAnalyticsProvider::RegisterUserIdentifiers(TextParameters& identifiers) const
{
    if (!instanceId.empty())
        identifiers.Set("GFBAppInstanceID", instanceId);
}

void KVNFirebaseAnalyticsProvider::DisableAnalytics()
{
    providerDisabled = true;
    firebaseAnalyticsEventQueue.Clear();
    // Without this, a later change of the opt-out would run ApplyOptOut and could allow ad
    // personalization again.
    optOutSubscription.End();
    SwitchCollectionOff();
}

void KVNFirebaseAnalyticsProvider::SwitchCollectionOff()
{
    // Firebase can't be called before it is initialized; OnFirebaseInitialized makes up for it.
    if (!KVNFirebaseHandler::isFirebaseInitialized())
        return;
    FirebaseAnalytics::SetAnalyticsCollectionEnabled(false);
    AllowAdPersonalization(false);
}

/*
 * Takes in analytics events and hands them to the active providers, depending on a stage that goes
 * from not begun through starting to initialized, or to off. Events that come before the providers
 * are ready wait in a queue. Once initialized, the queue is sent and new events go straight to
 * Dispatch; once off, they are dropped. Reaching either of these two stages also releases the
 * callbacks that wait.
 */
#include "analytics/KVNAnalyticsManager.h"

#include "analytics/KVNFirebaseCrashlytics.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "engine/basics/Guard.h"

namespace
{
// The first match wins, so an event for both Firebase and Flurry appears under its Firebase name.
std::string BreadcrumbName(const KVNIAnalyticsEvent* event)
{
    if (const auto* named = dynamic_cast<const KVNIFirebaseAnalyticsEvent*>(event))
        return named->firebaseAnalyticsEventName();
    if (const auto* named = dynamic_cast<const KVNITreasureDataEvent*>(event))
        return named->tdEventName();
    if (const auto* named = dynamic_cast<const KVNIFlurryEvent*>(event))
        return named->flurryEventName();
    if (const auto* named = dynamic_cast<const KVNIAppsFlyerEvent*>(event))
        return named->appsFlyerEventName();
    return "Unnamed_Event";
}
}  // namespace

void KVNAnalyticsManager::DoFirstUpdate()
{
    if (stage != Stage::NotBegun)
        return;
    if (!KVNUserDataRightsFlagHandler::instance().AreServicesAllowed())
        return TurnOff();

    // Must be set before InitializeProviders, which may call OnProvidersInitialized right away,
    // and that does nothing in another stage.
    stage = Stage::Starting;
    if (!Guarded("InitializeProviders", [this] { InitializeProviders(); }))
        TurnOff();
}

void KVNAnalyticsManager::OnProvidersInitialized()
{
    // Providers that report back after TurnOff are ignored, so off stays off.
    if (stage != Stage::Starting)
        return;
    stage = Stage::Initialized;
    queuedEvents.SendAll(
        [this](const KVNAnalyticsEventPtr& event)
        {
            Dispatch(event);
            return true;
        });
    TellThoseWhoWait();
}

void KVNAnalyticsManager::TurnOff()
{
    stage = Stage::Off;
    activeProviders.clear();
    queuedEvents.Clear();
    TellThoseWhoWait();
}

void KVNAnalyticsManager::RegisterCallbackOnInitialization(std::function<void()> callback)
{
    if (!callback)
        return;
    if (isInitialized() || isOff())
        callback();
    else
        waitingOnInit.push_back(std::move(callback));
}

void KVNAnalyticsManager::TellThoseWhoWait()
{
    // The list is taken out first, so a callback that registers another can't change the list
    // being walked. Each runs guarded, so one that fails doesn't keep the others waiting.
    for (const auto& callback : std::exchange(waitingOnInit, {}))
        Guarded("Waiting for analytics", callback);
}

void KVNAnalyticsManager::LogEvent(KVNAnalyticsEventPtr event)
{
    if (!event || isOff())
        return;
    if (isInitialized())
        Dispatch(event);
    else
        queuedEvents.Add(std::move(event));
}

void KVNAnalyticsManager::Dispatch(const KVNAnalyticsEventPtr& event)
{
    for (KVNIAnalyticsProvider* provider : activeProviders)
    {
        // The try is inside the loop so that a provider that throws doesn't keep the event from
        // those after it.
        try
        {
            provider->LogEventIfSupported(event);
        }
        catch (const std::exception& problem)
        {
            // Through this reference typeid gives the event's actual class rather than the
            // pointer's declared one.
            const KVNIAnalyticsEvent& failed = *event;
            KVNLogger::LogErrorFormat("KVNAnalytics.LogEvent() - Unable to log Analytic: {0} Reason: {1}",
                TypeName(typeid(failed)), problem.what());
            KVNLogger::LogException(problem);
        }
    }
    KVNFirebaseCrashlytics::Log("[Analytics]: " + BreadcrumbName(event.get()));
}

void KVNAnalyticsManager::DoUpdate(KVNTimeVals timeVals)
{
    for (KVNIAnalyticsProvider* provider : activeProviders)
        Guarded("Analytics provider", [&] { provider->DoUpdate(timeVals); });
}

void KVNAnalyticsManager::RegisterUserIdentifiers(TextParameters& identifiers) const
{
    for (const KVNIAnalyticsProvider* provider : activeProviders)
        provider->RegisterUserIdentifiers(identifiers);
}

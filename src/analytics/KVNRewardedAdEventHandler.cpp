/*
 * Turns each step of a rewarded video into an analytics event of its own type. The columns come
 * from Describe, which starts with those of the request, or none for null, lets a subclass change
 * them in GetAdParams, and then adds the session's count of watched videos.
 */
#include "analytics/KVNRewardedAdEventHandler.h"

#include "analytics/events/KVNAdAnalyticEvents.h"

using namespace KVNAdAnalyticEvents;

Columns KVNRewardedAdEventHandler::Describe(const KVNIAdEventParams* parameters) const
{
    Columns described = GetAdParams(parameters ? parameters->ToDictionary() : Columns());
    // Set after GetAdParams, so the ad manager's count replaces one given there. Without a manager
    // the column isn't added here.
    if (const auto ads = KVNAdManager::instance())
        described.Set(KVNRewardedAdEventKeys::WATCHED_CURRENT_SESSION, ads->rvsWatchedInCurrentSession);
    return described;
}

void KVNRewardedAdEventHandler::OnAdRequested(const KVNIAdEventParams* parameters)
{
    LogAnalytics<RVRequested>(Describe(parameters));
}

void KVNRewardedAdEventHandler::OnAdStarted(const KVNIAdEventParams* parameters)
{
    LogAnalytics<RVStarted>(Describe(parameters));
}

void KVNRewardedAdEventHandler::OnAdCompleted(const KVNIAdEventParams* parameters)
{
    LogAnalytics<RVCompleted>(Describe(parameters));
}

void KVNRewardedAdEventHandler::OnAdRewarded(const KVNIAdEventParams* parameters)
{
    // Raised before Describe reads it, so after two earlier videos RVStarted says 2, but
    // RVRewarded and the RVCompleted that follows say 3.
    if (const auto ads = KVNAdManager::instance())
        ++ads->rvsWatchedInCurrentSession;
    LogAnalytics<RVRewarded>(Describe(parameters));
}

void KVNRewardedAdEventHandler::OnAdSkipped(const KVNIAdEventParams* parameters)
{
    LogAnalytics<RVSkipped>(Describe(parameters));
}

void KVNRewardedAdEventHandler::OnAdFailed(const std::string& errorMessage, const KVNIAdEventParams* parameters)
{
    Columns described = Describe(parameters);
    described.Set(KVNRewardedAdEventKeys::FAILED_REASON, errorMessage);
    LogAnalytics<RVFailed>(std::move(described));
}

void KVNRewardedAdEventHandler::OnAdClicked(const KVNIAdEventParams* parameters)
{
    LogAnalytics<RVClicked>(Describe(parameters));
}

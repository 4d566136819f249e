#pragma once

#include <functional>

#include "analytics/events/KVNIAnalyticsEvent.h"
#include "core/app/KVNTimeVals.h"

/// Speaks to one outside service.
class KVNIAnalyticsProvider
{
public:
    virtual ~KVNIAnalyticsProvider() = default;

    /// Ignores events that are not for its service. One that isn't ready holds the others back.
    virtual void LogEventIfSupported(const KVNAnalyticsEventPtr& event) = 0;
    /// Of a new player's first month. Whoever fires it hears when its service has it.
    void FireDailyEvent(const std::string& eventName, std::function<void()> markAsSent);
    virtual void DoUpdate(KVNTimeVals) {}
    /// Adds the id by which its service knows the player, when there is one.
    virtual void RegisterUserIdentifiers(TextParameters& /*identifiers*/) const {}
};

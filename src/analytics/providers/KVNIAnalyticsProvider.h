#pragma once

#include "analytics/events/KVNIAnalyticsEvent.h"
#include "core/app/KVNTimeVals.h"

/// Speaks to one outside service.
class KVNIAnalyticsProvider
{
public:
    virtual ~KVNIAnalyticsProvider() = default;

    /// Ignores events that are not for its service. One that isn't ready holds the others back.
    virtual void LogEventIfSupported(const KVNAnalyticsEventPtr& event) = 0;
    virtual void DoUpdate(KVNTimeVals) {}
    /// Adds the id by which its service knows the player, when there is one.
    virtual void RegisterUserIdentifiers(TextParameters& /*identifiers*/) const {}
};

/*
 * Wraps a name and its callback in one event, which then goes the usual way.
 */
#include "analytics/providers/KVNIAnalyticsProvider.h"

#include "analytics/events/KVNEventBases.h"

void KVNIAnalyticsProvider::FireDailyEvent(const std::string& eventName, std::function<void()> markAsSent)
{
    LogEventIfSupported(std::make_shared<KVNOnceOnlyEvent>(eventName, std::move(markAsSent)));
}

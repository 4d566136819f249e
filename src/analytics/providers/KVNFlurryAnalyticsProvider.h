#pragma once

#include "analytics/providers/KVNIAnalyticsProvider.h"
#include "analytics/providers/KVNWaitingEvents.h"

/// Sends events with their last ten parameters. What the library can't take now is tried again with every frame.
class KVNFlurryAnalyticsProvider : public KVNIAnalyticsProvider
{
public:
    explicit KVNFlurryAnalyticsProvider(const std::string& apiKey);

    void LogEventIfSupported(const KVNAnalyticsEventPtr& event) override;
    void DoUpdate(KVNTimeVals) override { SendQueuedEvents(); }

private:
    struct FilledEvent
    {
        std::shared_ptr<const KVNIFlurryEvent> event;
        TextParameters parameters;
    };

    void SendQueuedEvents();

    KVNWaitingEvents<FilledEvent> queuedEvents;
};

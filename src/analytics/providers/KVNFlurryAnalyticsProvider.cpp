/*
 * Fills an event's parameters as soon as it is logged and puts it behind those still waiting, so
 * that events go out in the order they came.
 */
#include "analytics/providers/KVNFlurryAnalyticsProvider.h"

#include "device/services/Flurry.h"

namespace
{
constexpr std::size_t MAX_FLURRY_EVENT_PARAMETERS = 10;
}

KVNFlurryAnalyticsProvider::KVNFlurryAnalyticsProvider(const std::string& apiKey)
{
    Flurry::Build(apiKey);
}

void KVNFlurryAnalyticsProvider::LogEventIfSupported(const KVNAnalyticsEventPtr& event)
{
    FilledEvent filled{std::dynamic_pointer_cast<const KVNIFlurryEvent>(event)};
    if (!filled.event)
        return;

    filled.event->FillFlurryParameters(filled.parameters);
    // Of twelve entries the first two go and the third to the twelfth stay, in their order.
    if (auto& entries = filled.parameters.entries; entries.size() > MAX_FLURRY_EVENT_PARAMETERS)
        entries.erase(entries.begin(), entries.end() - MAX_FLURRY_EVENT_PARAMETERS);
    queuedEvents.Add(std::move(filled));
    SendQueuedEvents();
}

void KVNFlurryAnalyticsProvider::SendQueuedEvents()
{
    queuedEvents.SendAll(
        [](const FilledEvent& filled)
        {
            // False puts the event back at the front and ends this round, so later ones can't
            // overtake it.
            if (!Flurry::IsSessionActive() || Flurry::LogEvent(filled.event->flurryEventName(), filled.parameters) ==
                                                  Flurry::EventRecordStatus::Failed)
                return false;
            filled.event->OnHandedOver();
            return true;
        });
}

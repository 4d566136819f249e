#pragma once

#include "analytics/providers/KVNWaitingEvents.h"
#include "device/services/Flurry.h"
#include "engine/scene/ComponentClass.h"

/// Speaks to the service that counts events by itself, for a program that does without the analytics manager. What
/// comes before its session waits.
class FlurryManager : public Component
{
public:
    void StartSession(const std::string& apiKey);
    bool IsSessionActive() const { return Flurry::IsSessionActive(); }
    void SetDataSaleOptOut(bool isOptedOut) { Flurry::SetDataSaleOptOut(isOptedOut); }

    /// `Failed` for one that has to wait.
    Flurry::EventRecordStatus LogEvent(const std::string& name, const TextParameters& parameters = {});
    Flurry::EventRecordStatus LogEvent(const std::string& name, const std::string& key, const std::string& value);
    void SendQueuedEvents();

    void DoStart() override;
    void DoFrame(float deltaTime) override;

private:
    KVNWaitingEvents<std::pair<std::string, TextParameters>> flurryEventQueue;
    bool sessionWasActivated = false;
};

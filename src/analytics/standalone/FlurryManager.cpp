/*
 * Passes events straight on while a session is active and queues those that fail, then sends the
 * queue when the session is first seen to be active.
 */
#include "analytics/standalone/FlurryManager.h"

#include "engine/files/Settings.h"

REGISTER_COMPONENT(FlurryManager);

using enum Flurry::EventRecordStatus;

void FlurryManager::DoStart()
{
    StartSession(Settings::Text("flurryApiKey"));
}

void FlurryManager::StartSession(const std::string& apiKey)
{
    Flurry::Build(apiKey);
}

void FlurryManager::DoFrame(float)
{
    // The flag stays set, so the queue is sent from here only once.
    if (!sessionWasActivated && (sessionWasActivated = IsSessionActive()))
        SendQueuedEvents();
}

Flurry::EventRecordStatus FlurryManager::LogEvent(const std::string& name, const TextParameters& parameters)
{
    const Flurry::EventRecordStatus status = IsSessionActive() ? Flurry::LogEvent(name, parameters) : Failed;
    // Stands for both cases: there is no session yet, or the library itself couldn't take the
    // event.
    if (status == Failed)
        flurryEventQueue.Add({name, parameters});
    return status;
}

Flurry::EventRecordStatus FlurryManager::LogEvent(
    const std::string& name, const std::string& key, const std::string& value)
{
    TextParameters parameters;
    parameters.Set(key, value);
    return LogEvent(name, parameters);
}

void FlurryManager::SendQueuedEvents()
{
    flurryEventQueue.SendAll([this](const auto& event)
        { return IsSessionActive() && Flurry::LogEvent(event.first, event.second) != Failed; });
}

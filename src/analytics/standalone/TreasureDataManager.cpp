/*
 * Holds records back until Initialize, then lets them take the same way as new ones: through
 * LogEvent, where the populator adds its columns, and on to the library. DoFrame uploads what has
 * gathered there whenever the flush timer runs out. The library is made on first use, which may be
 * a question for the id before Initialize.
 */
#include "analytics/standalone/TreasureDataManager.h"

#include "engine/basics/Console.h"
#include "engine/files/Settings.h"

REGISTER_COMPONENT(TreasureDataManager);

TreasureData* TreasureDataManager::treasureDataInst()
{
    // The flag is set whatever comes of it, so a failed attempt isn't repeated and the answer
    // stays null.
    if (!std::exchange(isInstanceMade, true))
    {
        const std::string key = Settings::Text("treasureDataApiKey");
        if (key.empty())
            Console::Error("Treasure Data API key is not set!");
        instance = TreasureData::Initialize(key);
    }
    return instance.get();
}

std::string TreasureDataManager::treasureDataUUID()
{
    return treasureDataInst() ? treasureDataInst()->GetUUID() : "";
}

void TreasureDataManager::Initialize(TreasureData::Destination defaultDestination, DataPopulator dataPopulator,
    bool appendModelInformation, bool appendLocaleInformation)
{
    this->dataPopulator = std::move(dataPopulator);
    // Has to be set before the cached events are sent. Otherwise LogEvent would put each one back
    // into the queue, and SendAll would never come to an end.
    isInitialized = true;
    if (!treasureDataInst())
        return cachedEvents.Clear();

    instance->Enable({.autoAppendAppInformation = true,
        .autoAppendRecordUUID = true,
        .autoAppendUniqId = true,
        .serverSideUploadTimestampColumn = "server_upload_time",
        .retryUploading = true,
        .autoAppendModelInformation = appendModelInformation,
        .autoAppendLocaleInformation = appendLocaleInformation});
    // Starts the session before the cached records are added, so that they come after its start.
    StartSession(defaultDestination);
    instance->EnableAppLifecycleTracking();
    cachedEvents.SendAll(
        [this](TDEvent& event)
        {
            // May be moved from, since the answer is always true and no event goes back into the
            // queue.
            LogEvent(event.destination, std::move(event.eventParams), std::move(event.callbacks));
            return true;
        });
    SendQueuedEvents();
    eventFlushTimer = START_FLUSH_INTERVAL;
}

void TreasureDataManager::LogEvent(
    TreasureData::Destination destination, EventParams eventParams, TreasureData::Callbacks callbacks)
{
    if (!isInitialized)
        return cachedEvents.Add({std::move(destination), std::move(eventParams), std::move(callbacks)});
    if (!instance)
        return;
    // A cached record gets these columns when it is sent, not when it was logged.
    if (dataPopulator)
        dataPopulator(eventParams);
    Columns record;
    for (auto& [name, value] : eventParams.entries)
        if (value)
            record.Set(name, std::move(*value));
    instance->AddEvent(destination, std::move(record), callbacks);
}

void TreasureDataManager::SendQueuedEvents()
{
    if (instance)
        instance->UploadEvents();
}

void TreasureDataManager::StartSession(const TreasureData::Destination& destination)
{
    if (!treasureDataInst())
        return;
    instance->StartSession(destination);
    _sessions.Begin(instance->GetSessionId());
}

void TreasureDataManager::EndSession(const TreasureData::Destination& destination)
{
    if (instance)
        instance->EndSession(destination);
}

void TreasureDataManager::DoFrame(float deltaTime)
{
    // At 0 or below the timer is stopped, as it is at first. Initialize sets it to 3 and each
    // upload here to 15, so uploads come about 3, 18 and 33 seconds after it, unless the timer is
    // changed in between.
    if (eventFlushTimer <= 0)
        return;
    eventFlushTimer -= deltaTime;
    if (eventFlushTimer > 0)
        return;
    SendQueuedEvents();
    RestartFlushTimer();
}

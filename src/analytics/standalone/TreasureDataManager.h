#pragma once

#include <functional>
#include <optional>

#include "analytics/providers/KVNTreasureDataSessions.h"
#include "analytics/providers/KVNWaitingEvents.h"
#include "device/services/TreasureData.h"
#include "engine/scene/ComponentClass.h"

/// Speaks to the service of whole records by itself, for a program that does without the analytics manager.
class TreasureDataManager : public Component
{
public:
    /// A column without a value isn't sent.
    using EventParams = Parameters<std::optional<ColumnValue>>;
    using DataPopulator = std::function<void(EventParams&)>;

    /// Begins a session, and sends what has been logged before. The populator adds columns to every record.
    void Initialize(TreasureData::Destination defaultDestination, DataPopulator dataPopulator,
        bool appendModelInformation, bool appendLocaleInformation);
    bool IsInitialized() const { return isInitialized; }

    void LogEvent(
        TreasureData::Destination destination, EventParams eventParams, TreasureData::Callbacks callbacks = {});
    void SendQueuedEvents();

    /// Null when the library can't be used. Made when it is first asked for.
    TreasureData* treasureDataInst();
    /// Empty while there is none.
    std::string treasureDataUUID();

    void StartSession(const TreasureData::Destination& destination);
    void EndSession(const TreasureData::Destination& destination);
    const KVNTreasureDataSessions& sessions() const { return _sessions; }
    void LoadData() { _sessions.Load(); }
    void SaveData() { _sessions.Save(); }

    // When the next records are uploaded, in seconds
    void RestartFlushTimer() { eventFlushTimer = eventFlushInterval; }
    /// Never sooner than it would be anyway.
    void ResetFlushTimeTo(float seconds) { eventFlushTimer = std::max(eventFlushTimer, seconds); }

    void DoFrame(float deltaTime) override;

private:
    struct TDEvent
    {
        TreasureData::Destination destination;
        EventParams eventParams;
        TreasureData::Callbacks callbacks;
    };

    static constexpr float START_FLUSH_INTERVAL = 3;

    float eventFlushInterval = 15, eventFlushTimer = 0;
    bool isInitialized = false;
    DataPopulator dataPopulator;
    KVNWaitingEvents<TDEvent> cachedEvents;
    std::unique_ptr<TreasureData> instance;
    bool isInstanceMade = false;
    KVNTreasureDataSessions _sessions;
};

/*
 * Turns events into records for the library and uploads them when a countdown ends. The
 * constructor settles the installation's id, then loads the old sessions and begins a new one.
 * LogEventIfSupported adds records and starts the countdown, which DoUpdate runs down. The id
 * lives outside the provider, in a service of the engine, so the static methods share it and work
 * without a provider.
 */
#include "analytics/providers/KVNTreasureDataAnalyticsProvider.h"

#include "core/flow/KVNLogger.h"
#include "engine/Engine.h"

namespace
{
constexpr const char* TREASURE_DATA_EVENT_NAME_COLUMN = "td_session_event";

constexpr std::size_t USUAL_NUMBER_OF_COLUMNS = 64;

struct Installation
{
    /// Until it is settled, nobody knows whether there will be an id.
    bool isSettled = false;
    std::string treasureDataUUID;
    Event<std::string> waitingOnTreasureDataId;
};

Installation& installation()
{
    return Engine::instance().Service<Installation>();
}

// The flag and the id are set before the listeners hear of it, so one that asks again from its
// callback is answered at once. Clearing the list keeps the promise of a single call.
void SettleUUID(const std::string& id)
{
    installation().isSettled = true;
    installation().treasureDataUUID = id;
    installation().waitingOnTreasureDataId.Trigger(id);
    installation().waitingOnTreasureDataId.ClearAll();
}
}  // namespace

KVNTreasureDataAnalyticsProvider::KVNTreasureDataAnalyticsProvider(const std::string& apiKey,
    TreasureData::Destination destination, float sendQueueDelay, bool appendModelInformation,
    std::vector<AlwaysAddParameter> alwaysAddParameters)
    : alwaysAddParameters(std::move(alwaysAddParameters)), treasureDataInst(TreasureData::Initialize(apiKey)),
      destination(std::move(destination)), sendQueueDelay(sendQueueDelay)
{
    if (apiKey.empty())
        KVNLogger::LogError("Treasure Data API key is not set!");
    // Settled without the library too, or those who wait for the id would never be called.
    SettleUUID(treasureDataInst ? treasureDataInst->GetUUID() : "");
    if (!treasureDataInst)
        return;

    treasureDataInst->Enable({.autoAppendAppInformation = true,
        .autoAppendRecordUUID = true,
        .autoAppendUniqId = true,
        .serverSideUploadTimestampColumn = "server_upload_time",
        .retryUploading = true,
        .autoAppendModelInformation = appendModelInformation});
    // Comes before the session starts, because Begin sets the date of the first session only when
    // none was loaded.
    sessions.Load();
    StartSession();
    treasureDataInst->EnableAppLifecycleTracking();
}

// The id

const std::string& KVNTreasureDataAnalyticsProvider::GetTreasureDataUdid()
{
    return installation().treasureDataUUID;
}

void KVNTreasureDataAnalyticsProvider::GetTreasureDataUdidAsync(std::function<void(const std::string& id)> callback)
{
    if (!callback)
        return;
    if (installation().isSettled)
        callback(GetTreasureDataUdid());
    else
        installation().waitingOnTreasureDataId.AddListener(std::move(callback));
}

// Answers those who still wait with an empty text, and also takes back an id that was already
// known.
void KVNTreasureDataAnalyticsProvider::AnalyticsDisabled()
{
    SettleUUID("");
}

void KVNTreasureDataAnalyticsProvider::RegisterUserIdentifiers(TextParameters& identifiers) const
{
    if (!GetTreasureDataUdid().empty())
        identifiers.Set("TDUUID", GetTreasureDataUdid());
}

// Records

void KVNTreasureDataAnalyticsProvider::LogEventIfSupported(const KVNAnalyticsEventPtr& event)
{
    const auto* supported = dynamic_cast<const KVNITreasureDataEvent*>(event.get());
    // Without the library the event is dropped, and it isn't told that it was handed over.
    if (!supported || !treasureDataInst)
        return;

    Columns record;
    record.entries.reserve(USUAL_NUMBER_OF_COLUMNS);
    record.Set(TREASURE_DATA_EVENT_NAME_COLUMN, supported->tdEventName());
    for (const AlwaysAddParameter& column : alwaysAddParameters)
        if (std::optional<ColumnValue> value = column.value())
            record.Set(column.key, std::move(*value));
    supported->FillTreasureDataParams(record);

    // Only the first record of a batch starts the countdown. With a delay of 10, records at
    // seconds 0 and 4 both go up at about second 10.
    if (!currQueueTime)
        currQueueTime = sendQueueDelay;
    treasureDataInst->AddEvent(destination, std::move(record));
    event->OnHandedOver();
}

void KVNTreasureDataAnalyticsProvider::DoUpdate(KVNTimeVals timeVals)
{
    if (!currQueueTime)
        return;
    *currQueueTime -= timeVals.deltaRealTime;
    if (*currQueueTime > 0)
        return;
    // Empty again, so that the next record starts a new countdown.
    currQueueTime.reset();
    // Needs no check for null, since the countdown starts only where there is a library.
    treasureDataInst->UploadEvents();
}

// Sessions

void KVNTreasureDataAnalyticsProvider::StartSession()
{
    if (!treasureDataInst)
        return;
    treasureDataInst->StartSession(destination);
    sessions.Begin(treasureDataInst->GetSessionId());
}

void KVNTreasureDataAnalyticsProvider::EndSession()
{
    if (treasureDataInst)
        treasureDataInst->EndSession(destination);
}

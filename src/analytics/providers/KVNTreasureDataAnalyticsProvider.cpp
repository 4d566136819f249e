#include "analytics/providers/KVNTreasureDataAnalyticsProvider.h"

#include "core/flow/KVNLogger.h"
#include "core/save/KVNPreferences.h"
#include "core/values/KVNNumberText.h"

namespace
{
constexpr const char* TREASURE_DATA_EVENT_NAME_COLUMN = "td_session_event";
constexpr const char* TREASURE_DATA_FIRST_SESSION_DATE_KEY = "treasureDataFirstSessionDate";
constexpr const char* TREASURE_DATA_PREVIOUS_SESSION_ID_KEY = "treasureDataPreviousSessionID";
constexpr const char* TREASURE_DATA_PREVIOUS_SESSION_DATE_KEY = "treasureDataPreviousSessionDate";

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

void SettleUUID(const std::string& id)
{
    installation().isSettled = true;
    installation().treasureDataUUID = id;
    installation().waitingOnTreasureDataId.Trigger(id);
    installation().waitingOnTreasureDataId.ClearAll();
}

KVNDateTime ReadDate(const char* key)
{
    const KVNTicks ticks(ParseInteger<std::int64_t>(Engine::instance().preferences().GetText(key)).value_or(0));
    const bool isInCalendar = ticks >= KVNTicks(0) && ticks <= KVNDateTime(9999, 12, 31).ticks();
    return isInCalendar ? KVNDateTime(ticks, KVNDateTime::Kind::Local) : KVNDateTime();
}

void WriteDate(const char* key, KVNDateTime date)
{
    Engine::instance().preferences().SetText(key, std::to_string(date.ticks().count()));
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
    SettleUUID(treasureDataInst ? treasureDataInst->GetUUID() : "");
    if (!treasureDataInst)
        return;

    treasureDataInst->Enable({.autoAppendAppInformation = true,
        .autoAppendRecordUUID = true,
        .autoAppendUniqId = true,
        .serverSideUploadTimestampColumn = "server_upload_time",
        .retryUploading = true,
        .autoAppendModelInformation = appendModelInformation});
    LoadSessionsFromPrefs();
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
    if (!supported || !treasureDataInst)
        return;

    Columns record;
    record.entries.reserve(USUAL_NUMBER_OF_COLUMNS);
    record.Set(TREASURE_DATA_EVENT_NAME_COLUMN, supported->tdEventName());
    for (const AlwaysAddParameter& column : alwaysAddParameters)
        if (std::optional<ColumnValue> value = column.value())
            record.Set(column.key, std::move(*value));
    supported->FillTreasureDataParams(record);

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
    currQueueTime.reset();
    treasureDataInst->UploadEvents();
}

// Sessions

void KVNTreasureDataAnalyticsProvider::StartSession()
{
    if (!treasureDataInst)
        return;
    treasureDataInst->StartSession(destination);
    const std::string& id = treasureDataInst->GetSessionId();
    if (!currentSessionID.empty() && currentSessionID != id)
    {
        previousSessionID = currentSessionID;
        previousSessionDate = currentSessionDate;
    }
    currentSessionID = id;
    currentSessionDate = KVNDateTime::Now();
    if (firstSessionDate == KVNDateTime())
        firstSessionDate = currentSessionDate;
    isSessionSaved = false;
}

void KVNTreasureDataAnalyticsProvider::EndSession()
{
    if (treasureDataInst)
        treasureDataInst->EndSession(destination);
}

void KVNTreasureDataAnalyticsProvider::SerializeTreasureDataToPrefs()
{
    // The game saves with every move; a session needs it once.
    if (std::exchange(isSessionSaved, true))
        return;
    WriteDate(TREASURE_DATA_FIRST_SESSION_DATE_KEY, firstSessionDate);
    WriteDate(TREASURE_DATA_PREVIOUS_SESSION_DATE_KEY, currentSessionDate);
    Engine::instance().preferences().SetText(TREASURE_DATA_PREVIOUS_SESSION_ID_KEY, currentSessionID);
    FlushPreferencesSoon();
}

void KVNTreasureDataAnalyticsProvider::LoadSessionsFromPrefs()
{
    firstSessionDate = ReadDate(TREASURE_DATA_FIRST_SESSION_DATE_KEY);
    previousSessionDate = ReadDate(TREASURE_DATA_PREVIOUS_SESSION_DATE_KEY);
    previousSessionID = Engine::instance().preferences().GetText(TREASURE_DATA_PREVIOUS_SESSION_ID_KEY);
}

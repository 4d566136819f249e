/*
 * Simulates the Treasure Data library by passing its calls to the record sink, with the
 * destination as the name. `StartSession` makes an id that `EndSession` repeats, so the two rows
 * can be matched. `AddEvent` is the one call that tells its caller whether the sink took the row.
 */
#include "device/services/TreasureData.h"

#include "device/Phone.h"
#include "device/services/RecordSink.h"
#include "device/services/Uuid.h"

namespace
{
constexpr std::string_view TREASURE_DATA = "TreasureData";

std::string NameOf(const TreasureData::Destination& destination)
{
    // Database "game" and table "events" give "game.events".
    return destination.database + "." + destination.table;
}
}  // namespace

std::unique_ptr<TreasureData> TreasureData::Initialize(const std::string&)
{
    // Callers must be ready for null, which they get when `Phone` has no services.
    return Phone::instance().hasServices ? std::make_unique<TreasureData>() : nullptr;
}

void TreasureData::Enable(const Options& options)
{
    RecordCall(TREASURE_DATA, "Enable", {},
        Columns{{{"autoAppendAppInformation", options.autoAppendAppInformation},
            {"autoAppendRecordUUID", options.autoAppendRecordUUID}, {"autoAppendUniqId", options.autoAppendUniqId},
            {"serverSideUploadTimestampColumn", options.serverSideUploadTimestampColumn},
            {"retryUploading", options.retryUploading},
            {"autoAppendModelInformation", options.autoAppendModelInformation},
            {"autoAppendLocaleInformation", options.autoAppendLocaleInformation}}});
}

void TreasureData::EnableAppLifecycleTracking()
{
    RecordCall(TREASURE_DATA, "EnableAppLifecycleTracking");
}

std::string TreasureData::GetUUID() const
{
    return StoredUuid("TreasureData.uuid");
}

void TreasureData::StartSession(const Destination& destination)
{
    // Replaces the id of an earlier session, whether or not that one was ended.
    sessionId = MakeUuid();
    RecordCall(TREASURE_DATA, "StartSession", NameOf(destination), Columns{{{"session", sessionId}}});
}

void TreasureData::EndSession(const Destination& destination)
{
    RecordCall(TREASURE_DATA, "EndSession", NameOf(destination), Columns{{{"session", sessionId}}});
}

void TreasureData::AddEvent(const Destination& destination, Columns record, const Callbacks& callbacks)
{
    const bool isTaken = RecordCall(TREASURE_DATA, "AddEvent", NameOf(destination), std::move(record));
    // The callback runs before `AddEvent` returns, on the caller's thread, and either one may be
    // left empty. Having no sink counts as success.
    if (isTaken && callbacks.onSuccess)
        callbacks.onSuccess();
    else if (!isTaken && callbacks.onError)
        callbacks.onError("The record could not be stored");
}

void TreasureData::UploadEvents()
{
    // Only the call is recorded: the events themselves went to the sink in `AddEvent`.
    RecordCall(TREASURE_DATA, "UploadEvents");
}

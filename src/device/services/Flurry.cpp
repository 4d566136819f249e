/*
 * Passes Flurry's calls to the record sink; a session counts as active while `Phone` has services.
 */
#include "device/services/Flurry.h"

#include "device/Phone.h"
#include "device/services/RecordSink.h"

namespace
{
constexpr std::string_view FLURRY = "Flurry";
}

void Flurry::Build(const std::string&)
{
    RecordCall(FLURRY, "Build");
}

void Flurry::SetDataSaleOptOut(bool isOptedOut)
{
    RecordCall(FLURRY, "SetDataSaleOptOut", {}, Columns{{{"isOptedOut", isOptedOut}}});
}

bool Flurry::IsSessionActive()
{
    return Phone::instance().hasServices;
}

Flurry::EventRecordStatus Flurry::LogEvent(const std::string& name, const TextParameters& parameters)
{
    // Without a sink `RecordCall` returns true, so the event is `Recorded`; `Failed` means that a
    // sink refused it.
    return RecordCall(FLURRY, "LogEvent", name, parameters) ? EventRecordStatus::Recorded : EventRecordStatus::Failed;
}

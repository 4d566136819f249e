#include "device/services/Flurry.h"

#include "device/Phone.h"
#include "device/services/RecordSink.h"

namespace
{
constexpr std::string_view SERVICE = "Flurry";
}

void Flurry::Build(const std::string&)
{
    RecordCall(SERVICE, "Build");
}

void Flurry::SetDataSaleOptOut(bool isOptedOut)
{
    RecordCall(SERVICE, "SetDataSaleOptOut", {}, Columns{{{"isOptedOut", isOptedOut}}});
}

bool Flurry::IsSessionActive()
{
    return Phone::instance().hasServices;
}

Flurry::EventRecordStatus Flurry::LogEvent(const std::string& name, const TextParameters& parameters)
{
    return RecordCall(SERVICE, "LogEvent", name, parameters) ? EventRecordStatus::Recorded : EventRecordStatus::Failed;
}

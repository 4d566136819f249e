#pragma once

#include "device/services/Parameters.h"

/// The library of the service that counts events.
namespace Flurry
{
enum class EventRecordStatus
{
    Failed,
    Recorded,
    UniqueCountExceeded,
    ParamsCountExceeded,
    LogCountExceeded,
    LoggingDelayed,
    AnalyticsDisabled,
    ParametersMismatched
};

void Build(const std::string& apiKey);
bool IsSessionActive();
EventRecordStatus LogEvent(const std::string& name, const TextParameters& parameters);
}  // namespace Flurry

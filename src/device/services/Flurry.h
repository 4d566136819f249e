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

/// It never asks where the device is.
void Build(const std::string& apiKey);
/// For a player who doesn't want their data sold.
void SetDataSaleOptOut(bool isOptedOut);
bool IsSessionActive();
EventRecordStatus LogEvent(const std::string& name, const TextParameters& parameters);
}  // namespace Flurry

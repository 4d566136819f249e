#include "device/ads/ZQEventService.h"

#include "device/Phone.h"
#include "device/services/RecordSink.h"
#include "engine/Engine.h"

namespace
{
constexpr std::string_view SERVICE = "EventService";

struct Configuration
{
    std::string endpoint;
    std::optional<int> maxCacheSize;
};

Configuration& configuration()
{
    return Engine::instance().Service<Configuration>();
}

/// The record has only one kind of fraction.
struct ToColumn
{
    ColumnValue operator()(double value) const { return static_cast<float>(value); }
    ColumnValue operator()(const auto& value) const { return value; }
};
}  // namespace

void ZQEventService::setEndpoint(const std::string& endpoint)
{
    RecordCall(SERVICE, "setEndpoint", endpoint);
    configuration().endpoint = endpoint;
}

void ZQEventService::setLogging(bool enabled)
{
    RecordCall(SERVICE, "setLogging", enabled ? "true" : "false");
}

void ZQEventService::enableAutoUploadEvents(int maxCacheSize)
{
    RecordCall(SERVICE, "enableAutoUploadEvents", std::to_string(maxCacheSize));
    configuration().maxCacheSize = maxCacheSize;
}

bool ZQEventService::isAutoUploadEventsEnabled()
{
    return configuration().maxCacheSize.has_value();
}

std::unique_ptr<ZQEventService> ZQEventService::initZQES(
    const std::string& database, const std::string& table, const std::string& applicationName)
{
    RecordCall(SERVICE, "initZQES", database, Columns{{{"table", table}, {"applicationName", applicationName}}});
    return Phone::instance().hasServices && !database.empty() ? std::make_unique<ZQEventService>() : nullptr;
}

void ZQEventService::addEvent(const std::string& table, const Parameters<Value>& event)
{
    Columns columns;
    for (const auto& [name, value] : event.entries)
        columns.Set(name, std::visit(ToColumn(), value));
    RecordCall(SERVICE, "addEvent", table, std::move(columns));
    ++numWaitingEvents;
    if (isAutoUploadEventsEnabled() && numWaitingEvents >= *configuration().maxCacheSize)
        uploadEvents();
}

void ZQEventService::startSession(const std::string& table)
{
    RecordCall(SERVICE, "startSession", table);
}

void ZQEventService::endSession(const std::string& table)
{
    RecordCall(SERVICE, "endSession", table);
}

void ZQEventService::uploadEvents()
{
    RecordCall(SERVICE, "uploadEvents", std::to_string(numWaitingEvents));
    const bool succeeds =
        !configuration().endpoint.empty() && Engine::instance().application().network() != Network::None;
    if (succeeds)
        numWaitingEvents = 0;
    if (callback)
        scheduler.Notify([callback = callback, succeeds] { succeeds ? callback->onSuccess() : callback->onError(); });
}

/*
 * Counts the events it is given and simulates their upload: a successful one clears the count, and
 * either outcome reaches the callback in a later frame. The endpoint and the upload limit lie in
 * one engine-wide configuration, which the static calls set and each instance reads whenever it
 * needs them, so a change also reaches services that already exist.
 */
#include "device/ads/ZQEventService.h"

#include "device/Phone.h"
#include "device/services/RecordSink.h"
#include "engine/Engine.h"

namespace
{
constexpr std::string_view EVENT_SERVICE = "EventService";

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
    // A double is narrowed to float; the other types take the generic overload unchanged.
    ColumnValue operator()(double value) const { return static_cast<float>(value); }
    ColumnValue operator()(const auto& value) const { return value; }
};
}  // namespace

void ZQEventService::setEndpoint(const std::string& endpoint)
{
    RecordCall(EVENT_SERVICE, "setEndpoint", endpoint);
    configuration().endpoint = endpoint;
}

void ZQEventService::setLogging(bool enabled)
{
    RecordCall(EVENT_SERVICE, "setLogging", enabled ? "true" : "false");
}

void ZQEventService::enableAutoUploadEvents(int maxCacheSize)
{
    RecordCall(EVENT_SERVICE, "enableAutoUploadEvents", std::to_string(maxCacheSize));
    configuration().maxCacheSize = maxCacheSize;
}

bool ZQEventService::isAutoUploadEventsEnabled()
{
    return configuration().maxCacheSize.has_value();
}

std::unique_ptr<ZQEventService> ZQEventService::initZQES(
    const std::string& database, const std::string& table, const std::string& applicationName)
{
    RecordCall(EVENT_SERVICE, "initZQES", database, Columns{{{"table", table}, {"applicationName", applicationName}}});
    return Phone::instance().hasServices && !database.empty() ? std::make_unique<ZQEventService>() : nullptr;
}

void ZQEventService::addEvent(const std::string& table, const Parameters<Value>& event)
{
    Columns columns;
    for (const auto& [name, value] : event.entries)
        columns.Set(name, std::visit(ToColumn(), value));
    RecordCall(EVENT_SERVICE, "addEvent", table, std::move(columns));
    ++numWaitingEvents;
    // With a limit of 3 the third event uploads. After a failure the count stays, so the fourth
    // tries again; a limit of 0 uploads at each event.
    if (isAutoUploadEventsEnabled() && numWaitingEvents >= *configuration().maxCacheSize)
        uploadEvents();
}

void ZQEventService::startSession(const std::string& table)
{
    RecordCall(EVENT_SERVICE, "startSession", table);
}

void ZQEventService::endSession(const std::string& table)
{
    RecordCall(EVENT_SERVICE, "endSession", table);
}

void ZQEventService::uploadEvents()
{
    RecordCall(EVENT_SERVICE, "uploadEvents", std::to_string(numWaitingEvents));
    const bool succeeds =
        !configuration().endpoint.empty() && Engine::instance().application().network() != Network::None;
    if (succeeds)
        numWaitingEvents = 0;
    // The outcome is fixed here and the callback copied, so setting another one before the next
    // frame doesn't redirect this report.
    if (callback)
        scheduler.Notify([callback = callback, succeeds] { succeeds ? callback->onSuccess() : callback->onError(); });
}

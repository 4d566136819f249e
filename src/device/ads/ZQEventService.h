#pragma once

#include <memory>

#include "device/ads/LibraryScheduler.h"
#include "device/services/Parameters.h"

/// Hears how an upload has ended, on the service's own thread.
class ZQCallback
{
public:
    virtual ~ZQCallback() = default;

    virtual void onSuccess() = 0;
    virtual void onError() = 0;
};

/// The maker's library that keeps events in tables and uploads them, simulated: what it is told goes to the record.
/// An upload succeeds when there is a network and an endpoint.
class ZQEventService
{
public:
    using Value = std::variant<std::string, std::int32_t, std::int64_t, float, double, bool>;

    static void setEndpoint(const std::string& endpoint);
    static void setLogging(bool enabled);
    /// From now on it uploads whenever so many events wait.
    static void enableAutoUploadEvents(int maxCacheSize);
    static bool isAutoUploadEventsEnabled();
    /// Null without a database, and on a phone whose services don't come to life.
    static std::unique_ptr<ZQEventService> initZQES(
        const std::string& database, const std::string& table, const std::string& applicationName);

    void setUploadEventsCallBack(std::shared_ptr<ZQCallback> newCallback) { callback = std::move(newCallback); }
    void addEvent(const std::string& table, const Parameters<Value>& event);
    void startSession(const std::string& table);
    void endSession(const std::string& table);
    void uploadEvents();

private:
    int numWaitingEvents = 0;
    std::shared_ptr<ZQCallback> callback;
    LibraryScheduler scheduler{"eventService"};
};

/*
 * Defines how the game talks to an event service, with one client that uses the phone's service
 * and one that does nothing. A client is configured, initialised with a database, a table and an
 * application name, and then given a listener. After that, events and sessions are recorded by
 * table until an upload sends them. The order matters on Android, where a callback set before
 * initialisation is lost.
 */
#pragma once

#include "device/ads/ZQEventService.h"

using ZQESEvent = Parameters<ZQEventService::Value>;

/// Hears how an upload has ended.
class IZQES_Listener
{
public:
    // Virtual, because listeners are used through this interface and may be deleted through it.
    virtual ~IZQES_Listener() = default;

    virtual void FireEventDidSuccess() = 0;
    virtual void FireEventDidFail() = 0;
};

/// The event service of one platform.
class IZQES_Client
{
public:
    using Text = const std::string&;

    virtual ~IZQES_Client() = default;

    virtual void SetEndpoint(Text endpoint) = 0;
    virtual void SetLogging(bool enabled) = 0;
    virtual void EnableAutoUploadEvents(int maxCacheSize) = 0;
    virtual bool IsAutoUploadEventsEnabled() const = 0;
    // Returns nothing, so a caller does not learn of a failure from it. The Android client writes
    // a warning to the console instead.
    virtual void InitZQES(Text database, Text table, Text applicationName) = 0;
    /// The listener outlives the client.
    virtual void SetCallback(IZQES_Listener& listener) = 0;
    virtual void AddEvent(const ZQESEvent& events, Text table) = 0;
    virtual void StartSession(Text table) = 0;
    virtual void EndSession(Text table) = 0;
    // Returns no result. How the upload went is told to the listener, if one has been set.
    virtual void UploadEvents() = 0;
};

/// Binds each operation to the phone's event service.
class Android2Client : public IZQES_Client
{
public:
    // This and the next three use static functions of the service and need no `_plugInstance`, so
    // they can be called before `InitZQES`.
    void SetEndpoint(Text endpoint) override { ZQEventService::setEndpoint(endpoint); }
    void SetLogging(bool enabled) override { ZQEventService::setLogging(enabled); }
    void EnableAutoUploadEvents(int maxCacheSize) override { ZQEventService::enableAutoUploadEvents(maxCacheSize); }
    bool IsAutoUploadEventsEnabled() const override { return ZQEventService::isAutoUploadEventsEnabled(); }
    void InitZQES(Text database, Text table, Text applicationName) override;
    // Call after `InitZQES` has succeeded, as the callback is stored on the service and not
    // remembered here.
    void SetCallback(IZQES_Listener& listener) override;
    void AddEvent(const ZQESEvent& events, Text table) override;
    void StartSession(Text table) override;
    void EndSession(Text table) override;
    void UploadEvents() override;

private:
    // Declared here and defined in the source file, so users of this header do not see the
    // adapter.
    class AndroidCallbackZQES;

    /// Null until it has been initialised.
    std::unique_ptr<ZQEventService> _plugInstance;
};

/// Stands in where there is no event service.
class InactiveZqes_Client : public IZQES_Client
{
public:
    void SetEndpoint(Text) override {}
    void SetLogging(bool) override {}
    void EnableAutoUploadEvents(int) override {}
    // Stays false even after `EnableAutoUploadEvents`, because nothing is recorded.
    bool IsAutoUploadEventsEnabled() const override { return false; }
    void InitZQES(Text, Text, Text) override {}
    // The listener is not kept, so neither of its methods is ever called from here.
    void SetCallback(IZQES_Listener&) override {}
    void AddEvent(const ZQESEvent&, Text) override {}
    void StartSession(Text) override {}
    void EndSession(Text) override {}
    void UploadEvents() override {}
};

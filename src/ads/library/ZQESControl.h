#pragma once

#include "ads/library/AdwardenEvent.h"
#include "ads/library/ZQESClients.h"

/// Hands a game's own events to the maker's event service, which keeps them in tables and uploads them.
///
/// Until `InitZQES` has succeeded, events, sessions and uploads are dropped. The two events come on the service's
/// thread.
class ZQESControl : public IZQES_Listener
{
public:
    using Text = const std::string&;

    ZQESControl();
    ~ZQESControl() override;
    /// The one that was made last, or null.
    static ZQESControl* GetInstance() { return _instance; }

    void InitZQES(Text database, Text table, Text applicationName);
    void SetEndpoint(Text endpoint) { _ctrl->SetEndpoint(endpoint); }
    void SetLogging(bool enabled) { _ctrl->SetLogging(enabled); }
    void EnableAutoUploadEvents(int maxCacheSize) { _ctrl->EnableAutoUploadEvents(maxCacheSize); }
    bool IsAutoUploadEventsEnabled() const { return _ctrl->IsAutoUploadEventsEnabled(); }

    void AddEvent(const ZQESEvent& events, Text table) { _ctrl->AddEvent(events, table); }
    void StartSession(Text table) { _ctrl->StartSession(table); }
    void EndSession(Text table) { _ctrl->EndSession(table); }
    void UploadEvents() { _ctrl->UploadEvents(); }

    AdwardenEvent<> eventSentSuccess, eventSentFail;
    void FireEventDidSuccess() override { eventSentSuccess.Raise(); }
    void FireEventDidFail() override { eventSentFail.Raise(); }

private:
    static inline ZQESControl* _instance = nullptr;
    std::unique_ptr<IZQES_Client> _ctrl;
};

/*
 * Passes events, sessions and uploads to the service object that `InitZQES` creates, and drops
 * them quietly while there is none. The service reports the end of an upload to a small adapter,
 * which calls the game's listener directly on the same thread.
 */
#include "ads/library/ZQESClients.h"

#include "engine/basics/Console.h"
#include "engine/basics/Text.h"

// Adapts the service's callback type to the listener interface. The service gets it as a shared
// pointer, but it holds the listener by reference and does not keep it alive.
class Android2Client::AndroidCallbackZQES : public ZQCallback
{
public:
    explicit AndroidCallbackZQES(IZQES_Listener& listener) : listener(listener) {}

    void onSuccess() override { listener.FireEventDidSuccess(); }
    void onError() override { listener.FireEventDidFail(); }

private:
    IZQES_Listener& listener;
};

void Android2Client::InitZQES(Text database, Text table, Text applicationName)
{
    // Replaces any earlier service along with the callback set on it, so `SetCallback` has to
    // follow each call. A failure leaves the pointer null, and the later operations then do
    // nothing.
    _plugInstance = ZQEventService::initZQES(database, table, applicationName);
    if (!_plugInstance)
        Console::Warning("ZQES: InitZQES() FAILED");
}

void Android2Client::SetCallback(IZQES_Listener& listener)
{
    if (_plugInstance)
        _plugInstance->setUploadEventsCallBack(std::make_shared<AndroidCallbackZQES>(listener));
}

void Android2Client::AddEvent(const ZQESEvent& events, Text table)
{
    if (_plugInstance)
        _plugInstance->addEvent(table, events);
}

void Android2Client::StartSession(Text table)
{
    // Starting and ending both put the name in lower case, so `Scores` and `scores` mean the same
    // session.
    if (_plugInstance)
        _plugInstance->startSession(ToLower(table));
}

void Android2Client::EndSession(Text table)
{
    if (_plugInstance)
        _plugInstance->endSession(ToLower(table));
}

void Android2Client::UploadEvents()
{
    if (_plugInstance)
        _plugInstance->uploadEvents();
}

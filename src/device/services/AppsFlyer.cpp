/*
 * Simulates the AppsFlyer library: its state lives in one engine service, and what the game tells
 * it goes to the record sink. `initSDK` sets the id and the listener, `startSDK` marks the library
 * as running and queues `TellOfConversion` for the next frame. What the listener then hears
 * depends on `Phone`: `hasServices` chooses between success and failure, and a launch link adds a
 * second answer.
 */
#include "device/services/AppsFlyer.h"

#include "device/Phone.h"
#include "device/services/RecordSink.h"
#include "device/services/Uuid.h"
#include "engine/Engine.h"

namespace
{
constexpr std::string_view APPS_FLYER = "AppsFlyer";

struct Library
{
    bool isRunning = false;
    std::string id;
    Ref<AppsFlyer::IConversionData> listener;
};

Library& library()
{
    return Engine::instance().Service<Library>();
}

void TellOfConversion()
{
    const auto listener = library().listener;
    // Looked at a frame after the start, so a `stopSDK` in between silences the answer. Without
    // `initSDK` there is nobody to tell.
    if (!listener || !library().isRunning)
        return;
    constexpr auto PROBLEM = "The service can't be reached";
    const Phone& phone = Phone::instance();
    if (phone.hasServices)
        listener->onConversionDataSuccess(R"({"af_status":"Organic"})");
    else
        listener->onConversionDataFail(PROBLEM);

    if (phone.launchLink.empty())
        return;
    if (phone.hasServices)
        listener->onAppOpenAttribution(phone.launchLink);
    else
        listener->onAppOpenAttributionFailure(PROBLEM);
}
}  // namespace

void AppsFlyer::initSDK(const std::string&, const std::string& appStoreId, IConversionData& listener)
{
    // Until this has run, `getAppsFlyerId` returns an empty text.
    library().id = StoredUuid("AppsFlyer.id");
    library().listener = listener;
    RecordCall(APPS_FLYER, "initSDK", appStoreId);
}

void AppsFlyer::setSharingFilterForPartners(const std::vector<std::string>& partners)
{
    std::string names;
    // The comma goes in front of every name but the first: "a" and "b" become "a,b", and an empty
    // list gives an empty text.
    for (const std::string& partner : partners)
        names += (names.empty() ? "" : ",") + partner;
    RecordCall(APPS_FLYER, "setSharingFilterForPartners", {}, Columns{{{"partners", names}}});
}

void AppsFlyer::setCustomerUserId(const std::string& id)
{
    RecordCall(APPS_FLYER, "setCustomerUserId", id);
}

void AppsFlyer::setMinTimeBetweenSessions(int seconds)
{
    RecordCall(APPS_FLYER, "setMinTimeBetweenSessions", {}, Columns{{{"seconds", seconds}}});
}

void AppsFlyer::startSDK()
{
    library().isRunning = true;
    RecordCall(APPS_FLYER, "startSDK");
    // Each start queues its own answer, so a restart tells the listener again.
    Engine::instance().CallNextFrame(TellOfConversion);
}

void AppsFlyer::stopSDK()
{
    library().isRunning = false;
    RecordCall(APPS_FLYER, "stopSDK");
}

bool AppsFlyer::isSDKStopped()
{
    return !library().isRunning;
}

void AppsFlyer::sendEvent(const std::string& name, const TextParameters& parameters)
{
    RecordCall(APPS_FLYER, "sendEvent", name, parameters);
}

std::string AppsFlyer::getAppsFlyerId()
{
    return library().id;
}

void AppsFlyer::AFLog(const std::string& label, const std::string& text)
{
    RecordCall(APPS_FLYER, "AFLog", label, Columns{{{"text", text}}});
}

/*
 * Asks a server for the time once and reckons on from its answer with the engine's clock. DoCreate
 * loads the two parts of the URL, which must be there before the first fetch. Each fetch ends in
 * HandleTimeRequestRESTResponse, which stores the time, the moment of its arrival and the success
 * flag together; currentTime needs the first two to match. An answer that can't be used changes
 * none of the three.
 */
#include "network/KVNServerTimeManager.h"

#include "engine/Engine.h"

REGISTER_COMPONENT(KVNServerTimeManager);

namespace
{
/// The years 2 to 9998: a date at the calendar's very edge would leave it as the game reckons with it.
constexpr std::int64_t EARLIEST_UNIX_TIME = -62'104'060'800, LATEST_UNIX_TIME = 253'370'764'799;

/// From "<string>1797465600</string>", anywhere in the text.
std::optional<KVNDateTime> ReadUtcTime(std::string_view content)
{
    constexpr std::string_view OPENING = "<string>", CLOSING = "</string>";
    const std::size_t opening = content.find(OPENING), closing = content.find(CLOSING);
    // One comparison also covers a missing opening tag: its position is then npos, which is
    // greater than that of any closing tag.
    if (closing == content.npos || closing < opening)
        return std::nullopt;
    // The end is cut off first, since that leaves the position of the opening tag valid.
    const auto seconds = ParseInteger<std::int64_t>(content.substr(0, closing).substr(opening + OPENING.size()));
    if (!seconds || *seconds < EARLIEST_UNIX_TIME || *seconds > LATEST_UNIX_TIME)
        return std::nullopt;
    return KVNDateTime(1970, 1, 1, {}, KVNDateTime::Kind::Utc) + std::chrono::seconds(*seconds);
}
}  // namespace

void KVNServerTimeManager::DoCreate()
{
    KVNSingletonManagerBehaviour::DoCreate();
    baseURL = KVNPlatformSchemeStrings::Load("serverTimeBaseURL");
    getTimeURL = KVNPlatformSchemeStrings::Load("getTimeURL");
}

KVNDateTime KVNServerTimeManager::currentTime() const
{
    if (!hasEverReceivedServerTime())
        return KVNDateTime::Now();
    // If the answer came at 100 by the clock and it is now 130.5, then 30.5 seconds are added.
    // Conversion to local time comes last, so the time zone of this moment applies.
    const std::chrono::duration<double> elapsed(Engine::instance().clock().Now() - lastServerRequestTime);
    return (serverTime + std::chrono::round<KVNTicks>(elapsed)).ToLocalTime();
}

KVNDateTime KVNServerTimeManager::LocalServerTime() const
{
    return hasEverReceivedServerTime() ? serverTime.ToLocalTime() : KVNDateTime();
}

void KVNServerTimeManager::PerformTimeDependentAction(TimeRequestCompleted action)
{
    if (!action)
        return;
    // Tests the flag and not whether a time is known, so SetLastRequestSucceeded(false) brings
    // about a new request.
    if (_lastRequestSucceeded)
        return action(LocalServerTime(), true);
    // After such a reset an older time may still be stored; if the new request fails, the action
    // gets the minimal date instead of it.
    FetchLatestTime([action = std::move(action)](KVNDateTime time, bool isValid)
        { action(isValid ? time : KVNDateTime(), isValid); });
}

void KVNServerTimeManager::FetchLatestTimeIfNeeded()
{
    if (!_lastRequestSucceeded)
        FetchLatestTime();
}

void KVNServerTimeManager::FetchLatestTime(TimeRequestCompleted callback)
{
    GetCurrentTimeAsynch(WhileAlive(this,
        [this, callback = std::move(callback)](const KVNRESTResponse& response)
        {
            // Must come before the callback, which is given the stored time. Nothing here resets
            // the flag, so a failure after an earlier success reports that earlier time as valid.
            HandleTimeRequestRESTResponse(response);
            if (callback)
                callback(LocalServerTime(), _lastRequestSucceeded);
        }));
}

std::shared_ptr<KVNRESTRequest> KVNServerTimeManager::GetCurrentTimeAsynch(
    KVNNetworkingManager::RESTResponseHandler handler) const
{
    return KVNNetworkingManager::ExecuteAsyncRESTRequest(
        KVNRESTMethod::GET, baseURL.value(), getTimeURL.value(), std::move(handler));
}

void KVNServerTimeManager::HandleTimeRequestRESTResponse(const KVNRESTResponse& response)
{
    if (response.responseStatus != KVNResponseStatus::Completed)
        return;
    const std::optional<KVNDateTime> time = ReadUtcTime(response.content);
    if (!time)
        return;
    serverTime = *time;
    lastServerRequestTime = Engine::instance().clock().Now();
    _lastRequestSucceeded = true;
}

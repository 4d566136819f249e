/*
 * Fetches the advertising id once and shares the answer among all who ask for it. The first
 * GetAdvertisingIdAsync sends the request, later callers join the waiting list, and
 * HandleAdvertisingIdInitiallyFetched stores the id and calls them all. From then on callers are
 * answered at once, until RefreshAdvertisingIDAsync resets the state and starts over. The getters
 * that return directly are of use only after the answer has come.
 */
#include "core/phone/KVNUserDeviceInfo.h"

#include <utility>

#include "core/flow/KVNLogger.h"
#include "device/KVNUtils.h"
#include "engine/Engine.h"
#include "engine/basics/Guard.h"

namespace
{
/// Stands for the id of everybody who has none.
constexpr const char* NO_ADVERTISING_ID = "00000000-0000-0000-0000-000000000000";
}  // namespace

KVNUserDeviceInfo& KVNUserDeviceInfo::instance()
{
    return Engine::instance().Service<KVNUserDeviceInfo>();
}

void KVNUserDeviceInfo::GetAdvertisingIdAsync(std::function<void(const std::string& id)> callback)
{
    if (!callback)
        return;
    if (_advertisingIdReceived)
    {
        callback(_deviceAdvertisingId);
        return;
    }
    waiting.push_back(std::move(callback));
    // Only the first caller sends a request; the others just wait. The request takes its number
    // from lastRequest, so the next one makes its answer out of date.
    if (!std::exchange(advertisingIdRequested, true))
        KVNUtils::RequestDeviceAdvertisingId(
            [this, request = ++lastRequest](const std::string& id)
            {
                // After a refresh the former answer may still come, with an id that no longer holds.
                if (request == lastRequest)
                    HandleAdvertisingIdInitiallyFetched(id, /*trackingEnabled*/ true);
            });
}

void KVNUserDeviceInfo::RefreshAdvertisingIDAsync(std::function<void()> onRefreshed)
{
    // Both flags must be cleared before the call below: otherwise it would answer with the former
    // id or send no new request.
    advertisingIdRequested = _advertisingIdReceived = false;
    _deviceAdvertisingId.clear();
    waiting.clear();
    GetAdvertisingIdAsync(
        [onRefreshed = std::move(onRefreshed)](const std::string&)
        {
            if (onRefreshed)
                onRefreshed();
        });
}

void KVNUserDeviceInfo::HandleAdvertisingIdInitiallyFetched(
    const std::string& id, bool trackingEnabled, const std::string& errorMessage)
{
    if (!errorMessage.empty())
        KVNLogger::LogError(errorMessage);
    isTrackingEnabled = trackingEnabled;
    // An empty answer is replaced by the common id, and it counts as received even after an error,
    // so those who wait are called in any case.
    _deviceAdvertisingId = id.empty() ? NO_ADVERTISING_ID : id;
    _advertisingIdReceived = true;
    // The list is emptied before the first call, so a callback that asks for a refresh doesn't
    // change the list this loop walks through.
    for (const auto& callback : std::exchange(waiting, {}))
        Guarded("Advertising id", [&] { callback(_deviceAdvertisingId); });
}

std::string KVNUserDeviceInfo::deviceAdvertisingId() const
{
    if (!_advertisingIdReceived)
        KVNLogger::LogError("KVNUserDeviceInfo.deviceAdvertisingId - Unable to access advertising ID before it is "
                            "requested! Make sure you request Async or check AdInfoReady");
    return _deviceAdvertisingId;
}

// The phone's own setting is asked again at each call, but only when tracking wasn't already
// turned off by whoever brought the id.
bool KVNUserDeviceInfo::deviceLatEnabled() const
{
    if (!_advertisingIdReceived)
    {
        KVNLogger::LogError("KVNUserDeviceInfo.deviceLatEnabled - Unable to access deviceLatEnabled before it is "
                            "requested! Make sure you request Async or check AdInfoReady");
        return false;
    }
    if (!isTrackingEnabled)
        return true;
    // A phone that won't tell has not given consent.
    bool isLimited = true;
    Guarded("IsLimitAdTrackingEnabled", [&] { isLimited = KVNUtils::IsLimitAdTrackingEnabled(); });
    return isLimited;
}

std::optional<std::string> KVNUserDeviceInfo::GetAdvertisingIdIfAllowed() const
{
    // Before the id is there, deviceLatEnabled answers false, which would look like permission. So
    // the flag is checked first, which also avoids the error in the log.
    if (!_advertisingIdReceived || deviceLatEnabled())
        return std::nullopt;
    return _deviceAdvertisingId;
}

// Asked only once: an empty answer is kept too, since the optional then holds a value.
const std::string& KVNUserDeviceInfo::GetAndroidID()
{
    if (!cachedAndroidID)
        cachedAndroidID = KVNUtils::GetAndroidID();
    return *cachedAndroidID;
}

void KVNUserDeviceInfo::AddDeviceIdentifiersToDictionary(TextParameters& identifiers)
{
    const auto add = [&](const char* type, const std::string& id)
    {
        if (!id.empty())
            identifiers.Set(type, id);
    };
    // Who asks for "their" data by the common id would get, or delete, that of all the others.
    if (_advertisingIdReceived && _deviceAdvertisingId != NO_ADVERTISING_ID)
        add("GAID", _deviceAdvertisingId);
    // Unlike the id above, this one needs no earlier request: it is fetched here if nobody has
    // asked for it yet.
    add("GID", GetAndroidID());
    add("zq_global_id", crossAppId ? crossAppId() : "");
}

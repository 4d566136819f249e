/*
 * Polls the ad library for the id: at a Get that finds none cached, then by a one-second timer
 * until an id turns up or ten waits have passed.
 */
#include "ads/KVNCrossAppId.h"

#include "ads/library/Adwarden.h"
#include "presentation/timers/KVNTimers.h"

namespace
{
/// Seconds.
constexpr float LONGEST_WAIT = 10, INTERVAL = 1;
}  // namespace

const std::string& KVNCrossAppId::Get()
{
    TryCache();
    return cachedId;
}

void KVNCrossAppId::TryCache()
{
    if (!cachedId.empty())
        return;
    cachedId = Adwarden::getZQXGlobalID();
    if (!cachedId.empty())
        return Report();
    if (timer && timer->currentState() != KVNTimerBase::States::Stop)
        return;
    if (secondsWaited >= LONGEST_WAIT)
        return Report();

    secondsWaited += INTERVAL;
    timer = std::make_shared<KVNCountdownTimer>(INTERVAL, WhileAlive(this, &KVNCrossAppId::TryCache));
    timer->Start();
}

void KVNCrossAppId::Report()
{
    // Starting from zero again lets a Get after a vain round open another one.
    secondsWaited = 0;
    _hasReported = true;
    onCached.Trigger(cachedId);
}

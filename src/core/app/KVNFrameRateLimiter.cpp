#include "core/app/KVNFrameRateLimiter.h"

#include <algorithm>

#include "core/app/KVNIRemoteParameters.h"
#include "engine/Engine.h"

namespace
{
constexpr int FULL_FRAME_RATE = 60, LOWEST_FRAME_RATE = 10;
constexpr float MAX_TIMER_DURATION = 10;
}  // namespace

void KVNFrameRateLimiter::ResetTimer(float seconds)
{
    UseFullRate();
    timerCount = std::max(timerCount, std::min(seconds, MAX_TIMER_DURATION));
}

Subscription KVNFrameRateLimiter::AddFrameRateLimiterBlocker(std::function<bool()> isBlocked)
{
    blockers.push_back({std::move(isBlocked), std::make_shared<bool>(true)});
    return Subscription(blockers.back().isSubscribed);
}

void KVNFrameRateLimiter::HandleAdParamsReady(const KVNIRemoteParameters& parameters)
{
    const int wanted = parameters.GetAdParamInt("minFpsTarget", reducedFrameRate);
    if (wanted >= LOWEST_FRAME_RATE && wanted <= FULL_FRAME_RATE)
        reducedFrameRate = wanted;
}

void KVNFrameRateLimiter::DoUpdate(KVNTimeVals timeVals)
{
    timerCount -= timeVals.deltaGameTime;
    OnFrameRateLimiterUpdateStart.Trigger(timeVals);
    if (timerCount > 0)
        return;

    if (ShouldBeBlocked())
        UseFullRate();
    else
        StepDown();
}

void KVNFrameRateLimiter::UseFullRate()
{
    _isFullRateInForce = true;
    Engine::instance().targetFrameRate = FULL_FRAME_RATE;
}

void KVNFrameRateLimiter::StepDown()
{
    Engine::instance().targetFrameRate = reducedFrameRate;
    if (std::exchange(_isFullRateInForce, false))
        OnFrameRateLimiterStepDown.Trigger();
}

bool KVNFrameRateLimiter::ShouldBeBlocked()
{
    std::erase_if(blockers, [](const Blocker& blocker) { return !*blocker.isSubscribed; });
    return std::any_of(blockers.begin(), blockers.end(), [](const Blocker& blocker) { return blocker.isBlocked(); });
}

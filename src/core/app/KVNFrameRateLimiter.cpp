/*
 * Lowers the engine's target frame rate step by step once a countdown has run out and no blocker
 * objects. ResetTimer brings back step 0 and may lengthen the countdown; DoUpdate runs it down and
 * then either holds the full rate or calls StepDown. The target belongs to the engine and the two
 * static events to all limiters, so SetFrameRate works without an object.
 */
#include "core/app/KVNFrameRateLimiter.h"

#include <algorithm>

#include "core/app/KVNIRemoteParameters.h"
#include "engine/Engine.h"

namespace
{
constexpr int FULL_FRAME_RATE = 60, LOWEST_FRAME_RATE = 10;
constexpr float MAX_TIMER_DURATION = 10;
}  // namespace

// The size is read from the member, not from the moved parameter, which works because steps is
// declared before hasUsualSteps.
KVNFrameRateLimiter::KVNFrameRateLimiter(Steps wantedSteps)
    : steps(std::move(wantedSteps)), hasUsualSteps(steps.size() < 2)
{
    if (hasUsualSteps)
        steps = {{0, FULL_FRAME_RATE}, {0, 30}};
    ResetTimer(0);
}

void KVNFrameRateLimiter::ResetTimer(float seconds)
{
    UseFullRate();
    // Never shortens a running countdown: with 3 seconds left, 1 leaves 3 and 60 gives 10. At
    // rest, 0 lifts a negative count back to 0, so the time at rest starts over.
    timerCount = std::max(timerCount, std::min(seconds, MAX_TIMER_DURATION));
}

Subscription KVNFrameRateLimiter::AddFrameRateLimiterBlocker(std::function<bool()> isBlocked)
{
    blockers.push_back({std::move(isBlocked), std::make_shared<bool>(true)});
    return Subscription(blockers.back().isSubscribed);
}

void KVNFrameRateLimiter::HandleAdParamsReady(const KVNIRemoteParameters& parameters)
{
    const int wanted = parameters.GetAdParamInt("minFpsTarget", steps[1].second);
    // A value out of range is ignored, not clamped. Steps given to the constructor are never
    // changed.
    if (hasUsualSteps && wanted >= LOWEST_FRAME_RATE && wanted <= FULL_FRAME_RATE)
        steps[1].second = wanted;
}

void KVNFrameRateLimiter::ResetAndPause()
{
    ResetTimer(0);
    Pause();
}

void KVNFrameRateLimiter::SetFrameRate(int newFrameRate)
{
    if (std::exchange(Engine::instance().targetFrameRate, newFrameRate) == newFrameRate)
        return;
    // A target of 0 or less counts as not reduced.
    const bool isReduced = newFrameRate > 0 && newFrameRate < FULL_FRAME_RATE;
    (isReduced ? OnFrameRateLimiterStarted() : OnFrameRateLimiterStopped()).Trigger();
}

KVNEvent<>& KVNFrameRateLimiter::OnFrameRateLimiterStarted()
{
    static auto& event = *new KVNEvent<>;
    return event;
}

KVNEvent<>& KVNFrameRateLimiter::OnFrameRateLimiterStopped()
{
    static auto& event = *new KVNEvent<>;
    return event;
}

void KVNFrameRateLimiter::DoUpdate(KVNTimeVals timeVals)
{
    if (isPaused)
        return;
    timerCount -= timeVals.deltaGameTime;
    // Listeners may call ResetTimer here, so the countdown is tested only afterwards.
    OnFrameRateLimiterUpdateStart.Trigger(timeVals);
    if (timerCount > 0)
        return;

    isHeldByBlocker = ShouldBeBlocked();
    if (isHeldByBlocker)
        UseFullRate();
    else
        StepDown();
}

void KVNFrameRateLimiter::UseFullRate()
{
    currentStep = 0;
    SetFrameRate(steps.front().second);
}

void KVNFrameRateLimiter::StepDown()
{
    const bool wasFullRateInForce = currentStep == 0;
    currentStep = std::max<std::size_t>(currentStep, 1);
    // The first frame at rest always takes step 1. Later, with a third step of {20, 10}, the rate
    // falls to 10 once timerCount reaches -20.
    while (!wasFullRateInForce && currentStep + 1 < steps.size() &&
           -timerCount >= static_cast<float>(steps[currentStep + 1].first))
        ++currentStep;
    SetFrameRate(steps[currentStep].second);
    if (wasFullRateInForce)
        OnFrameRateLimiterStepDown.Trigger();
}

bool KVNFrameRateLimiter::ShouldBeBlocked()
{
    std::erase_if(blockers, [](const Blocker& blocker) { return !*blocker.isSubscribed; });
    // Whoever is asked may add others, which are asked from the next time on, or end one that comes later.
    const std::size_t count = blockers.size();
    // Each blocker is copied, because one that adds another may make the vector move its elements
    // during the call.
    for (std::size_t index = 0; index < count; ++index)
        if (const Blocker blocker = blockers[index]; *blocker.isSubscribed && blocker.isBlocked())
            return true;
    return false;
}

#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "core/app/KVNIUpdatable.h"
#include "core/flow/KVNEvent.h"

class KVNIRemoteParameters;

/// Saves the battery: while nothing moves and nobody touches the screen, fewer frames are drawn. The first touch or
/// animation brings the full rate back at once.
class KVNFrameRateLimiter : public KVNIUpdatable
{
public:
    KVNFrameRateLimiter() { ResetTimer(0); }

    /// Full rate from now on, for at least so many seconds of game time, at most 10.
    void ResetTimer(float seconds);
    /// The rate stays full while the callable answers true, and is asked for as long as the subscription lives.
    [[nodiscard]] Subscription AddFrameRateLimiterBlocker(std::function<bool()> isBlocked);
    /// The rate at rest may be set by remote configuration, from 10 to 60 frames a second.
    void HandleAdParamsReady(const KVNIRemoteParameters& parameters);
    bool isFullRateInForce() const { return _isFullRateInForce; }

    /// Every frame, before the rate is decided.
    KVNEvent<KVNTimeVals> OnFrameRateLimiterUpdateStart;
    KVNEvent<> OnFrameRateLimiterStepDown;

    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals timeVals) override;

private:
    struct Blocker
    {
        std::function<bool()> isBlocked;
        std::shared_ptr<bool> isSubscribed;
    };

    void UseFullRate();
    void StepDown();
    bool ShouldBeBlocked();

    int reducedFrameRate = 30;
    bool _isFullRateInForce = true;
    /// Seconds until the game counts as resting.
    float timerCount = 0;
    std::vector<Blocker> blockers;
};

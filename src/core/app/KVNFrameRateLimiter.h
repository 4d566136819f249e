#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "core/app/KVNIUpdatable.h"
#include "core/flow/KVNEvent.h"

class KVNIRemoteParameters;

/// Saves the battery: while nothing moves and nobody touches the screen, fewer frames are drawn. The first touch or
/// animation brings the full rate back at once.
class KVNFrameRateLimiter : public KVNIUpdatable
{
public:
    /// Frames a second from so many seconds of rest on. The first step is the full rate, and the second one holds as
    /// soon as the game rests, whatever its seconds say.
    using Steps = std::vector<std::pair<int, int>>;

    /// With fewer than two steps the usual ones hold: 60, and 30 at rest.
    explicit KVNFrameRateLimiter(Steps steps = {});

    /// Full rate from now on, for at least so many seconds of game time, at most 10.
    void ResetTimer(float seconds);
    /// The rate stays full while the callable answers true, and is asked for as long as the subscription lives.
    [[nodiscard]] Subscription AddFrameRateLimiterBlocker(std::function<bool()> isBlocked);
    /// The usual rate at rest may be set by remote configuration, from 10 to 60 frames a second.
    void HandleAdParamsReady(const KVNIRemoteParameters& parameters);

    bool isFullRateInForce() const { return currentStep == 0; }
    /// Whether one of the callables answers true now.
    bool ShouldBeBlocked();
    /// Whether something has kept the full rate in the last frame.
    bool IsBlocked() const { return isHeldByBlocker || timerCount > 0; }

    /// The rate stays what it is until the limiter goes on.
    void Pause() { isPaused = true; }
    void Resume() { isPaused = false; }
    void ResetAndPause();

    static void SetFrameRate(int newFrameRate);

    /// Every frame, before the rate is decided.
    KVNEvent<KVNTimeVals> OnFrameRateLimiterUpdateStart;
    KVNEvent<> OnFrameRateLimiterStepDown;
    /// Whenever a rate below 60 frames a second is set, and any other one.
    static KVNEvent<>& OnFrameRateLimiterStarted();
    static KVNEvent<>& OnFrameRateLimiterStopped();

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

    Steps steps;
    bool hasUsualSteps;
    std::size_t currentStep = 0;
    /// Seconds until the game counts as resting; below 0 since then.
    float timerCount = 0;
    bool isPaused = false, isHeldByBlocker = false;
    std::vector<Blocker> blockers;
};

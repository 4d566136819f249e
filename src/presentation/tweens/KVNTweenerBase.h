#pragma once

#include <functional>
#include <limits>
#include <memory>
#include <optional>

#include "core/app/KVNTimeVals.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Event.h"
#include "presentation/tweens/TweenEasing.h"

enum class PlayStyle
{
    Once,
    Loop,         // from the end it starts anew
    PingPong,     // there and back, again and again
    PingPongOnce  // there and back
};

/// What can be said of every tweener, whatever it moves:
///
///     KVNScaleTweener::GetPooledTween(small, large, cat, {.duration = 0.2f, .easing = TweenEasing::BackOut})->Start();
struct TweenSettings
{
    /// A second when it is not told.
    std::optional<float> duration;
    float delay = 0;
    TweenEasing easing = TweenEasing::Linear;
    std::function<void()> onComplete;
    PlayStyle style = PlayStyle::Once;
    /// Shapes the eased way once more; none when it has no keys.
    AnimationCurve animationCurve;
    /// Loops and ping-pongs end at the first turn after so many seconds.
    float runtimeLimit = std::numeric_limits<float>::max();
};

/// Moves something in the course of time.
///
/// It turns the game's time into a factor from 0 to 1, eases it, and hands it to its class, which writes what is moved.
/// The tween manager drives it from `Start` until it has completed, which it does exactly once, and then makes it
/// forget everybody who listens. Whoever made it may keep it to end it early.
class KVNTweenerBase : public std::enable_shared_from_this<KVNTweenerBase>
{
public:
    explicit KVNTweenerBase(TweenSettings settings = {});
    virtual ~KVNTweenerBase() = default;
    KVNTweenerBase(const KVNTweenerBase&) = delete;

    float duration, delay;
    PlayStyle style;
    TweenEasing easing;
    /// While it runs, the game keeps drawing at its full rate.
    bool blockFrameRateLimiter = true;
    float runtimeLimit;
    AnimationCurve animationCurve;
    /// Takes the place of the easing.
    std::function<float(float factor)> customEaseMethod;

    void Start();
    /// Ends it at once, wherever it is.
    void Remove(bool tweenValueToEnd = true, bool callOnComplete = true);

    /// When the delay has passed and it begins to move.
    Event<> onTweenBegan;
    Event<> onTweenCompleted;
    /// When the manager has let go of it.
    Event<> onTweenCleanup;
    /// When a ping-pong turns round.
    Event<> onChangeDirection;
    /// In place of all who wait for its completion so far.
    void SetOnTweenCompleted(std::function<void()> callback);

    /// How far it is, before easing.
    float tweenFactor() const { return _tweenFactor; }
    bool tweenStarted() const { return _tweenStarted; }
    bool tweenCompleted() const { return _tweenCompleted; }
    /// Also while it still waits for its first update.
    bool tweenRunning() const;

    void SetSpeedMultiplier(float speed) { speedTimeScale = speed; }
    void SetCurrentTweenTime(float factor, bool sampleTween = true);
    /// Back to where it came from, to run once more.
    void Reset();
    /// Goes on from where it is, in that direction.
    void Play(bool forwards);
    void TogglePlayDirection();
    /// Shows how things stand at that factor, without changing its own.
    void SampleTween(float factor, bool isFinished);

    /// What it moves, for those who look for the tweeners of an object.
    virtual const Referable* targetObject() const { return nullptr; }

    // What the tween manager calls.
    void DoUpdate(KVNTimeVals timeVals);
    void EndTween(bool tweenValueToEnd, bool callOnComplete);
    void TweenRemovedFromManager();
    /// Callbacks may hold what holds this tweener.
    void ForgetListeners();

protected:
    /// Writes what is moved. Easings that swing past the ends lead to factors outside 0 to 1.
    virtual void PerformTween(float factor, bool isFinished) = 0;
    /// One that is not ready when its time is over stays until it is.
    virtual bool IsTweenReadyToEnd() const { return true; }

private:
    bool IsWaitingForDelay(float& seconds);
    void Advance(float seconds);
    bool HasPassedItsEnd();
    bool IsOutside() const { return _tweenFactor < 0 || _tweenFactor > 1; }

    float _tweenFactor = 0;
    /// 1 forwards, -1 backwards.
    float direction = 1;
    float speedTimeScale = 1;
    float runtime = 0;
    float delayedSeconds = 0;
    bool _tweenStarted = false;
    bool _tweenCompleted = false;
};

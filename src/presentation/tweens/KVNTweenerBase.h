#pragma once

#include <cmath>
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

    float duration = 1, delay = 0;
    PlayStyle style = PlayStyle::Once;
    TweenEasing easing = TweenEasing::Linear;
    /// While it runs, the game keeps drawing at its full rate.
    bool blockFrameRateLimiter = true;
    float runtimeLimit = std::numeric_limits<float>::max();
    AnimationCurve animationCurve;
    /// Takes the place of the easing.
    std::function<float(float factor)> customEaseMethod;

    /// Gets it ready for another run. Only those who wait for its completion are replaced, and the former curve stays
    /// unless there is another one. But a run that is over has forgotten all listeners and `customEaseMethod`, so what
    /// hands out values serves one run.
    virtual void Init(TweenSettings settings);
    void Start();
    /// Ends it at once, wherever it is.
    void Remove(bool tweenValueToEnd = true, bool callOnComplete = true);

    /// When the delay has passed and it begins to move.
    Event<> onTweenBegan;
    Event<> onTweenCompleted;
    /// When the manager has let go of it.
    Event<KVNTweenerBase&> onTweenCleanup;
    /// When a ping-pong turns round.
    Event<> onChangeDirection;
    /// In place of all who wait for its completion so far.
    void SetOnTweenCompleted(std::function<void()> callback);
    void ClearOnTweenCompleted() { onTweenCompleted.ClearAll(); }

    /// How far it is, before easing.
    float tweenFactor() const { return _tweenFactor; }
    /// How fast that changes, in units a second. Negative when it plays backwards.
    float tweenAmountPerDelta() const { return direction / std::abs(duration); }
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

    // The easings by name, for whoever moves something without a tweener. With another elasticity than 1 the elastic
    // ones take that much longer to reach their end.
    static float BackIn(float t) { return EaseValue(TweenEasing::BackIn, t); }
    static float BackOut(float t) { return EaseValue(TweenEasing::BackOut, t); }
    static float BackInOut(float t) { return EaseValue(TweenEasing::BackInOut, t); }
    static float CubeIn(float t) { return EaseValue(TweenEasing::CubeIn, t); }
    static float CubeOut(float t) { return EaseValue(TweenEasing::CubeOut, t); }
    static float CubeInOut(float t) { return EaseValue(TweenEasing::CubeInOut, t); }
    static float ElasticIn(float t, float elasticity = 1) { return EaseValue(TweenEasing::ElasticIn, t / elasticity); }
    static float ElasticOut(float t, float elasticity = 1)
    {
        return EaseValue(TweenEasing::ElasticOut, t / elasticity);
    }
    static float ElasticInOut(float t, float elasticity = 1)
    {
        return EaseValue(TweenEasing::ElasticInOut, t / elasticity);
    }
    static float ExpoIn(float t) { return EaseValue(TweenEasing::ExpoIn, t); }
    static float ExpoOut(float t) { return EaseValue(TweenEasing::ExpoOut, t); }
    static float ExpoInOut(float t) { return EaseValue(TweenEasing::ExpoInOut, t); }
    static float QuadIn(float t) { return EaseValue(TweenEasing::QuadIn, t); }
    static float QuadOut(float t) { return EaseValue(TweenEasing::QuadOut, t); }
    static float QuadInOut(float t) { return EaseValue(TweenEasing::QuadInOut, t); }
    static float SineIn(float t) { return EaseValue(TweenEasing::SineIn, t); }
    static float SineOut(float t) { return EaseValue(TweenEasing::SineOut, t); }
    static float SineInOut(float t) { return EaseValue(TweenEasing::SineInOut, t); }
    static float IOSEaseIn(float t) { return EaseValue(TweenEasing::IOSEaseIn, t); }
    static float IOSEaseOut(float t) { return EaseValue(TweenEasing::IOSEaseOut, t); }
    static float IOSEaseInOut(float t) { return EaseValue(TweenEasing::IOSEaseInOut, t); }
    static float QuarticIn(float t) { return EaseValue(TweenEasing::QuarticIn, t); }
    static float QuarticOut(float t) { return EaseValue(TweenEasing::QuarticOut, t); }
    static float QuarticInOut(float t) { return EaseValue(TweenEasing::QuarticInOut, t); }
    static float BounceIn(float t) { return EaseValue(TweenEasing::BounceIn, t); }
    static float BounceOut(float t) { return EaseValue(TweenEasing::BounceOut, t); }
    static float BounceInOut(float t) { return EaseValue(TweenEasing::BounceInOut, t); }

    // What the tween manager calls.
    void DoUpdate(KVNTimeVals timeVals);
    void EndTween(bool tweenValueToEnd, bool callOnComplete);
    void TweenRemovedFromManager();
    /// Callbacks may hold what holds this tweener.
    virtual void ForgetListeners();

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

/*
 * Turns frame time into a place between 0 and 1 and passes it, eased, to PerformTween. DoUpdate
 * makes one step: it waits out the delay, advances the factor, looks for the end that the play
 * style sets, and then samples or ends. Listeners called on the way may end the tweener, so
 * `_tweenCompleted` is looked at again after them. Start and Remove go through the manager and use
 * shared_from_this, so a shared_ptr must already own the tweener.
 */
#include "presentation/tweens/KVNTweenerBase.h"

#include <algorithm>
#include <cmath>

#include "core/flow/KVNLogger.h"
#include "presentation/tweens/KVNTweenManager.h"

KVNTweenerBase::KVNTweenerBase(TweenSettings settings)
{
    // A derived Init isn't reached from here, so a class that relies on its own calls it in its
    // constructor.
    KVNTweenerBase::Init(std::move(settings));
}

void KVNTweenerBase::Init(TweenSettings settings)
{
    duration = settings.duration.value_or(1);
    delay = settings.delay;
    style = settings.style;
    easing = settings.easing;
    runtimeLimit = settings.runtimeLimit;
    if (!settings.animationCurve.IsEmpty())
        animationCurve = std::move(settings.animationCurve);
    // This also drops the subscriptions of groups and trackers, so Init belongs before joining
    // one.
    SetOnTweenCompleted(std::move(settings.onComplete));

    blockFrameRateLimiter = true;
    _tweenStarted = _tweenCompleted = false;
    _tweenFactor = runtime = delayedSeconds = 0;
    direction = speedTimeScale = 1;
}

void KVNTweenerBase::Start()
{
    if (auto manager = KVNTweenManager::instance())
        manager->StartTween(shared_from_this());
}

void KVNTweenerBase::Remove(bool tweenValueToEnd, bool callOnComplete)
{
    if (auto manager = KVNTweenManager::instance())
        manager->RemoveTweener(shared_from_this(), tweenValueToEnd, callOnComplete);
}

void KVNTweenerBase::SetOnTweenCompleted(std::function<void()> callback)
{
    onTweenCompleted.ClearAll();
    if (callback)
        onTweenCompleted.AddListener(std::move(callback));
}

bool KVNTweenerBase::tweenRunning() const
{
    if (_tweenCompleted)
        return false;
    const auto manager = KVNTweenManager::instance();
    return _tweenStarted || (manager && manager->IsTweenerWaitingToStart(shared_from_this()));
}

void KVNTweenerBase::SetCurrentTweenTime(float factor, bool sampleTween)
{
    _tweenFactor = std::clamp(factor, 0.0f, 1.0f);
    if (sampleTween)
        SampleTween(_tweenFactor, /*isFinished*/ false);
}

void KVNTweenerBase::Reset()
{
    _tweenStarted = _tweenCompleted = false;
    speedTimeScale = 1;
    _tweenFactor = direction > 0 ? 0 : 1;
    SampleTween(_tweenFactor, /*isFinished*/ false);
}

void KVNTweenerBase::Play(bool forwards)
{
    direction = forwards ? 1 : -1;
    _tweenStarted = _tweenCompleted = false;
    // A step of no time shows the current place at once, or begins the delay. Further steps need
    // the manager, which isn't told here.
    DoUpdate(KVNTimeVals::ZERO);
}

void KVNTweenerBase::TogglePlayDirection()
{
    // At 0 there is no way back, so it goes forwards whatever the direction was.
    direction = _tweenFactor > 0 ? -direction : 1;
    _tweenStarted = _tweenCompleted = false;
}

void KVNTweenerBase::SampleTween(float factor, bool isFinished)
{
    factor = customEaseMethod ? customEaseMethod(factor) : EaseValue(easing, factor);
    if (!animationCurve.IsEmpty())
        factor = animationCurve.Evaluate(factor);
    PerformTween(factor, isFinished);
}

void KVNTweenerBase::DoUpdate(KVNTimeVals timeVals)
{
    float seconds = timeVals.deltaGameTime * speedTimeScale;
    // Counted before the delay check, so the delay uses up runtimeLimit too.
    runtime += seconds;
    if (_tweenCompleted || IsWaitingForDelay(seconds))
        return;

    Advance(seconds);
    if (HasPassedItsEnd() && IsTweenReadyToEnd())
        EndTween(/*tweenValueToEnd*/ true, /*callOnComplete*/ true);
    else if (!_tweenCompleted)
        SampleTween(_tweenFactor, /*isFinished*/ false);
}

/// Leaves of the seconds those that it may move.
bool KVNTweenerBase::IsWaitingForDelay(float& seconds)
{
    const bool isFirstUpdate = !_tweenStarted;
    if (isFirstUpdate)
    {
        _tweenStarted = true;
        delayedSeconds = 0;
        seconds = 0;  // the time before it was there
    }

    const bool isDelayed = delayedSeconds < delay;
    if (isDelayed)
    {
        // With delay 0.5 and updates of 0.3, the first counts as 0, the second gives 0.3 and the
        // third 0.6, so about 0.1 seconds are left to move.
        delayedSeconds += seconds;
        if (delayedSeconds < delay)
            return true;
        seconds = delayedSeconds - delay;
    }
    if (isDelayed || isFirstUpdate)
        onTweenBegan.Trigger();
    return _tweenCompleted;  // by somebody who was told that it begins
}

void KVNTweenerBase::Advance(float seconds)
{
    constexpr float SHORTEST_DURATION = 0.0001f;
    // A duration of 2 and 0.1 seconds give a step of 0.05. Tiny durations take the whole way in
    // one step, which also avoids dividing by zero.
    _tweenFactor += direction * (duration < SHORTEST_DURATION ? 1 : seconds / duration);
}

/// Also turns or wraps those that go on there.
bool KVNTweenerBase::HasPassedItsEnd()
{
    switch (style)
    {
    case PlayStyle::Once:
        // From 0, a zero duration lands exactly on 1, which isn't outside, so it is tested by
        // itself.
        return IsOutside() || duration == 0;

    case PlayStyle::Loop:
        if (!IsOutside())
            return false;
        // 1.3 becomes 0.3 and, backwards, -0.2 becomes 0.8.
        _tweenFactor -= std::floor(_tweenFactor);
        return runtime >= runtimeLimit;

    case PlayStyle::PingPong:
    case PlayStyle::PingPongOnce:
        if (!IsOutside())
            return duration == 0 && style == PlayStyle::PingPongOnce;
        const bool hasReturned = _tweenFactor < 0;
        if (hasReturned && style == PlayStyle::PingPongOnce)
            return true;
        // What it went too far, it has already come back.
        const float tooFar = hasReturned ? -_tweenFactor : _tweenFactor;
        // In the end 1.2 turns into 0.8 going back, and -0.2 into 0.2 going forwards.
        _tweenFactor = tooFar - std::floor(tooFar);
        if (!hasReturned)
            _tweenFactor = 1 - _tweenFactor;
        direction = -direction;
        if (hasReturned && runtime >= runtimeLimit)
            return true;
        onChangeDirection.Trigger();
        return false;
    }
    return false;
}

void KVNTweenerBase::EndTween(bool tweenValueToEnd, bool callOnComplete)
{
    if (_tweenCompleted)
        return;
    // Set before any callback, so that a nested call returns above and completion is told once.
    _tweenCompleted = true;
    _tweenFactor = std::clamp(_tweenFactor, 0.0f, 1.0f);

    if (tweenValueToEnd)
    {
        const bool returns = style == PlayStyle::PingPong || style == PlayStyle::PingPongOnce;
        // Whoever waits for the end is told of it even when the last step fails.
        Guarded("KVNTweenerBase : Exception during tween's last step",
            [&] { SampleTween(returns ? 0 : 1, /*isFinished*/ true); });
    }
    if (callOnComplete)
        onTweenCompleted.Trigger();
}

void KVNTweenerBase::TweenRemovedFromManager()
{
    // Cleanup is told before the listeners are cleared, or nobody would hear of it.
    onTweenCleanup.Trigger(*this);
    ForgetListeners();
}

void KVNTweenerBase::ForgetListeners()
{
    for (Event<>* event : {&onTweenBegan, &onTweenCompleted, &onChangeDirection})
        event->ClearAll();
    onTweenCleanup.ClearAll();
    customEaseMethod = nullptr;
}

/*
 * Each kind of timer moves its own measure on in DoUpdate and decides there when it is due. Timers
 * with an end go through StopAndCallCompleteDelegate, while the interval timer uses CallBack
 * directly and keeps running.
 */
#include "presentation/timers/KVNTimers.h"

#include <stdexcept>

#include "engine/Engine.h"
#include "presentation/timers/KVNTimerManager.h"

std::shared_ptr<KVNTimerBase> KVNTimerBase::Start()
{
    // A paused timer is still in the manager's list, so a change of state is enough. A new one
    // stays NotStarted until the manager adopts it.
    if (_currentState == States::Paused)
        _currentState = States::Running;
    else if (const auto manager = KVNTimerManager::instance(); manager && _currentState == States::NotStarted)
        manager->StartTimer(shared_from_this());
    return shared_from_this();
}

void KVNTimerBase::Pause()
{
    if (_currentState == States::Running)
        _currentState = States::Paused;
}

void KVNTimerBase::Resume()
{
    if (_currentState == States::Paused)
        _currentState = States::Running;
}

void KVNTimerBase::StopAndCallCompleteDelegate()
{
    // Stops first, so that a callback which gives the timer another state and starts it again
    // isn't undone afterwards.
    Stop();
    CallBack();
}

void KVNTimerBase::CallBack()
{
    const auto keptAlive = shared_from_this();  // the callback may drop its last owner
    if (onComplete)
        onComplete(*this);
}

void KVNTimerBase::Complete()
{
    // A frame seldom ends exactly on the target: a countdown that reached -0.01 reads 0 in the
    // callback.
    _time = _targetTime;
    StopAndCallCompleteDelegate();
}

void KVNCountdownTimer::DoUpdate(KVNTimeVals timeVals)
{
    _time -= timeVals.deltaGameTime;
    if (_time <= 0)
        Complete();
}

void KVNCountupTimer::DoUpdate(KVNTimeVals timeVals)
{
    _time += timeVals.deltaGameTime;
    if (targetTime() != INFINITE_COUNT_UP_TIME && _time >= targetTime())
        Complete();
}

KVNIntervalTimer::KVNIntervalTimer(float intervalTime, OnTimerCompleteCallback onComplete)
    : KVNTimerBase(intervalTime, 0, std::move(onComplete)), nextIntervalTime(intervalTime)
{
    // Written as a negation so that NaN is refused too.
    if (!(intervalTime > 0))
        throw std::invalid_argument("An interval must be longer than nothing");
}

void KVNIntervalTimer::DoUpdate(KVNTimeVals timeVals)
{
    _time += timeVals.deltaGameTime;
    // With an interval of 0.5, a step from 0.4 to 1.6 calls back for 0.5, 1.0 and 1.5, and leaves
    // 2.0 as the next mark.
    while (_time >= nextIntervalTime && targetTime() > 0)  // steps of nothing would never catch up
    {
        nextIntervalTime += targetTime();
        CallBack();
    }
}

KVNFrameTimer::KVNFrameTimer(int numberOfFrames, OnTimerCompleteCallback onComplete)
    : KVNTimerBase(static_cast<float>(numberOfFrames) / static_cast<float>(Engine::instance().targetFrameRate), 0,
          std::move(onComplete)),
      targetNumberOfFrames(numberOfFrames)
{
}

void KVNFrameTimer::DoUpdate(KVNTimeVals)
{
    // A target of 3 completes in the third update; a target of 0 or less completes in the first.
    if (++currentNumberOfFrames < targetNumberOfFrames)
        return;
    currentNumberOfFrames = targetNumberOfFrames;
    StopAndCallCompleteDelegate();
}

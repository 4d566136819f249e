#pragma once

#include <concepts>
#include <functional>
#include <memory>

#include "core/app/KVNTimeVals.h"

/// Counts game time, which stands still while the game does, and calls back. Whoever made it keeps it to stop it; the
/// timer manager holds it only while it runs.
///
///     delay = std::make_shared<KVNCountdownTimer>(0.5f, WhileAlive(this, &Popup::Show))->Start();
class KVNTimerBase : public std::enable_shared_from_this<KVNTimerBase>
{
public:
    enum class States
    {
        NotStarted,
        Running,
        Paused,
        Stop
    };
    /// Any callable that takes the timer, or nothing.
    class OnTimerCompleteCallback : public std::function<void(KVNTimerBase&)>
    {
    public:
        OnTimerCompleteCallback() = default;
        template <std::invocable<KVNTimerBase&> Call>
        OnTimerCompleteCallback(Call call) : function(std::move(call))
        {
        }
        template <std::invocable<> Call>
        OnTimerCompleteCallback(Call call)
        {
            if (std::function<void()> plain = std::move(call))
                function::operator=([plain = std::move(plain)](KVNTimerBase&) { plain(); });
        }
    };

    KVNTimerBase(float targetTime, float startingTime, OnTimerCompleteCallback onComplete)
        : _time(startingTime), _targetTime(targetTime), onComplete(std::move(onComplete))
    {
    }
    virtual ~KVNTimerBase() = default;
    KVNTimerBase(const KVNTimerBase&) = delete;

    /// Runs from the next frame on; a paused one goes on at once. One that has stopped needs another state first.
    std::shared_ptr<KVNTimerBase> Start();
    void Pause();
    void Resume();
    /// Without calling back.
    void Stop() { _currentState = States::Stop; }
    void StopAndCallCompleteDelegate();

    States currentState() const { return _currentState; }
    void SetTimerState(States state) { _currentState = state; }
    float time() const { return _time; }
    virtual void SetTime(float seconds) { _time = seconds; }
    float targetTime() const { return _targetTime; }
    virtual void SetTargetTime(float seconds) { _targetTime = seconds; }

    /// The timer manager's, while it runs.
    virtual void DoUpdate(KVNTimeVals timeVals) = 0;

protected:
    void CallBack();
    void Complete();

    float _time;

private:
    float _targetTime;
    States _currentState = States::NotStarted;
    OnTimerCompleteCallback onComplete;
};

/// Counts from its starting time down to 0.
class KVNCountdownTimer : public KVNTimerBase
{
public:
    explicit KVNCountdownTimer(float startingTime, OnTimerCompleteCallback onComplete = {})
        : KVNTimerBase(0, startingTime, std::move(onComplete))
    {
    }
    void DoUpdate(KVNTimeVals timeVals) override;
};

/// Counts up to its target, or for ever.
class KVNCountupTimer : public KVNTimerBase
{
public:
    static constexpr float INFINITE_COUNT_UP_TIME = -1;

    explicit KVNCountupTimer(
        float targetTime = INFINITE_COUNT_UP_TIME, float startingTime = 0, OnTimerCompleteCallback onComplete = {})
        : KVNTimerBase(targetTime, startingTime, std::move(onComplete))
    {
    }
    void DoUpdate(KVNTimeVals timeVals) override;
};

/// Calls back after every interval until it is stopped; several times in a frame when it has to catch up.
class KVNIntervalTimer : public KVNTimerBase
{
public:
    /// Throws when the interval is not above 0.
    explicit KVNIntervalTimer(float intervalTime, OnTimerCompleteCallback onComplete = {});
    void DoUpdate(KVNTimeVals timeVals) override;

private:
    float nextIntervalTime;
};

/// Counts frames instead of seconds. Its target time is an estimate, and its time stands still.
class KVNFrameTimer : public KVNTimerBase
{
public:
    explicit KVNFrameTimer(int numberOfFrames, OnTimerCompleteCallback onComplete = {});
    void DoUpdate(KVNTimeVals timeVals) override;

    int targetNumberOfFrames, currentNumberOfFrames = 0;
};

/// A timer for tests: its time passes only when it is told so.
class KVNMockTimer : public KVNTimerBase
{
public:
    explicit KVNMockTimer(float startingTime) : KVNTimerBase(KVNCountupTimer::INFINITE_COUNT_UP_TIME, startingTime, {})
    {
    }
    void AddTime(float seconds) { _time += seconds; }
    void DoUpdate(KVNTimeVals) override {}
};

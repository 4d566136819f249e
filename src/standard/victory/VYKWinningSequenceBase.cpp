/*
 * Brings a winning sequence to its end, by the timer or by a subclass. Both ways meet in Cleanup,
 * which stops the timer and gives out the callback once.
 */
#include "standard/victory/VYKWinningSequenceBase.h"

#include "presentation/timers/KVNTimers.h"

VYKWinningSequenceBase::~VYKWinningSequenceBase()
{
    StopAnimationTimer();
}

void VYKWinningSequenceBase::StartAnimationTimer(float duration)
{
    StopAnimationTimer();
    animTimer =
        std::make_shared<KVNCountdownTimer>(duration, WhileAlive(this, [this] { Cleanup(/*performCallback*/ true); }));
    animTimer->Start();
}

void VYKWinningSequenceBase::StopAnimationTimer()
{
    if (const auto running = std::exchange(animTimer, nullptr))
        running->Stop();
}

void VYKWinningSequenceBase::Cleanup(bool performCallback)
{
    _isRunning = false;
    StopAnimationTimer();
    // Nothing of this object is touched after the call, since the callback may destroy it.
    if (const auto onDone = std::exchange(delOnAnimationDone, nullptr); onDone && performCallback)
        onDone();
}

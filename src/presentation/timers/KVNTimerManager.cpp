/*
 * Takes in started timers and moves the running ones on at each update. A started timer waits in
 * timersToAdd until the next DoUpdate, so a callback that starts one doesn't grow managedTimers
 * while the loop goes over it. A timer that stops during the loop likewise stays in the list until
 * the next update drops it.
 */
#include "presentation/timers/KVNTimerManager.h"

#include <algorithm>

#include "engine/basics/Guard.h"
#include "engine/scene/ComponentClass.h"

REGISTER_COMPONENT(KVNTimerManager);

namespace
{
// Compares pointers, not contents: a timer that is started twice before an update is still held
// once, and so doesn't run at double speed.
void AddOnce(std::vector<std::shared_ptr<KVNTimerBase>>& timers, std::shared_ptr<KVNTimerBase> timer)
{
    if (std::find(timers.begin(), timers.end(), timer) == timers.end())
        timers.push_back(std::move(timer));
}
}  // namespace

void KVNTimerManager::StartTimer(std::shared_ptr<KVNTimerBase> timer)
{
    AddOnce(timersToAdd, std::move(timer));
}

void KVNTimerManager::StartCountdownTimer(float seconds, KVNTimerBase::OnTimerCompleteCallback onComplete)
{
    StartTimer(std::make_shared<KVNCountdownTimer>(seconds, std::move(onComplete)));
}

void KVNTimerManager::StartCountupTimer(float targetSeconds, KVNTimerBase::OnTimerCompleteCallback onComplete)
{
    StartTimer(std::make_shared<KVNCountupTimer>(targetSeconds, 0.0f, std::move(onComplete)));
}

void KVNTimerManager::StartIntervalTimer(float intervalSeconds, KVNTimerBase::OnTimerCompleteCallback onComplete)
{
    StartTimer(std::make_shared<KVNIntervalTimer>(intervalSeconds, std::move(onComplete)));
}

void KVNTimerManager::StartFrameTimer(int numberOfFrames, KVNTimerBase::OnTimerCompleteCallback onComplete)
{
    StartTimer(std::make_shared<KVNFrameTimer>(numberOfFrames, std::move(onComplete)));
}

void KVNTimerManager::DoUpdate(KVNTimeVals timeVals)
{
    AdoptStartedTimers();
    DropStoppedTimers();
    // The state is looked at when the timer's turn comes, so a callback can still pause or stop a
    // later timer in the same frame.
    for (const auto& timer : managedTimers)
        if (timer->currentState() == KVNTimerBase::States::Running)
            Guarded("KVNTimerManager", [&] { timer->DoUpdate(timeVals); });
}

void KVNTimerManager::AdoptStartedTimers()
{
    for (auto& timer : timersToAdd)
    {
        // A timer that was stopped while it waited never gets into the managed list.
        if (timer->currentState() == KVNTimerBase::States::Stop)
            continue;
        // Other states are left alone: a timer set to Paused while it waited is held, but stands
        // still until it is resumed.
        if (timer->currentState() == KVNTimerBase::States::NotStarted)
            timer->SetTimerState(KVNTimerBase::States::Running);
        AddOnce(managedTimers, std::move(timer));
    }
    timersToAdd.clear();
}

void KVNTimerManager::DropStoppedTimers()
{
    std::erase_if(managedTimers, [](const auto& timer) { return timer->currentState() == KVNTimerBase::States::Stop; });
}

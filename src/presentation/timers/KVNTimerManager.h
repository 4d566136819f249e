#pragma once

#include <vector>

#include "core/app/KVNSingletonBehaviour.h"
#include "presentation/timers/KVNTimers.h"

/// Lets the running timers go on, before anything else in the frame.
class KVNTimerManager : public KVNSingletonManagerBehaviour<KVNTimerManager>
{
public:
    void StartTimer(std::shared_ptr<KVNTimerBase> timer);

    // For waits that nobody will want to stop, but perhaps the callback itself.
    void StartCountdownTimer(float seconds, KVNTimerBase::OnTimerCompleteCallback onComplete);
    void StartCountupTimer(float targetSeconds, KVNTimerBase::OnTimerCompleteCallback onComplete);
    void StartFrameTimer(int numberOfFrames, KVNTimerBase::OnTimerCompleteCallback onComplete);
    void StartIntervalTimer(float intervalSeconds, KVNTimerBase::OnTimerCompleteCallback onComplete);

    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals timeVals) override;

private:
    void AdoptStartedTimers();
    void DropStoppedTimers();

    std::vector<std::shared_ptr<KVNTimerBase>> managedTimers, timersToAdd;
};

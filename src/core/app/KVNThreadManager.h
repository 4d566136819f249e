#pragma once

#include <functional>

#include "core/app/KVNSingletonBehaviour.h"

/// Brings work from other threads to the main thread, where all of the game runs.
class KVNThreadManager : public KVNSingletonManagerBehaviour<KVNThreadManager>
{
public:
    /// Runs it at once on the main thread; from any other it waits for the next frame's update, first come, first
    /// served. Before the manager exists everything waits.
    static void ExecuteOnMainThread(std::function<void()> action);

    void DoCreate() override;
    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals timeVals) override;
};

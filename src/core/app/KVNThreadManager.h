#pragma once

#include <functional>

#include "core/app/KVNSingletonBehaviour.h"

/// Brings work from other threads to the main thread, where all of the game runs.
///
/// For the game and the phone's libraries: the work runs at the manager's place among the others, never before the
/// first update. The engine's own workers, which know no managers, take `Engine::CallNextFrame`.
class KVNThreadManager : public KVNSingletonManagerBehaviour<KVNThreadManager>
{
public:
    /// Runs it at once on the main thread; from any other it waits for the next frame's update, first come, first
    /// served. Before the manager exists everything waits.
    static void ExecuteOnMainThread(std::function<void()> action);

    void DoCreate() override;
    /// What still waits belongs to a game that has ended.
    void DoDestroy() override;
    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals timeVals) override;
};

#include "core/app/KVNThreadManager.h"

#include <atomic>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

#include "engine/basics/Guard.h"
#include "engine/basics/StackTrace.h"

REGISTER_COMPONENT(KVNThreadManager);

namespace
{
struct Queue
{
    std::mutex mutex;
    std::vector<std::function<void()>> actions;
    std::atomic<std::thread::id> mainThread;
};

/// Libraries may call before the first and after the last frame, so it is never destroyed.
Queue& queue()
{
    static Queue& instance = *new Queue;
    return instance;
}

/// To run or to let go without the lock: an action may wait for a thread that brings the next one.
std::vector<std::function<void()>> TakeActions()
{
    std::lock_guard lock(queue().mutex);
    return std::exchange(queue().actions, {});
}
}  // namespace

void KVNThreadManager::ExecuteOnMainThread(std::function<void()> action)
{
    if (!action)
        return;
    if (std::this_thread::get_id() == queue().mainThread)
    {
        action();
        return;
    }
    std::lock_guard lock(queue().mutex);
    queue().actions.push_back(std::move(action));
}

void KVNThreadManager::DoCreate()
{
    KVNSingletonManagerBehaviour::DoCreate();
    queue().mainThread = std::this_thread::get_id();
}

void KVNThreadManager::DoDestroy()
{
    TakeActions();
}

void KVNThreadManager::DoUpdate(KVNTimeVals)
{
    for (const auto& action : TakeActions())
    {
        try
        {
            action();
        }
        catch (const std::exception& problem)
        {
            KVNLogger::LogErrorFormat("Error when executing callback. Reason:\n{0}: {1}\n{2}", TypeName(problem),
                problem.what(), StackTraceOf(problem));
        }
    }
}

#include "core/app/KVNThreadManager.h"

#include <atomic>
#include <deque>
#include <mutex>
#include <thread>
#include <utility>

#include "engine/basics/Guard.h"
#include "engine/basics/StackTrace.h"

REGISTER_COMPONENT(KVNThreadManager);

namespace
{
struct Queue
{
    /// Held while the actions run: what others bring meanwhile waits for the next frame.
    std::recursive_mutex mutex;
    std::deque<std::function<void()>> actions;
    std::atomic<std::thread::id> mainThread;
};

/// Libraries may call before the first and after the last frame, so it is never destroyed.
Queue& queue()
{
    static Queue& instance = *new Queue;
    return instance;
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
    std::lock_guard lock(queue().mutex);
    queue().actions.clear();
}

void KVNThreadManager::DoUpdate(KVNTimeVals)
{
    std::lock_guard lock(queue().mutex);
    while (!queue().actions.empty())
    {
        const auto action = std::move(queue().actions.front());
        queue().actions.pop_front();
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

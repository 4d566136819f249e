/*
 * Runs queued work on its own thread. One mutex guards the queue and both flags; Do wakes the
 * thread through `hasWork`, and Run wakes Finish through `isIdle`.
 */
#include "engine/Worker.h"

#include "engine/Guard.h"

// The thread is the last member, so what Run touches is built before it starts.
Worker::Worker() : thread([this] { Run(); }) {}

Worker::~Worker()
{
    {
        std::lock_guard lock(mutex);
        isEnding = true;
    }
    hasWork.notify_one();
    thread.join();
}

void Worker::Do(std::function<void()> work)
{
    {
        std::lock_guard lock(mutex);
        waiting.push_back(std::move(work));
    }
    hasWork.notify_one();
}

void Worker::Finish()
{
    std::unique_lock lock(mutex);
    isIdle.wait(lock, [this] { return waiting.empty() && !isWorking; });
}

void Worker::Run()
{
    std::unique_lock lock(mutex);
    for (;;)
    {
        hasWork.wait(lock, [this] { return !waiting.empty() || isEnding; });
        // Even when ending, it leaves only with an empty queue.
        if (waiting.empty())
            return;
        auto work = std::move(waiting.front());
        waiting.pop_front();
        isWorking = true;
        lock.unlock();
        Guarded("Worker", work);
        work = nullptr;  // what it holds goes on this thread, before anybody hears that it is done
        lock.lock();
        isWorking = false;
        if (waiting.empty())
            isIdle.notify_all();
    }
}

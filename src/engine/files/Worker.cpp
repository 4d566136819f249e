/*
 * Runs queued functions on its own threads, taking them from the front of the queue. `mutex`
 * guards the queue, the count and the ending flag, and is let go while work runs, so work may
 * itself call Do().
 */
#include "engine/files/Worker.h"

#include "engine/basics/Guard.h"

Worker::Worker(int numThreads)
{
    for (int number = 0; number < numThreads; ++number)
        threads.emplace_back([this] { Run(); });
}

Worker::~Worker()
{
    {
        std::lock_guard lock(mutex);
        isEnding = true;
    }
    hasWork.notify_all();
    for (std::thread& thread : threads)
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
    // Not to be called from work on this same worker: that work counts as running, so the wait
    // would never end.
    std::unique_lock lock(mutex);
    isIdle.wait(lock, [this] { return IsIdle(); });
}

bool Worker::FinishWithin(std::chrono::milliseconds time)
{
    std::unique_lock lock(mutex);
    return isIdle.wait_for(lock, time, [this] { return IsIdle(); });
}

void Worker::Run()
{
    std::unique_lock lock(mutex);
    for (;;)
    {
        hasWork.wait(lock, [this] { return !waiting.empty() || isEnding; });
        // Ending takes effect only once the queue is empty, so waiting work is still done.
        if (waiting.empty())
            return;
        auto work = std::move(waiting.front());
        waiting.pop_front();
        // Counted under the same lock as the removal, or Finish() could take the worker for idle
        // in between.
        ++numWorking;
        lock.unlock();
        Guarded("Worker", work);
        work = nullptr;  // what it holds goes on this thread, before anybody hears that it is done
        lock.lock();
        --numWorking;
        if (IsIdle())
            isIdle.notify_all();
    }
}

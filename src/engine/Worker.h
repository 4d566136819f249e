#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

/// A thread for slow work that must not be lost, above all writing files. It does one thing after the other, in the
/// order in which they came, and whatever is waiting is done before it goes.
class Worker
{
public:
    Worker();
    ~Worker();
    Worker(const Worker&) = delete;

    void Do(std::function<void()> work);
    /// Returns once everything given so far is done.
    void Finish();

private:
    void Run();

    std::mutex mutex;
    std::condition_variable hasWork, isIdle;
    std::deque<std::function<void()>> waiting;
    bool isWorking = false;
    bool isEnding = false;
    std::thread thread;
};

#pragma once

#include <chrono>
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

/// A thread for slow work that must not be lost, above all writing files. It does one thing after the other, in the
/// order in which they came, and whatever is waiting is done before it goes. Several threads share the work, which then
/// ends in any order.
class Worker
{
public:
    explicit Worker(int numThreads = 1);
    ~Worker();
    Worker(const Worker&) = delete;

    void Do(std::function<void()> work);
    /// Returns once everything given so far is done.
    void Finish();
    /// Whether it was done in that time.
    [[nodiscard]] bool FinishWithin(std::chrono::milliseconds time);

private:
    void Run();
    bool IsIdle() const { return waiting.empty() && numWorking == 0; }

    std::mutex mutex;
    std::condition_variable hasWork, isIdle;
    std::deque<std::function<void()>> waiting;
    int numWorking = 0;
    bool isEnding = false;
    std::vector<std::thread> threads;
};

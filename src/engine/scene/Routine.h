#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <utility>

/// Work that goes on over many frames: a coroutine that a component hosts and that ends with it.
///
///     Routine FadeAndLeave()
///     {
///         Fade();
///         co_await Seconds(0.5f);
///         co_await NextFrame();
///         Leave();
///     }
///
/// The first step runs at once when the routine is started, the others with each frame's routines.
class Routine
{
public:
    struct promise_type
    {
        /// Asked once a frame; the routine goes on when it answers true.
        std::function<bool(float deltaTime)> canGoOn;
        std::exception_ptr problem;

        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { problem = std::current_exception(); }
    };

    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, {})) {}
    Routine& operator=(Routine&& other) noexcept
    {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Routine()
    {
        if (handle)
            handle.destroy();
    }

    bool isDone() const { return handle.done(); }
    /// Runs to the next wait if the present one is over. Throws what leaves the coroutine.
    void Step(float deltaTime);

private:
    explicit Routine(std::coroutine_handle<promise_type> handle) : handle(handle) {}

    std::coroutine_handle<promise_type> handle;
};

/// Waits until the condition holds; it is asked once a frame, with that frame's real seconds.
struct Until
{
    std::function<bool(float deltaTime)> condition;

    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<Routine::promise_type> handle)
    {
        handle.promise().canGoOn = std::move(condition);
    }
    void await_resume() const noexcept {}
};

inline Until NextFrame()
{
    return {[](float) { return true; }};
}

/// Real time.
inline Until Seconds(float seconds)
{
    return {[seconds](float deltaTime) mutable { return (seconds -= deltaTime) <= 0; }};
}

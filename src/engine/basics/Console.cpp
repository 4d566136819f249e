#include "engine/basics/Console.h"

#include <cstdio>
#include <mutex>

namespace
{
struct State
{
    std::mutex mutex;
    Console::Listener listener;
    bool isPrinting = true;
};

/// Never destroyed, so that even the last destructor may write.
State& state()
{
    static State& instance = *new State;
    return instance;
}

const char* Label(Console::Level level)
{
    switch (level)
    {
    case Console::Level::Info:
        return "";
    case Console::Level::Warning:
        return "warning: ";
    case Console::Level::Error:
        return "error: ";
    }
    return "";
}
}  // namespace

void Console::Listen(Listener listener)
{
    std::lock_guard lock(state().mutex);
    state().listener = std::move(listener);
}

void Console::SetPrinting(bool on)
{
    std::lock_guard lock(state().mutex);
    state().isPrinting = on;
}

void Console::Write(Level level, std::string_view text)
{
    Listener listener;
    {
        std::lock_guard lock(state().mutex);
        if (state().isPrinting)
            std::fprintf(stderr, "%s%.*s\n", Label(level), static_cast<int>(text.size()), text.data());
        listener = state().listener;
    }
    // Called without the lock: a listener may itself write.
    if (listener)
        listener(level, text);
}

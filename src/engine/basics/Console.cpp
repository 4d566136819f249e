/*
 * Prints each line under one lock, so that those of several threads don't mix, and then calls the
 * listener. The same lock guards the listener and the printing switch, which Listen and
 * SetPrinting change.
 */
#include "engine/basics/Console.h"

#include <cstdio>
#include <mutex>

namespace
{
struct Output
{
    std::mutex mutex;
    Console::Listener listener;
    bool isPrinting = true;
};

/// Never destroyed, so that even the last destructor may write.
Output& output()
{
    static Output& instance = *new Output;
    return instance;
}

const char* LabelOf(Console::Level level)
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
    std::lock_guard lock(output().mutex);
    output().listener = std::move(listener);
}

void Console::SetPrinting(bool on)
{
    std::lock_guard lock(output().mutex);
    output().isPrinting = on;
}

void Console::Write(Level level, std::string_view text)
{
    Listener listener;
    {
        std::lock_guard lock(output().mutex);
        if (output().isPrinting)
            std::fprintf(stderr, "%s%.*s\n", LabelOf(level), static_cast<int>(text.size()), text.data());
        // A copy, since another thread may replace the listener during the call. The old one may
        // therefore still be called just after Listen has returned.
        listener = output().listener;
    }
    // Called without the lock: a listener may itself write.
    if (listener)
        listener(level, text);
}

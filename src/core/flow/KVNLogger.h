#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "core/values/KVNTextFormat.h"

/// Passes on what is logged, on the thread that logs. Handlers come and go on any thread.
template <class Message>
class KVNLogSink
{
public:
    using Handler = std::function<void(const Message&)>;

    /// The answer removes the handler again.
    int Add(Handler handler)
    {
        std::lock_guard lock(mutex);
        handlers.push_back({++lastId, std::move(handler)});
        return lastId;
    }
    void Remove(int id)
    {
        std::lock_guard lock(mutex);
        std::erase_if(handlers, [&](const Entry& entry) { return entry.id == id; });
    }

private:
    friend class KVNLogger;

    struct Entry
    {
        int id;
        Handler handler;
    };

    /// A copy: a handler may itself log, add or remove.
    std::vector<Entry> CurrentHandlers()
    {
        std::lock_guard lock(mutex);
        return handlers;
    }

    std::mutex mutex;
    std::vector<Entry> handlers;
    int lastId = 0;
};

/// A caught exception together with where it was caught and what was going on.
class KVNDetailedException : public std::exception
{
public:
    KVNDetailedException(std::string_view name, std::string_view reason, const std::exception& original);

    const char* what() const noexcept override { return message.c_str(); }
    /// Valid while the exception is being logged.
    const std::exception& originalException() const { return original; }

private:
    const std::exception& original;
    std::string message;
};

/// Where the game reports trouble: to the developers' console, and to the sinks that forward it to the crash reports.
/// Never fails, and may be called from any thread. An error that comes again and again is only counted
/// (`RateLimited`).
///
/// Engine and device write to `Console`, everybody above them here. To catch, log and go on, use `Guarded`.
class KVNLogger
{
public:
    /// For those who keep a history of the log, which this class doesn't.
    enum class LogType
    {
        Log = 2,
        Warning = 4,
        Error = 8,
        All = 255
    };
    struct LogHistoryItem
    {
        LogType type = LogType::Log;
        std::string message;
    };

    /// The text is taken as it stands, braces and all.
    static void LogError(std::string_view text);
    template <class... Arguments>
    static void LogErrorFormat(std::string_view pattern, const Arguments&... arguments)
    {
        LogError(FormatText(pattern, arguments...));
    }
    /// For what must not be.
    template <class... Arguments>
    static void FailFormat(std::string_view pattern, const Arguments&... arguments)
    {
        LogErrorFormat(pattern, arguments...);
    }
    /// Reaches the warning sink only, not the console.
    static void LogWarning(std::string_view text);
    static void LogException(const std::exception& problem);
    static void LogExceptionWithDetails(std::string_view name, std::string_view reason, const std::exception& problem);
    /// For one that the engine has stopped and written to the console: the sinks hear of it too.
    static void PassOnException(std::string_view where, const std::exception& problem);

    static KVNLogSink<std::string>& onErrorLogged();
    static KVNLogSink<std::string>& onWarningLogged();
    static KVNLogSink<std::exception>& onExceptionLogged();

private:
    static bool TellError(std::string text);
};

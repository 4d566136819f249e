#pragma once

#include <functional>
#include <string>
#include <string_view>

/// Where the program speaks to its developers: standard error, and whoever listens. May be used from any thread.
class Console
{
public:
    enum class Level
    {
        Info,
        Warning,
        Error
    };
    using Listener = std::function<void(Level, std::string_view text)>;

    static void Info(std::string_view text) { Write(Level::Info, text); }
    static void Warning(std::string_view text) { Write(Level::Warning, text); }
    static void Error(std::string_view text) { Write(Level::Error, text); }

    /// Replaces the listener; an empty one ends the listening. It is called on the thread that writes.
    static void Listen(Listener listener);
    /// Whether lines also go to standard error. Tests that expect trouble keep it quiet.
    static void SetPrinting(bool on);

private:
    static void Write(Level level, std::string_view text);
};

#pragma once

#include <exception>
#include <functional>
#include <string>
#include <string_view>
#include <utility>

/// The full name of the exception's own class.
std::string TypeName(const std::exception& problem);

/// Tells developers of an exception that was stopped at a boundary: in full the first time, then only now and then
/// as a count, since a broken frame hook fails sixty times a second.
void ReportException(std::string_view where, const std::exception& problem);

/// Also tells the game, which may pass it on. It hears every exception.
using ExceptionReporter = std::function<void(std::string_view where, const std::exception& problem)>;
void SetExceptionReporter(ExceptionReporter reporter);

/// Runs what belongs to somebody else. Whatever leaves it is reported, and we go on; the answer tells whether it ended
/// well.
template <class Work>
bool Guarded(std::string_view where, Work&& work)
{
    try
    {
        std::forward<Work>(work)();
        return true;
    }
    catch (const std::exception& problem)
    {
        ReportException(where, problem);
    }
    return false;
}

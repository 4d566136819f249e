#pragma once

#include <exception>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>

/// A class's full name as the code spells it.
std::string TypeName(const std::type_info& type);
std::string TypeName(const std::exception& problem);

/// The log's rate limit. Counts how often an error of that wording has come, since what fails in a frame fails sixty
/// times a second. Gives the text the first time, the text with its count the 10th, 100th ... time, and nothing in
/// between.
std::optional<std::string> RateLimited(std::string text);
/// Whatever comes next is told as if it were new.
void ResetLogRateLimit();

/// An error for the console, within the rate limit. Answers whether it was written.
bool ReportError(std::string text);
/// The same for an exception that was stopped at a boundary; the first time with the calls that led to it. It never
/// throws itself.
void ReportException(std::string_view where, const std::exception& problem);

/// Also tells the game of the exceptions that are reported, which may pass them on.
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

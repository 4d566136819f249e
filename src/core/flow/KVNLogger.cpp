/*
 * Spreads errors, warnings and exceptions to the handlers of three sinks. Logged errors and
 * exceptions first pass a rate limit, then go to the console and the error sink; exceptions reach
 * their own sink last. Warnings and passed-on exceptions skip both the limit and the console.
 */
#include "core/flow/KVNLogger.h"

#include "engine/basics/Console.h"
#include "engine/basics/Guard.h"
#include "engine/basics/StackTrace.h"

namespace
{
template <class Handlers, class Message>
void TellEach(const Handlers& handlers, const Message& message)
{
    for (const auto& entry : handlers)
    {
        // Logging must not fail, least of all while somebody handles another failure.
        try
        {
            entry.handler(message);
        }
        catch (const std::exception& problem)
        {
            // Straight to the console, since `LogError` would call a failing error handler again.
            Console::Error(std::string("A log handler failed: ") + problem.what());
        }
    }
}
}  // namespace

KVNDetailedException::KVNDetailedException(
    std::string_view name, std::string_view reason, const std::exception& original)
    : original(original),
      message(FormatText("{0} : {1} : {2} : {3}", TypeName(original), original.what(), name, reason))
{
}

// False when the rate limit holds the text back; callers then leave out the exception handlers
// too.
bool KVNLogger::TellError(std::string text)
{
    const std::optional<std::string> told = RateLimited(std::move(text));
    if (!told)
        return false;
    Console::Error(*told);
    TellEach(onErrorLogged().CurrentHandlers(), "[ZQError] " + *told);
    return true;
}

void KVNLogger::LogError(std::string_view text)
{
    TellError(std::string(text));
}

void KVNLogger::LogWarning(std::string_view text)
{
    TellEach(onWarningLogged().CurrentHandlers(), std::string(text));
}

void KVNLogger::LogException(const std::exception& problem)
{
    if (TellError(FormatText("[ZQException] {0}:\n{1}\n{2}", TypeName(problem), problem.what(), StackTraceOf(problem))))
        TellEach(onExceptionLogged().CurrentHandlers(), problem);
}

void KVNLogger::LogExceptionWithDetails(std::string_view name, std::string_view reason, const std::exception& problem)
{
    if (TellError(FormatText("[ZQException] {0} : {1}:\n{2} : {3}\n{4}", name, reason, TypeName(problem),
            problem.what(), StackTraceOf(problem))))
        TellEach(onExceptionLogged().CurrentHandlers(), KVNDetailedException(name, reason, problem));
}

void KVNLogger::PassOnException(std::string_view where, const std::exception& problem)
{
    // Bypasses `TellError`, so it writes both prefixes itself, and handlers see the same beginning
    // as after `LogException`.
    const std::string text = FormatText("[ZQError] [ZQException] {0}:\n{1} : {2}\n{3}", where, TypeName(problem),
        problem.what(), StackTraceOf(problem));
    TellEach(onErrorLogged().CurrentHandlers(), text);

    constexpr std::string_view BETWEEN = " : ";  // "name : reason"
    const std::size_t middle = where.find(BETWEEN);
    // Only the first separator splits: "Save : disk : full" gives the name "Save" and the reason
    // "disk : full". Without one, handlers get the problem itself.
    if (middle == std::string_view::npos)
        return TellEach(onExceptionLogged().CurrentHandlers(), problem);
    TellEach(onExceptionLogged().CurrentHandlers(),
        KVNDetailedException(where.substr(0, middle), where.substr(middle + BETWEEN.size()), problem));
}

// Used before the first and after the last global object, hence never destroyed.

KVNLogSink<std::string>& KVNLogger::onErrorLogged()
{
    // The static is only a reference, so no destructor runs at exit.
    static auto& sink = *new KVNLogSink<std::string>;
    return sink;
}

KVNLogSink<std::string>& KVNLogger::onWarningLogged()
{
    static auto& sink = *new KVNLogSink<std::string>;
    return sink;
}

KVNLogSink<std::exception>& KVNLogger::onExceptionLogged()
{
    static auto& sink = *new KVNLogSink<std::exception>;
    return sink;
}

/*
 * Reports errors without flooding the console. ReportError and ReportException pass their text
 * through RateLimited, which counts it by its exact wording, and write only what comes back.
 * ReportException then hands the exception to the reporter. One mutex guards counts and reporter,
 * and it is released before either the console or the reporter is called.
 */
#include "engine/basics/Guard.h"

#include <cstdio>
#include <map>
#include <mutex>
#include <string>
#include <typeinfo>

#include <cxxabi.h>

#include "engine/basics/Console.h"
#include "engine/basics/StackTrace.h"

namespace
{
struct Reports
{
    std::mutex mutex;
    std::map<std::string, long, std::less<>> counts;
    ExceptionReporter reporter;
};

Reports& reports()
{
    static Reports& instance = *new Reports;
    return instance;
}

// 1000 shrinks to 1 and passes; 120 stops at 12.
bool IsPowerOfTen(long count)
{
    while (count >= 10 && count % 10 == 0)
        count /= 10;
    return count == 1;
}
}  // namespace

std::string TypeName(const std::type_info& type)
{
    int status = 0;
    // The name is allocated with malloc, so it is freed below; free also takes the null of a
    // failure.
    char* name = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    std::string text = status == 0 ? name : type.name();
    std::free(name);
    return text;
}

std::string TypeName(const std::exception& problem)
{
    return TypeName(typeid(problem));
}

std::optional<std::string> RateLimited(std::string text)
{
    constexpr std::size_t MOST_WORDINGS = 1000;
    std::lock_guard lock(reports().mutex);
    // Wordings with changing numbers would otherwise fill the map without end. After clearing,
    // known ones count as new.
    if (reports().counts.size() >= MOST_WORDINGS)
        reports().counts.clear();
    const long count = ++reports().counts[text];
    if (!IsPowerOfTen(count))
        return std::nullopt;
    return count == 1 ? text : text + " (" + std::to_string(count) + " times)";
}

void ResetLogRateLimit()
{
    std::lock_guard lock(reports().mutex);
    reports().counts.clear();
}

bool ReportError(std::string text)
{
    const std::optional<std::string> told = RateLimited(std::move(text));
    if (told)
        Console::Error(*told);
    return told.has_value();
}

void ReportException(std::string_view where, const std::exception& problem)
try
{
    const std::string text = std::string(where) + ": " + TypeName(problem) + ": " + problem.what();
    std::optional<std::string> told = RateLimited(text);
    // In between, the reporter isn't called either.
    if (!told)
        return;
    const std::string trace = StackTraceOf(problem);
    // They are equal only the first time, since later texts carry a count.
    if (told == text && !trace.empty())
        *told += "\n" + trace;
    Console::Error(*told);

    std::unique_lock lock(reports().mutex);
    const ExceptionReporter reporter = reports().reporter;
    lock.unlock();
    if (reporter)
        reporter(where, problem);
}
catch (const std::exception&)
{
    // Most likely there is no memory, so this takes none.
    std::fprintf(stderr, "error: %.*s: %s. The report of it failed, too\n", static_cast<int>(where.size()),
        where.data(), problem.what());
}

void SetExceptionReporter(ExceptionReporter reporter)
{
    std::lock_guard lock(reports().mutex);
    reports().reporter = std::move(reporter);
}

#include "engine/basics/Guard.h"

#include <map>
#include <mutex>
#include <string>
#include <typeinfo>

#include <cxxabi.h>

#include "engine/basics/Console.h"

namespace
{
struct State
{
    std::mutex mutex;
    std::map<std::string, int, std::less<>> counts;
    ExceptionReporter reporter;
};

State& state()
{
    static State& instance = *new State;
    return instance;
}

bool IsPowerOfTen(int count)
{
    while (count >= 10 && count % 10 == 0)
        count /= 10;
    return count == 1;
}
}  // namespace

std::string TypeName(const std::exception& problem)
{
    int status = 0;
    char* name = abi::__cxa_demangle(typeid(problem).name(), nullptr, nullptr, &status);
    std::string text = status == 0 ? name : typeid(problem).name();
    std::free(name);
    return text;
}

void ReportException(std::string_view where, const std::exception& problem)
{
    const std::string text = std::string(where) + ": " + TypeName(problem) + ": " + problem.what();
    int count;
    ExceptionReporter reporter;
    {
        std::lock_guard lock(state().mutex);
        count = ++state().counts[text];
        reporter = state().reporter;
    }
    if (count == 1)
        Console::Error(text);
    else if (IsPowerOfTen(count))
        Console::Error(text + " (" + std::to_string(count) + " times)");
    if (reporter)
        reporter(where, problem);
}

void SetExceptionReporter(ExceptionReporter reporter)
{
    std::lock_guard lock(state().mutex);
    state().reporter = std::move(reporter);
}

#include "engine/basics/StackTrace.h"

#include <array>
#include <cstdlib>
#include <memory>
#include <typeinfo>

#include <execinfo.h>

namespace
{
struct Throw
{
    const void* object = nullptr;
    const std::type_info* type = nullptr;
    std::array<void*, 12> calls;
    int numCalls = 0;
};

thread_local Throw lastThrow;
}  // namespace

// The linker sends every `throw` of ours through here (--wrap in CMakeLists.txt): a handler runs too late to see the
// stack.
extern "C" [[noreturn]] void __real___cxa_throw(void* object, std::type_info* type, void (*destroy)(void*));
extern "C" [[noreturn]] void __wrap___cxa_throw(void* object, std::type_info* type, void (*destroy)(void*))
{
    lastThrow.object = object;
    lastThrow.type = type;
    lastThrow.numCalls = ::backtrace(lastThrow.calls.data(), static_cast<int>(lastThrow.calls.size()));
    __real___cxa_throw(object, type, destroy);
}

std::string StackTraceOf(const std::exception& problem)
{
    if (lastThrow.object != dynamic_cast<const void*>(&problem) || *lastThrow.type != typeid(problem))
        return {};
    const std::unique_ptr<char*, void (*)(void*)> names(
        ::backtrace_symbols(lastThrow.calls.data(), lastThrow.numCalls), std::free);
    std::string trace;
    for (int call = 1; names && call < lastThrow.numCalls; ++call)
        trace += std::string("  at ") + names.get()[call] + "\n";
    return trace;
}

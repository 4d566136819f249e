#include "engine/basics/StackTrace.h"

#include <array>
#include <cstdlib>
#include <memory>
#include <typeinfo>

#include <dlfcn.h>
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

// Every `throw` of the program comes through here, those of the C++ library too, since a program's own function stands
// before that of a library: a handler runs too late to see the stack. The compiler has a declaration of its own that
// ours can't match, hence the other name. It is weak for who links the C++ library statically: there the library's own
// function takes its place, and errors come without their calls.
[[noreturn, gnu::weak]] void RememberAndThrow(void* object, std::type_info* type, void (*destroy)(void*)) asm(
    "__cxa_throw");
void RememberAndThrow(void* object, std::type_info* type, void (*destroy)(void*))
{
    static const auto next = reinterpret_cast<decltype(&RememberAndThrow)>(::dlsym(RTLD_NEXT, "__cxa_throw"));
    lastThrow.object = object;
    lastThrow.type = type;
    lastThrow.numCalls = ::backtrace(lastThrow.calls.data(), static_cast<int>(lastThrow.calls.size()));
    next(object, type, destroy);
    std::abort();  // it never comes back
}

std::string StackTraceOf(const std::exception& problem)
{
    if (lastThrow.object != dynamic_cast<const void*>(&problem) || *lastThrow.type != typeid(problem))
        return {};
    const std::unique_ptr<char*, void (*)(void*)> names(
        ::backtrace_symbols(lastThrow.calls.data(), lastThrow.numCalls), std::free);
    std::string trace;
    for (int call = 1; names && call < lastThrow.numCalls; ++call)
        trace += std::string(trace.empty() ? "  at " : "\n  at ") + names.get()[call];
    return trace;
}

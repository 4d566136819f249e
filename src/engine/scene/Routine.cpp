/*
 * Lets a coroutine go on once its wait is over and passes its exception to the caller.
 */
#include "engine/scene/Routine.h"

void Routine::Step(float deltaTime)
{
    if (handle.done())
        return;
    auto& promise = handle.promise();
    if (promise.canGoOn && !promise.canGoOn(deltaTime))
        return;
    promise.canGoOn = nullptr;
    handle.resume();
    if (promise.problem)
        std::rethrow_exception(std::exchange(promise.problem, nullptr));
}

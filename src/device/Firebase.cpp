/*
 * Answers "Available" in the next frame, not within the call itself.
 */
#include "device/Firebase.h"

#include "engine/Engine.h"

void Firebase::CheckAndFixDependencies(std::function<void(std::string status)> answer)
{
    Engine::instance().CallNextFrame([answer = std::move(answer)] { answer("Available"); });
}

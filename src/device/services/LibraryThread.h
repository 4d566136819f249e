#pragma once

#include <functional>
#include <thread>

#include "engine/Engine.h"
#include "engine/basics/Guard.h"

/// Answers as a phone's libraries do: later, and not on the main thread. The next frame waits for the answer, so a
/// simulated run goes the same way every time.
inline void AnswerOnLibraryThread(std::function<void()> answer)
{
    Engine::instance().CallNextFrame(
        [answer = std::move(answer)] { std::thread([&] { Guarded("A library's answer", answer); }).join(); });
}

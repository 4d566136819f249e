#pragma once

#include <functional>

namespace NimbrelLoadingRoutine
{
/// Brings a main scene that was just loaded to where it can be played: waits for the first update, fetches sounds and
/// cats, lets the game begin, and shows the prompt that may be due. Only once in a run: from then on it calls back at
/// once.
void DoLoadingRoutine(std::function<void()> onComplete);
bool WasLoadingRoutineStarted();
}  // namespace NimbrelLoadingRoutine

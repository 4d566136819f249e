#pragma once

#include <functional>

namespace NimbrelLoadingRoutine
{
/// Brings a main scene that was just loaded to where it can be played: waits for the first update, fetches sounds and
/// cats, lets the game begin, and shows the prompt that may be due.
void DoLoadingRoutine(std::function<void()> onComplete);
}  // namespace NimbrelLoadingRoutine

/*
 * Report queues keystrokes while somebody has the focus, and TakeKeystrokes empties the queue.
 */
#include "engine/system/Keyboard.h"

#include <utility>

#include "engine/Engine.h"

Keyboard& Keyboard::instance()
{
    return Engine::instance().Service<Keyboard>();
}

void Keyboard::SetFocus(const Referable* owner)
{
    // A new owner must not receive what was typed for the old one.
    if (focus != owner)
        waiting.clear();
    focus = owner;
}

std::vector<Keystroke> Keyboard::TakeKeystrokes()
{
    return std::exchange(waiting, {});
}

void Keyboard::Report(Keystroke keystroke)
{
    if (isWanted())
        waiting.push_back(std::move(keystroke));
}

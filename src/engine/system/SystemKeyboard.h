#pragma once

struct SDL_Window;
union SDL_Event;

/// Feeds `Keyboard` from the system. Letters come as the system's layout and input method make them, not by their keys.
namespace SystemKeyboard
{
/// Switches text input on and off with the focus, which raises and lowers a phone's keyboard. The window may be null.
void FollowFocus(SDL_Window* window);
/// True when the event was typing, and so means nothing else.
bool HandleEvent(const SDL_Event& event);
}  // namespace SystemKeyboard

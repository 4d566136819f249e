#pragma once

#include <optional>

#include "engine/basics/Values.h"

struct SDL_SysWMEvent;
struct SDL_Window;

/// The size that an X11 desktop has given the window, when the event tells one. A desktop may refuse the size that it
/// is asked for, as it does where it tiles windows; SDL doesn't notice, and believes that the window has it.
std::optional<Vector2Int> GrantedSize(const SDL_SysWMEvent& event, SDL_Window* window);

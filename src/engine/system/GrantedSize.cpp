/*
 * Takes the size from X11's ConfigureNotify message for this very window; all else yields nothing.
 */
#include "engine/system/GrantedSize.h"

#include <SDL.h>
#include <SDL_syswm.h>

std::optional<Vector2Int> GrantedSize(const SDL_SysWMEvent& event, SDL_Window* window)
{
    SDL_SysWMinfo info{};
    // SDL refuses to fill in the info unless the version is set.
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11)
        return {};
    const XEvent& message = event.msg->msg.x11.event;
    if (message.type != ConfigureNotify || message.xconfigure.window != info.info.x11.window)
        return {};
    return Vector2Int(message.xconfigure.width, message.xconfigure.height);
}

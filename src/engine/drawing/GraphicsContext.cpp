#include "engine/drawing/GraphicsContext.h"

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

#include <SDL.h>

namespace
{
void Expect(bool success, const char* what)
{
    if (!success)
        throw std::runtime_error(std::string(what) + ": " + SDL_GetError());
}

/// Smaller when the desktop has no room for it.
Vector2Int FitToDesktop(Vector2Int size)
{
    SDL_Rect desktop;
    if (SDL_GetDisplayUsableBounds(0, &desktop) != 0)
        return size;
    const Vector2 scale = Vector2(desktop.w, desktop.h) * 0.9f / Vector2(size);
    return Vector2(size) * std::min({scale.x, scale.y, 1.0f});
}
}  // namespace

bool GraphicsContext::HasDisplay()
{
    const auto isSet = [](const char* variable)
    {
        const char* value = std::getenv(variable);
        return value && *value;
    };
    const char* driver = std::getenv("SDL_VIDEODRIVER");
    return (isSet("DISPLAY") || isSet("WAYLAND_DISPLAY")) && !(driver && std::string(driver) == "offscreen");
}

GraphicsContext::GraphicsContext(const std::string& title, Vector2Int size, bool isVisible) : isVisible(isVisible)
{
    SDL_SetHint(SDL_HINT_VIDEODRIVER, isVisible ? nullptr : "offscreen");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // a finger must not come twice
    Expect(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0, "There is no display");
    SDL_EnableScreenSaver();

    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    const std::uint32_t flags = SDL_WINDOW_OPENGL | (isVisible ? SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI
                                                               : static_cast<std::uint32_t>(SDL_WINDOW_HIDDEN));
    if (isVisible)
        size = FitToDesktop(size);
    _window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y, flags);
    Expect(_window, "There is no window");
    context = SDL_GL_CreateContext(_window);
    Expect(context, "There is no OpenGL ES 3");
    // The frame loop keeps the time itself; waiting for the display as well would make frames late now and then.
    SDL_GL_SetSwapInterval(0);
}

GraphicsContext& GraphicsContext::Unseen()
{
    static GraphicsContext& unseen = *new GraphicsContext("", {1, 1}, /*isVisible*/ false);
    return unseen;
}

GraphicsContext::~GraphicsContext()
{
    SDL_GL_DeleteContext(context);
    SDL_DestroyWindow(_window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

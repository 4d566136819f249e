#include "engine/drawing/GraphicsContext.h"

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

#include <SDL.h>
#include <epoxy/gl.h>

#include "engine/basics/Console.h"

namespace
{
void Expect(bool success, const char* what)
{
    if (!success)
        throw std::runtime_error(std::string(what) + ": " + SDL_GetError());
}

/// Smaller when the desktop has no room for it, also once it is turned upright.
Vector2Int FitToDesktop(Vector2Int size)
{
    SDL_Rect desktop;
    if (SDL_GetDisplayUsableBounds(0, &desktop) != 0)
        return size;
    const Vector2 needed(size.x, std::max(size.x, size.y));
    const Vector2 scale = Vector2(desktop.w, desktop.h) * 0.9f / needed;
    return Vector2(size) * std::min({scale.x, scale.y, 1.0f});
}

constexpr std::uint32_t WINDOW_FLAGS = SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;

bool IsSet(const char* variable)
{
    const char* value = std::getenv(variable);
    return value && *value;
}

/// The variables may name a display that nobody answers. SDL then takes a driver without one, and doesn't say so.
bool ConnectToDisplay()
{
    if (!IsSet("DISPLAY") && !IsSet("WAYLAND_DISPLAY"))
        return false;
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        return false;
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    if (driver == "x11" || driver == "wayland")
        return true;  // and stay connected: to do it once more takes long
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return false;
}

/// Only under X11 has a window a surface in plain memory; elsewhere SDL would emulate one with OpenGL.
bool IsSoftwareDriverUnderX11()
{
    return SDL_GetCurrentVideoDriver() == std::string_view("x11") && GraphicsContext::IsSoftwareDriver();
}

/// An old card may lack OpenGL ES 3, and an X server GLX. Mesa needs neither, when it learns that before it connects.
void GiveUpGraphicsCard()
{
    while (SDL_WasInit(SDL_INIT_VIDEO))
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    setenv("LIBGL_ALWAYS_SOFTWARE", "1", /*overwrite*/ 1);
}
}  // namespace

bool GraphicsContext::IsSoftwareDriver()
{
    const std::string_view driver = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    return driver.starts_with("llvmpipe") || driver.starts_with("softpipe");
}

bool GraphicsContext::HasDisplay()
{
    static const bool hasDisplay = ConnectToDisplay();
    return hasDisplay;
}

GraphicsContext::GraphicsContext(const std::string& title, Vector2Int size, bool isVisible)
{
    // For every dirty rectangle, a software driver wakes all its threads. More than two cost more than they bring.
    setenv("LP_NUM_THREADS", "2", /*overwrite*/ 0);
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");        // a finger must not come twice
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the click that brings the game to the front counts
    if (!isVisible)
    {
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
        // SDL makes Ctrl-C an event, which nobody reads without a window.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    }
    try
    {
        Open(title, size, isVisible);
    }
    catch (const std::exception& problem)
    {
        Console::Warning(std::string(problem.what()) + ". Now the processor paints.");
        GiveUpGraphicsCard();
        Open(title, size, isVisible);
        unsetenv("LIBGL_ALWAYS_SOFTWARE");  // a browser that the game opens may do better
    }
}

void GraphicsContext::Open(const std::string& title, Vector2Int size, bool isVisible)
{
    Expect(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0, "There is no display");
    SDL_EnableScreenSaver();

    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    // Under Wayland, the desktop finds a place for the size with which a window is made.
    const Vector2Int windowSize = isVisible ? FitToDesktop(size) : Vector2Int(1);
    contextWindow = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, windowSize.x,
        windowSize.y, WINDOW_FLAGS | SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
    Expect(contextWindow, "There is no window");
    context = SDL_GL_CreateContext(contextWindow);
    Expect(context, "There is no OpenGL ES 3");
    // The frame loop keeps the time itself; waiting for the display as well would make frames late now and then.
    SDL_GL_SetSwapInterval(0);
    if (isVisible)
        ShowWindow(title, windowSize);
}

void GraphicsContext::ShowWindow(const std::string& title, Vector2Int size)
{
    if (IsSoftwareDriverUnderX11())
    {
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
        _window = SDL_CreateWindow(
            title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y, WINDOW_FLAGS);
        return Expect(_window, "There is no window");
    }
    _window = contextWindow;
    SDL_ShowWindow(_window);
}

GraphicsContext& GraphicsContext::Headless()
{
    static GraphicsContext& headless = *new GraphicsContext("", {1, 1}, /*isVisible*/ false);
    return headless;
}

GraphicsContext::~GraphicsContext()
{
    SDL_GL_DeleteContext(context);
    if (usesWindowSurface())
        SDL_DestroyWindow(_window);
    SDL_DestroyWindow(contextWindow);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

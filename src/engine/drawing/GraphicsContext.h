#pragma once

#include <string>

#include "engine/basics/Values.h"

struct SDL_Window;

/// A desktop window with the OpenGL ES 3 context that a renderer needs, current for as long as it lives. Without a
/// display it is the same, headless.
class GraphicsContext
{
public:
    /// A visible one is made smaller when the desktop has no room for it. Throws when the machine has no OpenGL ES 3.
    GraphicsContext(const std::string& title, Vector2Int size, bool isVisible);
    ~GraphicsContext();
    GraphicsContext(const GraphicsContext&) = delete;

    /// The headless one that all off-screen players of a process share. It is never closed: starting takes a tenth of a
    /// second, and the driver loses memory when it is unloaded.
    static GraphicsContext& Headless();

    /// Null when it can't be seen.
    SDL_Window* window() const { return _window; }
    /// A software driver sends the whole window for every swap. Then the window is one without OpenGL, and its surface
    /// takes just what has changed: see `SurfacePresenter`.
    bool usesWindowSurface() const { return _window && _window != contextWindow; }

    static bool HasDisplay();
    /// Whether the processor paints what the current context is told.
    static bool IsSoftwareDriver();

private:
    void Open(const std::string& title, Vector2Int size, bool isVisible);
    void ShowWindow(const std::string& title, Vector2Int size);

    SDL_Window *contextWindow = nullptr, *_window = nullptr;
    void* context = nullptr;
};

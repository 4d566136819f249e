#pragma once

#include <map>
#include <optional>
#include <string>

#include <SDL.h>

#include "engine/drawing/GraphicsContext.h"
#include "engine/scene/Event.h"
#include "engine/sound/AudioOutput.h"
#include "engine/system/Screen.h"
#include "engine/system/SurfacePresenter.h"

class Engine;
struct Pixels;

/// A window of the desktop that simulates a phone: it shows the screen's picture, a mouse is a finger and its wheel
/// scrolls, Escape is the back key, the arrow keys turn the device. The window follows the screen when the game turns
/// it and the desktop allows it, and the screen follows the window when the player resizes it, always pixel for pixel.
///
/// Without a display it works all the same, headless, with as many pixels as the device has.
class Window
{
public:
    Window(Engine& engine, const Screen::Facts& device, const std::string& title);
    ~Window();
    Window(const Window&) = delete;

    /// Turns frames at the engine's target rate until the program ends.
    void Run();
    /// One frame with all that belongs to it, and the wait for the next.
    void RunFrame();

    void SetTitle(const std::string& title);
    /// Its middle, where it is no square.
    void SetIcon(const Pixels& picture);

    /// In a window of its own; returns once the player has closed it.
    static void ShowMessage(const std::string& title, const std::string& text);

private:
    void HandleEvents();
    void HandleWindowEvent(const SDL_WindowEvent& event);
    void HandleKey(const SDL_KeyboardEvent& event);
    void MakeUpForMissedPress(int x, int y);
    void HandleWheel(const SDL_MouseWheelEvent& event);
    void HandleTouch(const SDL_TouchFingerEvent& event);
    void WaitForNextFrame();
    void Present();
    void GoToBackground();
    void SetPaused(bool isPaused);

    void TurnDevice(int quarters);
    void FollowScreen();
    void FollowWindow();
    /// As large as the window has room for it, between black bars where the game or the player holds it otherwise.
    void FillWindow();
    /// The desktop may have refused the size that the window asked for.
    void AcceptGrantedSize();
    Vector2Int PixelSize() const;
    /// From a part of the window, 0 to 1 from its upper left, to the screen's pixels.
    Vector2 ToScreen(Vector2 part) const;
    Vector2 MousePlace(int x, int y) const;

    Engine& engine;
    Screen::Facts device;
    GraphicsContext graphics;
    SurfacePresenter surfacePresenter;
    AudioOutput audioOutput;
    Subscription screenSubscription, backgroundSubscription;
    std::map<SDL_FingerID, int> fingers;
    double nextFrameTime = 0;
    Vector2Int presentedSize{0};
    bool isPictureLost = true;
    /// The window was hidden with the button down. SDL never saw it come up, and will keep the next press from us.
    bool willMissPress = false;
    bool isFollowingWindow = false;
};

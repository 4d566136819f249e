#include "engine/system/Window.h"

#include <algorithm>
#include <array>

#include "engine/Engine.h"
#include "engine/drawing/Renderer.h"
#include "engine/pictures/Pixels.h"
#include "engine/system/GrantedSize.h"
#include "engine/system/SystemKeyboard.h"

namespace
{
constexpr int MOUSE = 0;  // real fingers count from 1
constexpr double SHORTEST_FRAME = 1.0 / 60;

/// The largest size of the shape that has room there.
Vector2Int FitInto(Vector2Int room, Vector2 shape)
{
    const Vector2 scale = Vector2(room) / shape;
    return glm::max(Vector2Int(shape * std::min(scale.x, scale.y)), Vector2Int(1));
}

/// Where the picture in the window may lie, clear of panels and with the window's title in sight.
SDL_Rect DesktopFor(SDL_Window* window)
{
    SDL_Rect desktop{};
    SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window), &desktop);
    int top = 0, left = 0, bottom = 0, right = 0;
    SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
    return {desktop.x + left, desktop.y + top, desktop.w - left - right, desktop.h - top - bottom};
}

/// Between the shapes of a small tablet and a long phone, upright.
Vector2Int LargestScreenIn(Vector2Int room)
{
    const float shape = static_cast<float>(room.y) / static_cast<float>(room.x);
    const float possible = std::clamp(shape, 4 / 3.0f, 2.4f);
    return shape == possible ? room : FitInto(room, {1, possible});
}

/// The same device with other pixels: it keeps its size in inches.
Screen::Facts WithPixels(const Screen::Facts& device, Vector2Int uprightSize)
{
    const float scale = static_cast<float>(uprightSize.x) / static_cast<float>(device.width);
    const auto scaled = [&](int length) { return static_cast<int>(static_cast<float>(length) * scale); };
    return {
        uprightSize.x, uprightSize.y, device.dotsPerInch * scale, scaled(device.topInset), scaled(device.bottomInset)};
}

bool IsWide(Vector2Int size)
{
    return size.x > size.y;
}

Vector2Int Turned(Vector2Int size)
{
    return {size.y, size.x};
}

/// As the screen is held.
Vector2Int SizeOf(const Screen::Facts& device, const Screen& screen)
{
    const Vector2Int upright(device.width, device.height);
    return IsWide({screen.width(), screen.height()}) ? Turned(upright) : upright;
}
}  // namespace

Window::Window(Engine& engine, const Screen::Facts& device, const std::string& title)
    : engine(engine), device(device), graphics(title, SizeOf(device, engine.screen()), GraphicsContext::HasDisplay()),
      audioOutput(engine.mixer())
{
    engine.SetRenderer(std::make_unique<Renderer>());
    engine.screen().BecomeDevice(device);
    if (graphics.window())
        FollowWindow();
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);  // for GrantedSize
    screenSubscription = engine.screen().onResized.Subscribe([this] { FollowScreen(); });
    backgroundSubscription = engine.application().onGoToBackground.Subscribe([this] { GoToBackground(); });
}

Window::~Window()
{
    engine.SetRenderer(nullptr);  // it needs our context to tidy up
}

void Window::Run()
{
    while (!engine.application().wantsToQuit())
        RunFrame();
    engine.Quit();
}

void Window::RunFrame()
{
    HandleEvents();
    if (engine.isPaused())
    {
        if (!engine.application().wantsToQuit())
            SDL_WaitEventTimeout(nullptr, 1000);
        return;
    }
    engine.RunFrame();
    audioOutput.Update(engine.deltaTime());
    Present();
    WaitForNextFrame();
}

void Window::SetTitle(const std::string& title)
{
    SDL_SetWindowTitle(graphics.window(), title.c_str());
}

void Window::SetIcon(const Pixels& picture)
{
    const int size = std::min(picture.width, picture.height);
    const std::uint8_t* corner = picture.At((picture.width - size) / 2, (picture.height - size) / 2);
    SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormatFrom(
        const_cast<std::uint8_t*>(corner), size, size, 32, picture.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(graphics.window(), icon);
    SDL_FreeSurface(icon);
}

void Window::ShowMessage(const std::string& title, const std::string& text)
{
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title.c_str(), text.c_str(), nullptr);
}

void Window::WaitForNextFrame()
{
    const double now = engine.clock().Now();
    nextFrameTime = std::max(nextFrameTime + 1.0 / std::max(engine.targetFrameRate, 1), now);
    const double wait = nextFrameTime - now;
    // At a low rate a finger doesn't wait for the frame, the frame comes to the finger. Off screen there are none, and
    // SDL would not sleep but look for them all the time.
    if (wait > SHORTEST_FRAME && graphics.window() && SDL_WaitEventTimeout(nullptr, static_cast<int>(wait * 1000)))
        nextFrameTime = std::max(now + SHORTEST_FRAME, engine.clock().Now());
    if (const double left = nextFrameTime - engine.clock().Now(); left > 0.001)
        engine.clock().Sleep(left);
}

void Window::Present()
{
    if (!graphics.window() || !(engine.hasPictureChanged() || isPictureLost))
        return;
    const Vector2Int size = engine.renderer()->pictureSize();
    const bool isResized = std::exchange(presentedSize, size) != size;
    const bool isWhole = std::exchange(isPictureLost, false) || isResized;
    if (graphics.usesWindowSurface())
        return surfacePresenter.Present(*graphics.window(), *engine.renderer(), size, isWhole);
    engine.renderer()->Present(PixelSize());
    SDL_GL_SwapWindow(graphics.window());
}

void Window::GoToBackground()
{
    // Nobody could bring a headless program back.
    if (!graphics.window())
        return engine.application().Quit();
    SDL_MinimizeWindow(graphics.window());
    // Wayland, alone, never tells that this has happened.
    if (SDL_GetCurrentVideoDriver() != std::string_view("wayland"))
        return;
    SDL_Event minimized{.type = SDL_WINDOWEVENT};
    minimized.window.windowID = SDL_GetWindowID(graphics.window());
    minimized.window.event = SDL_WINDOWEVENT_MINIMIZED;
    SDL_PushEvent(&minimized);
}

void Window::SetPaused(bool isPaused)
{
    engine.SetPaused(isPaused);
    audioOutput.SetPaused(isPaused);
    // Only for GrantedSize. They tell of the mouse in other windows, too, for which nobody should wake while paused.
    SDL_EventState(SDL_SYSWMEVENT, isPaused ? SDL_IGNORE : SDL_ENABLE);
}

void Window::HandleEvents()
{
    SystemKeyboard::FollowFocus(graphics.window());
    AcceptGrantedSize();
    SDL_Event event;
    while (SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT) > 0)
    {
        // Nobody touches a window that was minimised: this one came back, or the desktop has left it where it was.
        if (event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_FINGERDOWN)
            SetPaused(false);
        if (SystemKeyboard::HandleEvent(event))
            continue;
        switch (event.type)
        {
        case SDL_QUIT:
            engine.application().Quit();
            break;
        case SDL_AUDIODEVICEREMOVED:
            audioOutput.HandleEvent(event.adevice);
            break;
        case SDL_WINDOWEVENT:
            HandleWindowEvent(event.window);
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            HandleKey(event.key);
            break;
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT)
                engine.input().PressFinger(MOUSE, MousePlace(event.button.x, event.button.y));
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button != SDL_BUTTON_LEFT)
                break;
            MakeUpForMissedPress(event.button.x, event.button.y);
            engine.input().LiftFinger(MOUSE, MousePlace(event.button.x, event.button.y));
            break;
        case SDL_MOUSEMOTION:
            if (willMissPress && SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK)
                MakeUpForMissedPress(event.motion.x, event.motion.y);
            if (event.motion.state & SDL_BUTTON_LMASK)
                engine.input().MoveFinger(MOUSE, MousePlace(event.motion.x, event.motion.y));
            break;
        case SDL_MOUSEWHEEL:
            HandleWheel(event.wheel);
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            HandleTouch(event.tfinger);
            break;
        }
    }
}

void Window::AcceptGrantedSize()
{
    SDL_PumpEvents();
    // Only the last one counts: an earlier one would fight with a player who pulls at the window's edge.
    std::optional<Vector2Int> granted;
    SDL_Event event;
    while (SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_SYSWMEVENT, SDL_SYSWMEVENT) > 0)
        if (const std::optional<Vector2Int> size = GrantedSize(event.syswm, graphics.window()))
            granted = size;

    Vector2Int believed;
    SDL_GetWindowSize(graphics.window(), &believed.x, &believed.y);
    if (!granted || *granted == believed)
        return;
    SDL_SetWindowSize(graphics.window(), granted->x, granted->y);
    FillWindow();
}

void Window::MakeUpForMissedPress(int x, int y)
{
    if (std::exchange(willMissPress, false) && !engine.isPaused())
        engine.input().PressFinger(MOUSE, MousePlace(x, y));
}

void Window::HandleWindowEvent(const SDL_WindowEvent& event)
{
    if (graphics.usesWindowSurface() && event.windowID != SDL_GetWindowID(graphics.window()))
        return;
    switch (event.event)
    {
    case SDL_WINDOWEVENT_CLOSE:  // SDL itself quits only with its last window
        engine.application().Quit();
        break;
    case SDL_WINDOWEVENT_RESIZED:  // by the player or the desktop, not by us
        FollowWindow();
        break;
    case SDL_WINDOWEVENT_SIZE_CHANGED:
        FillWindow();
        isPictureLost = true;
        break;
    case SDL_WINDOWEVENT_EXPOSED:
        isPictureLost = true;
        break;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        SetPaused(false);  // nor does Wayland tell that it was restored
        engine.SetFocus(true);
        break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
        engine.SetFocus(false);
        break;
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN:
        willMissPress = SDL_GetMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK;
        SetPaused(true);
        break;
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_SHOWN:
        SetPaused(false);
        break;
    }
}

void Window::HandleKey(const SDL_KeyboardEvent& event)
{
    const bool isDown = event.type == SDL_KEYDOWN;
    // What is pressed in the background must not count at the return.
    if (event.repeat || (isDown && engine.isPaused()))
        return;
    switch (event.keysym.sym)
    {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
        isDown ? engine.input().PressBackKey() : engine.input().ReleaseBackKey();
        break;
    case SDLK_LEFT:
        if (isDown)
            TurnDevice(1);
        break;
    case SDLK_RIGHT:
        if (isDown)
            TurnDevice(-1);
        break;
    }
}

void Window::HandleWheel(const SDL_MouseWheelEvent& event)
{
    Vector2Int mouse;
    SDL_GetMouseState(&mouse.x, &mouse.y);
    engine.input().TurnWheel({MousePlace(mouse.x, mouse.y), {event.preciseX, event.preciseY}});
}

void Window::HandleTouch(const SDL_TouchFingerEvent& event)
{
    const Vector2 place = ToScreen({event.x, event.y});
    if (event.type == SDL_FINGERDOWN)
    {
        int free = MOUSE + 1;
        while (std::any_of(fingers.begin(), fingers.end(), [&](const auto& finger) { return finger.second == free; }))
            ++free;
        fingers[event.fingerId] = free;
        engine.input().PressFinger(free, place);
        return;
    }
    const auto finger = fingers.find(event.fingerId);
    if (finger == fingers.end())
        return;
    if (event.type == SDL_FINGERMOTION)
    {
        engine.input().MoveFinger(finger->second, place);
        return;
    }
    engine.input().LiftFinger(finger->second, place);
    fingers.erase(finger);
}

void Window::TurnDevice(int quarters)
{
    // Counter-clockwise.
    constexpr std::array order = {ScreenOrientation::Portrait, ScreenOrientation::LandscapeLeft,
        ScreenOrientation::PortraitUpsideDown, ScreenOrientation::LandscapeRight};
    const auto held = std::find(order.begin(), order.end(), engine.screen().held()) - order.begin();
    engine.screen().TurnDevice(order[static_cast<std::size_t>(held + quarters + 4) % 4]);
}

void Window::FollowScreen()
{
    if (isFollowingWindow || !graphics.window())
        return;
    // The picture lay between black bars, and now fills the window again.
    if (IsWide(PixelSize()) == IsWide({engine.screen().width(), engine.screen().height()}))
        return FillWindow();
    // Such a window stays as it is, and would take the size when it is restored.
    if (SDL_GetWindowFlags(graphics.window()) & (SDL_WINDOW_MAXIMIZED | SDL_WINDOW_FULLSCREEN))
        return FillWindow();

    Vector2Int place, points;
    SDL_GetWindowPosition(graphics.window(), &place.x, &place.y);
    SDL_GetWindowSize(graphics.window(), &points.x, &points.y);
    const float pointsPerPixel = static_cast<float>(points.x) / static_cast<float>(PixelSize().x);
    Vector2Int size = Vector2(engine.screen().width(), engine.screen().height()) * pointsPerPixel;
    const SDL_Rect desktop = DesktopFor(graphics.window());
    const Vector2Int first(desktop.x, desktop.y), room(desktop.w, desktop.h);
    if (size.x > room.x || size.y > room.y)
        size = FitInto(room, size);
    SDL_SetWindowSize(graphics.window(), size.x, size.y);

    // It turns about its middle; about a corner, it would soon hang over the edge of the desktop.
    place = glm::clamp(place + (points - size) / 2, first, first + room - size);
    SDL_SetWindowPosition(graphics.window(), place.x, place.y);
    AcceptGrantedSize();  // before the next picture, and before the next turn
}

void Window::FollowWindow()
{
    // Where the screen may not turn, the device turns with the window all the same, and back with it.
    const bool isWide = IsWide(PixelSize());
    if (isWide != IsLandscape(engine.screen().held()))
    {
        isFollowingWindow = true;
        engine.screen().TurnDevice(isWide ? ScreenOrientation::LandscapeLeft : ScreenOrientation::Portrait);
        isFollowingWindow = false;
    }
    FillWindow();
}

void Window::FillWindow()
{
    const Vector2Int size = PixelSize();
    const bool isWide = IsWide({engine.screen().width(), engine.screen().height()});
    isFollowingWindow = true;
    engine.screen().BecomeDevice(WithPixels(device, LargestScreenIn(isWide ? Turned(size) : size)));
    isFollowingWindow = false;
}

Vector2Int Window::PixelSize() const
{
    Vector2Int size{1};
    if (graphics.window())
        SDL_GL_GetDrawableSize(graphics.window(), &size.x, &size.y);
    return glm::max(size, Vector2Int(1));
}

Vector2 Window::MousePlace(int x, int y) const
{
    Vector2Int points;
    SDL_GetWindowSize(graphics.window(), &points.x, &points.y);
    return ToScreen(Vector2(x, y) / Vector2(points));
}

Vector2 Window::ToScreen(Vector2 part) const
{
    const Vector2Int screen = {engine.screen().width(), engine.screen().height()};
    const Vector2 size = PixelSize();
    // The picture lies in the middle.
    const Vector2 fromCenter = Vector2(part.x - 0.5f, 0.5f - part.y) * size;
    return fromCenter + Vector2(screen) * 0.5f;
}

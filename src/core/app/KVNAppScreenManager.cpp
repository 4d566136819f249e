/*
 * Compares the engine's screen with a remembered copy and triggers events when they differ.
 * DoCreate comes first, then DoFirstUpdate announces the screen whatever it is, and DoUpdate
 * compares size and orientation in each later frame. A safe area that changes alone is noticed
 * through the window insets instead. Both ways end in TellOfChange, which renews the copy before
 * any listener hears of it.
 */
#include "core/app/KVNAppScreenManager.h"

#include "core/phone/KVNScreenMetrics.h"
#include "device/AndroidBuild.h"
#include "device/KVNUtils.h"
#include "engine/Engine.h"

REGISTER_COMPONENT(KVNAppScreenManager);

namespace
{
constexpr int MIN_ANDROID_SDK_LEVEL_FOR_IMMERSIVE_MODE = 19;

Vector2Int SizeOf(const Screen& screen)
{
    return {screen.width(), screen.height()};
}
}  // namespace

bool KVNAppScreenManager::isTablet()
{
    // Tests whether an answer is stored, not what it is, so a phone's false is kept as well.
    if (!_isTablet)
        _isTablet = IsDeviceTablet();
    return *_isTablet;
}

Rect KVNAppScreenManager::GetSafeAreaRect() const
{
    return Engine::instance().screen().safeArea();
}

bool KVNAppScreenManager::DeviceHasSafeArea() const
{
    const Screen& screen = Engine::instance().screen();
    const Rect area = screen.safeArea(), whole{0, 0, float(screen.width()), float(screen.height())};
    // The areas are floats, so tiny rounding differences must not count as a notch.
    const auto differ = [](float a, float b) { return std::abs(a - b) >= 0.0001f; };
    return differ(area.x, whole.x) || differ(area.y, whole.y) || differ(area.width, whole.width) ||
           differ(area.height, whole.height);
}

void KVNAppScreenManager::LockScreenOrientation(ScreenOrientationLock lock)
{
    using enum ScreenOrientation;
    Screen& screen = Engine::instance().screen();
    // With Landscape, Portrait gives false == true and is forbidden, while LandscapeLeft gives
    // true == true and is allowed. Auto allows all four.
    for (const ScreenOrientation orientation : {Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight})
        screen.SetMayRotateTo(orientation, lock == ScreenOrientationLock::Auto ||
                                               IsLandscape(orientation) == (lock == ScreenOrientationLock::Landscape));

    // A screen that is already held in an allowed way is not turned, so LandscapeRight stays as it
    // is under a Landscape lock.
    if (!screen.MayRotateTo(screen.orientation()))
    {
        const ScreenOrientation usual = lock == ScreenOrientationLock::Landscape ? LandscapeLeft : Portrait;
        screen.SetOrientation(screen.MayRotateTo(rememberedScreenOrientation) ? rememberedScreenOrientation : usual);
    }
    // Auto comes last: the orientation set above only turns the screen into the allowed range and
    // is not meant to stay fixed.
    screen.SetOrientation(Auto);
}

void KVNAppScreenManager::RememberScreenOrientationAndUnlock()
{
    rememberedScreenOrientation = lastScreenOrientation;
    LockScreenOrientation(ScreenOrientationLock::Auto);
}

Vector2 KVNAppScreenManager::GetScreenDimensionsInInches()
{
    // For example, 1080 x 2160 pixels at 360 dots an inch are 3 x 6 inches.
    return Vector2(SizeOf(Engine::instance().screen())) / GetScreenDPI();
}

void KVNAppScreenManager::SetApplicationFullscreen(bool newFullscreen)
{
    Screen& screen = Engine::instance().screen();
    // Without buttons that the system draws on the screen there is nothing to make room for.
    screen.isFullScreen = newFullscreen || !KVNUtils::IsSoftNavigationBar();
    screen.SetOrientation(screen.orientation());  // measures the safe area anew
}

bool KVNAppScreenManager::ShouldShowAndroidFullscreenSetting()
{
    return AndroidBuild::SDK_INT() >= MIN_ANDROID_SDK_LEVEL_FOR_IMMERSIVE_MODE && KVNUtils::IsSoftNavigationBar();
}

void KVNAppScreenManager::DoCreate()
{
    KVNSingletonManagerBehaviour::DoCreate();
    rememberedScreenOrientation = Engine::instance().screen().orientation();
    windowInsetsSubscription =
        KVNUtils::ListenToWindowInsets([this](const std::string& insets) { AndroidWindowInsetsChanged(insets); });
}

void KVNAppScreenManager::DoFirstUpdate()
{
    // Has to precede RememberScreen, so that the first events tell of the screen after this
    // switch.
    if (AndroidBuild::SDK_INT() < MIN_ANDROID_SDK_LEVEL_FOR_IMMERSIVE_MODE && KVNUtils::IsSoftNavigationBar())
        SetApplicationFullscreen(false);

    RememberScreen();
    onScreenSizeChanged.Trigger(lastScreenSize.x, lastScreenSize.y);
    onOrientationChanged.Trigger(lastScreenOrientation);
}

void KVNAppScreenManager::DoUpdate(KVNTimeVals)
{
    const Screen& screen = Engine::instance().screen();
    if (screen.orientation() != lastScreenOrientation || SizeOf(screen) != lastScreenSize)
        TellOfChange();
}

void KVNAppScreenManager::AndroidWindowInsetsChanged(const std::string& windowInsets)
{
    // Insets that arrive during an advertisement are not even stored, so the next ones are
    // compared with those from before it.
    if (isShowingAd() || windowInsets == _androidWindowInsets)
        return;

    _androidWindowInsets = windowInsets;
    if (GetSafeAreaRect() != lastSafeArea)
        TellOfChange();
}

void KVNAppScreenManager::TellOfChange()
{
    const ScreenOrientation before = lastScreenOrientation;
    RememberScreen();
    // Triggered even if the size is the same: turning from LandscapeLeft to LandscapeRight moves
    // the safe area but keeps width and height.
    onScreenSizeChanged.Trigger(lastScreenSize.x, lastScreenSize.y);
    if (lastScreenOrientation != before)
        onOrientationChanged.Trigger(lastScreenOrientation);
}

void KVNAppScreenManager::RememberScreen()
{
    const Screen& screen = Engine::instance().screen();
    lastScreenSize = SizeOf(screen);
    lastScreenOrientation = screen.orientation();
    lastSafeArea = screen.safeArea();
}

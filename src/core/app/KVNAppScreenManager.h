#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>

#include "core/app/KVNSingletonBehaviour.h"
#include "core/flow/KVNEvent.h"
#include "engine/system/Screen.h"

/// Watches the player's screen: tells of a new size or orientation, and keeps it upright or sideways if the player
/// wishes so.
class KVNAppScreenManager : public KVNSingletonManagerBehaviour<KVNAppScreenManager>
{
public:
    enum class ScreenOrientationLock
    {
        Portrait,
        Landscape,
        Auto
    };

    // Both also tell of the screen that the game finds when it begins.
    /// Width and height in pixels.
    KVNEvent<int, int> onScreenSizeChanged;
    KVNEvent<ScreenOrientation> onOrientationChanged;
    /// For a game that lets the player leave the full screen.
    KVNEvent<bool> onFullscreenChanged;

    ScreenOrientation currentOrientation() const { return lastScreenOrientation; }
    /// A square screen is neither this nor landscape.
    bool isPortrait() const { return lastScreenSize.x < lastScreenSize.y; }
    bool isLandscape() const { return lastScreenSize.y < lastScreenSize.x; }
    /// Decided once: a device doesn't become another one.
    bool isTablet();

    /// The part in pixels that no notch or system bar covers.
    Rect GetSafeAreaRect() const;
    bool DeviceHasSafeArea() const;

    static Vector2 GetScreenDimensionsInInches();

    void LockScreenOrientation(ScreenOrientationLock lock);
    /// The next lock returns to how the player holds the device now, if it may.
    void RememberScreenOrientationAndUnlock();

    void SetApplicationFullscreen(bool newFullscreen);
    /// Whether the device has system bars that a full screen hides.
    static bool ShouldShowAndroidFullscreenSetting();
    /// What the phone last said of the part that it covers; only good for comparing.
    const std::string& androidWindowInsets() const { return _androidWindowInsets; }

    /// Whether an advertisement covers the game: it moves the system's bars, which is none of our business.
    std::function<bool()> isShowingAd = [] { return false; };

    void DoCreate() override;
    void DoFirstUpdate() override;
    void DoUpdate(KVNTimeVals timeVals) override;

private:
    void AndroidWindowInsetsChanged(const std::string& windowInsets);
    void TellOfChange();
    void RememberScreen();

    Vector2Int lastScreenSize{-1, -1};
    Rect lastSafeArea;
    ScreenOrientation lastScreenOrientation = ScreenOrientation::Portrait;
    /// How the player held the device when the game began: a lock returns to it if it may.
    ScreenOrientation rememberedScreenOrientation = ScreenOrientation::Portrait;
    std::optional<bool> _isTablet;
    std::string _androidWindowInsets;
    Subscription windowInsetsSubscription;
};

constexpr auto NamesOf(KVNAppScreenManager::ScreenOrientationLock)
{
    using enum KVNAppScreenManager::ScreenOrientationLock;
    return std::to_array<EnumName<KVNAppScreenManager::ScreenOrientationLock>>(
        {{Portrait, "Portrait"}, {Landscape, "Landscape"}, {Auto, "Auto"}});
}

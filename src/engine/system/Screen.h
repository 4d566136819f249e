#pragma once

#include "engine/basics/Values.h"
#include "engine/data/EnumNames.h"
#include "engine/scene/Event.h"

#include <array>

enum class ScreenOrientation
{
    Portrait,
    PortraitUpsideDown,
    LandscapeLeft,
    LandscapeRight,
    Auto
};

constexpr auto NamesOf(ScreenOrientation)
{
    return std::to_array<EnumName<ScreenOrientation>>(
        {{ScreenOrientation::Portrait, "Portrait"}, {ScreenOrientation::PortraitUpsideDown, "PortraitUpsideDown"},
            {ScreenOrientation::LandscapeLeft, "LandscapeLeft"}, {ScreenOrientation::LandscapeRight, "LandscapeRight"},
            {ScreenOrientation::Auto, "Auto"}});
}

constexpr bool IsLandscape(ScreenOrientation orientation)
{
    return orientation == ScreenOrientation::LandscapeLeft || orientation == ScreenOrientation::LandscapeRight;
}

/// What the program may know of the player's screen, and the one way to turn it.
class Screen
{
public:
    /// What a phone or tablet is like when it is held upright. A window simulates any of them.
    struct Facts
    {
        int width = 1080, height = 2160;
        float dotsPerInch = 420;
        /// Margins in pixels that a notch or a gesture bar takes: top and bottom.
        int topInset = 0, bottomInset = 0;
    };

    /// Never 0.
    int width() const { return _size.x; }
    int height() const { return _size.y; }
    float dotsPerInch() const { return facts.dotsPerInch; }
    /// Pixels, origin at the bottom left.
    Rect safeArea() const { return _safeArea; }
    Event<> onSafeAreaChanged;

    /// How it is held now; never `Auto`.
    ScreenOrientation orientation() const { return _orientation; }
    /// Turns the screen at once. `Auto`: it follows the device, now and from now on.
    void SetOrientation(ScreenOrientation orientation);
    bool MayRotateTo(ScreenOrientation orientation) const { return mayRotateTo[static_cast<std::size_t>(orientation)]; }
    void SetMayRotateTo(ScreenOrientation orientation, bool may)
    {
        mayRotateTo[static_cast<std::size_t>(orientation)] = may;
    }

    bool isFullScreen = true;

    // The device's side.
    void BecomeDevice(const Facts& newFacts);
    /// The player turns the device. The screen follows where that orientation is allowed.
    void TurnDevice(ScreenOrientation newHeld);
    /// How the player holds the device; never `Auto`.
    ScreenOrientation held() const { return _held; }
    /// Told whenever the size changes, so that a window can follow.
    Event<> onResized;

private:
    void Apply(ScreenOrientation orientation);

    Facts facts;
    Vector2Int _size{1080, 2160};
    Rect _safeArea{0, 0, 1080, 2160};
    ScreenOrientation _orientation = ScreenOrientation::Portrait, _held = ScreenOrientation::Portrait;
    std::array<bool, 4> mayRotateTo{true, true, true, true};
};

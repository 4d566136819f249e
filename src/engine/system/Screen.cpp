/*
 * Works out the screen's size and safe area from the facts of the upright device and an
 * orientation. Setting an orientation, turning the device and changing its facts all lead to
 * Apply, which stores both results before it triggers the events for what has changed.
 */
#include "engine/system/Screen.h"

#include <algorithm>
#include <cmath>

namespace
{
/// The height of the system's back and home buttons.
constexpr float NAVIGATION_BAR_INCHES = 0.3f;
}  // namespace

void Screen::SetOrientation(ScreenOrientation orientation)
{
    // Only `Auto` asks for permission; where the held orientation is forbidden, the screen stays
    // as it is.
    if (orientation != ScreenOrientation::Auto)
        Apply(orientation);
    else if (MayRotateTo(_held))
        Apply(_held);
}

void Screen::BecomeDevice(const Facts& newFacts)
{
    facts = newFacts;
    facts.width = std::max(facts.width, 1);
    facts.height = std::max(facts.height, 1);
    Apply(_orientation);
}

void Screen::TurnDevice(ScreenOrientation newHeld)
{
    _held = newHeld;
    SetOrientation(ScreenOrientation::Auto);
}

void Screen::Apply(ScreenOrientation orientation)
{
    const Vector2Int oldSize = _size;
    const Rect oldSafeArea = _safeArea;
    _orientation = orientation;

    // The notch travels with the device's upper edge.
    const float width = static_cast<float>(facts.width), height = static_cast<float>(facts.height);
    const float top = static_cast<float>(facts.topInset);
    float bottom = static_cast<float>(facts.bottomInset);
    // At 420 dots per inch the bar takes 420 * 0.3 = 126 pixels, unless the bottom inset is
    // larger.
    if (!isFullScreen)
        bottom = std::max(bottom, std::round(facts.dotsPerInch * NAVIGATION_BAR_INCHES));
    switch (orientation)
    {
    case ScreenOrientation::PortraitUpsideDown:
        _size = {facts.width, facts.height};
        _safeArea = Rect::FromEdges(0, top, width, height - bottom);
        break;
    // The upper edge is now on the left: 1080 x 2160 with a top inset of 100 becomes 2160 x 1080,
    // safe from x = 100.
    case ScreenOrientation::LandscapeLeft:
        _size = {facts.height, facts.width};
        _safeArea = Rect::FromEdges(top, 0, height - bottom, width);
        break;
    case ScreenOrientation::LandscapeRight:
        _size = {facts.height, facts.width};
        _safeArea = Rect::FromEdges(bottom, 0, height - top, width);
        break;
    case ScreenOrientation::Portrait:
    case ScreenOrientation::Auto:
        _size = {facts.width, facts.height};
        _safeArea = Rect::FromEdges(0, bottom, width, height - top);
        break;
    }

    if (_size != oldSize)
        onResized.Trigger();
    if (_safeArea != oldSafeArea)
        onSafeAreaChanged.Trigger();
}

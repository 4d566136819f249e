/*
 * Turns pixel sizes into inches and judges the device by them. All lengths rest on GetScreenDPI,
 * which takes the fixed value of a listed model, else what the screen reports, else 240. Nothing
 * is kept between calls, so a changed screen size counts at the next call.
 */
#include "core/phone/KVNScreenMetrics.h"

#include <algorithm>
#include <cmath>
#include <string_view>
#include <utility>

#include "device/Phone.h"
#include "engine/Engine.h"

float GetOverrideScreenDPI()
{
    constexpr std::pair<std::string_view, float> OVERRIDES[] = {
        {"iPhone12,1", 326}, {"iPhone12,3", 458}, {"iPhone12,5", 458}};
    for (const auto& [model, dotsPerInch] : OVERRIDES)
        if (Phone::instance().model == model)
            return dotsPerInch;
    return -1;
}

float GetScreenDPI()
{
    constexpr float USUAL_DPI = 240;
    if (const float known = GetOverrideScreenDPI(); known > 0)
        return known;
    const float dotsPerInch = Engine::instance().screen().dotsPerInch();
    return dotsPerInch > 0 ? dotsPerInch : USUAL_DPI;
}

float GetScreenVectorLengthInches(Vector2 pixels)
{
    return glm::length(pixels) / GetScreenDPI();
}

float GetScreenDiagonal()
{
    const Screen& screen = Engine::instance().screen();
    return GetScreenVectorLengthInches({screen.width(), screen.height()});
}

float GetScreenAspectRatio()
{
    const Screen& screen = Engine::instance().screen();
    // Sorting the two sides makes the ratio at least 1, whichever way the device is held.
    const auto [shortSide, longSide] = std::minmax({screen.width(), screen.height()});
    return static_cast<float>(longSide) / static_cast<float>(shortSide);
}

// A screen of 2048 by 1536 has a ratio of 1.33 and is a tablet from 5 inches on; one of 1920 by
// 1200 has 1.6 and needs 7.
bool IsDeviceTablet()
{
    // A long screen is a phone's up to a larger size than a square one.
    return GetScreenDiagonal() >= (GetScreenAspectRatio() < 1.4f ? 5.0f : 7.0f);
}

int ScaleDragThreshold(int pixels)
{
    constexpr float REFERENCE_DPI = 240;
    // At 360 dpi, 10 pixels become 15. Small results may round to 0, which is raised to 1.
    return std::max(static_cast<int>(std::nearbyint(GetScreenDPI() / REFERENCE_DPI * static_cast<float>(pixels))), 1);
}

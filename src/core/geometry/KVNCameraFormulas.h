#pragma once

#include <cmath>

#include <glm/glm.hpp>

// For cameras with perspective: how wide the view is, in degrees from bottom to top, in which a plane of that height
// fills the picture at that distance, and the other way round.

inline float CalculateCameraVerticalFieldOfView(float distance, float planeHeight)
{
    return glm::degrees(2 * std::atan(planeHeight / (2 * distance)));
}

inline float CalculateCameraDistance(float verticalFieldOfView, float planeHeight)
{
    return planeHeight / (2 * std::tan(glm::radians(verticalFieldOfView) / 2));
}

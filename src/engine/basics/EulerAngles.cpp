/*
 * Reads the angles out of the rotation's matrix.
 */
#include "engine/basics/EulerAngles.h"

#include <algorithm>
#include <cmath>

Vector3 EulerFromRotation(Quaternion rotation)
{
    // R = Ry * Rx * Rz
    const glm::mat3 m = glm::mat3_cast(rotation);
    // Rounding may pass 1, where asin gives NaN.
    const float sinX = std::clamp(-m[2][1], -1.0f, 1.0f);
    Vector3 radians;
    radians.x = std::asin(sinX);
    if (std::abs(sinX) < 0.99999f)
    {
        radians.y = std::atan2(m[2][0], m[2][2]);
        radians.z = std::atan2(m[0][1], m[1][1]);
    }
    else
    {
        // At 90 degrees up or down, y and z turn about one axis, so y takes the whole turn.
        radians.y = std::atan2(-m[0][2], m[0][0]);
        radians.z = 0;
    }
    Vector3 degrees = glm::degrees(radians);
    for (int axis = 0; axis < 3; ++axis)
    {
        // Otherwise -0.00001 would become almost 360.
        if (std::abs(degrees[axis]) < 1e-4f)
            degrees[axis] = 0;
        else if (degrees[axis] < 0)
            degrees[axis] += 360;
    }
    return degrees;
}

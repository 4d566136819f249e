/*
 * Stores a curve as four points whichever constructor is used, so that point and tangent need one
 * formula each, and the length is built on the points.
 */
#include "core/geometry/KVNBezierCurve.h"

// Two or three points make the same curve as four, if the inner ones are put in the right places.

KVNBezierCurve::KVNBezierCurve(Vector3 start, Vector3 end)
    : KVNBezierCurve(start, glm::mix(start, end, 1 / 3.0f), glm::mix(start, end, 2 / 3.0f), end)
{
}

// Start (0, 0), control (0, 3) and end (6, 0) give the inner points (0, 2) and (2, 2).
KVNBezierCurve::KVNBezierCurve(Vector3 start, Vector3 control, Vector3 end)
    : KVNBezierCurve(start, glm::mix(start, control, 2 / 3.0f), glm::mix(end, control, 2 / 3.0f), end)
{
}

KVNBezierCurve::KVNBezierCurve(Vector3 start, Vector3 controlA, Vector3 controlB, Vector3 end)
    : points{start, controlA, controlB, end}
{
}

Vector3 KVNBezierCurve::GetPointAlongCurve(float t) const
{
    const float u = 1 - t;
    return u * u * u * points[0] + 3 * u * u * t * points[1] + 3 * u * t * t * points[2] + t * t * t * points[3];
}

Vector3 KVNBezierCurve::GetTangentAlongCurve(float t) const
{
    // The derivative of the point formula by t. For a straight curve it is end minus start at
    // every t.
    const float u = 1 - t;
    return 3 * u * u * (points[1] - points[0]) + 6 * u * t * (points[2] - points[1]) +
           3 * t * t * (points[3] - points[2]);
}

float KVNBezierCurve::GetLengthOfCurve() const
{
    // Adds up ten chords, so a bent curve comes out slightly too short.
    constexpr int STEPS = 10;
    float length = 0;
    for (int step = 0; step < STEPS; ++step)
        length += glm::distance(GetPointAlongCurve(static_cast<float>(step) / STEPS),
            GetPointAlongCurve(static_cast<float>(step + 1) / STEPS));
    return length;
}

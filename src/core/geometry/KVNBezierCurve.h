#pragma once

#include <algorithm>
#include <array>

#include "engine/basics/Values.h"

/// A line through space that bends towards its control points without touching them.
class KVNBezierCurve
{
public:
    /// Straight.
    KVNBezierCurve(Vector3 start, Vector3 end);
    KVNBezierCurve(Vector3 start, Vector3 control, Vector3 end);
    KVNBezierCurve(Vector3 start, Vector3 controlA, Vector3 controlB, Vector3 end);

    /// From 0 at the start to 1 at the end; beyond them the curve goes on.
    Vector3 GetPointAlongCurve(float t) const;
    /// The same, but no further than the ends.
    Vector3 operator[](float t) const { return GetPointAlongCurve(std::clamp(t, 0.0f, 1.0f)); }
    /// Where the curve leads at that point, the longer the faster it goes there.
    Vector3 GetTangentAlongCurve(float t) const;
    Vector3 GetStartPoint() const { return points.front(); }
    Vector3 GetEndPoint() const { return points.back(); }
    float GetLengthOfCurve() const;

private:
    std::array<Vector3, 4> points;
};

#pragma once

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
    float GetLengthOfCurve() const;

private:
    std::array<Vector3, 4> points;
};

#pragma once

#include <vector>

#include "core/geometry/KVNBezierCurve.h"

/// Curves one after the other, along which something travels at an even pace.
class KVNBezierPath
{
public:
    void AddBezierCurve(const KVNBezierCurve& curve);

    /// From 0 at the start to 1 at the end, measured along the whole way. Throws when there is no curve.
    Vector3 GetPointOnPath(float part) const;

private:
    struct Stretch
    {
        KVNBezierCurve curve;
        float length;
    };

    std::vector<Stretch> stretches;
    float totalLength = 0;
};

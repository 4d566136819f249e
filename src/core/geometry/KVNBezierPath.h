#pragma once

#include <vector>

#include "core/geometry/KVNBezierCurve.h"

/// Curves one after the other, along which something travels at an even pace.
class KVNBezierPath
{
public:
    KVNBezierPath() = default;
    explicit KVNBezierPath(const std::vector<KVNBezierCurve>& curves);

    void AddBezierCurve(const KVNBezierCurve& curve);
    int totalCurves() const { return static_cast<int>(stretches.size()); }

    // From 0 at the start to 1 at the end, measured along the whole way. Throws when there is no curve.
    Vector3 GetPointOnPath(float part) const;
    Vector3 GetTangentAlongPath(float part) const;
    void GetPointAndTanAlongPath(float part, Vector3& point, Vector3& tangent) const;

private:
    struct Stretch
    {
        KVNBezierCurve curve;
        float length;
    };
    struct Place
    {
        const KVNBezierCurve& curve;
        float t;
    };

    /// With a part before the start or behind the end, the first or last curve goes on.
    Place Find(float part) const;

    std::vector<Stretch> stretches;
    float totalLength = 0;
};

#include "core/geometry/KVNBezierPath.h"

#include <algorithm>
#include <stdexcept>

void KVNBezierPath::AddBezierCurve(const KVNBezierCurve& curve)
{
    stretches.push_back({curve, curve.GetLengthOfCurve()});
    totalLength += stretches.back().length;
}

Vector3 KVNBezierPath::GetPointOnPath(float part) const
{
    if (stretches.empty())
        throw std::logic_error("A path without curves leads nowhere");

    float distance = std::clamp(part, 0.0f, 1.0f) * totalLength;
    for (const Stretch& stretch : stretches)
    {
        if (distance <= stretch.length)
            return stretch.curve.GetPointAlongCurve(stretch.length > 0 ? distance / stretch.length : 0);
        distance -= stretch.length;
    }
    return stretches.back().curve.GetPointAlongCurve(1);
}

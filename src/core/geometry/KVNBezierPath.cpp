/*
 * Finds places on a chain of curves by distance. The length of a curve is measured once, when it
 * is added, and Find turns a part of the total into a curve and a t on it, which the public
 * getters evaluate.
 */
#include "core/geometry/KVNBezierPath.h"

#include <algorithm>
#include <stdexcept>

KVNBezierPath::KVNBezierPath(const std::vector<KVNBezierCurve>& curves)
{
    for (const KVNBezierCurve& curve : curves)
        AddBezierCurve(curve);
}

void KVNBezierPath::AddBezierCurve(const KVNBezierCurve& curve)
{
    stretches.push_back({curve, curve.GetLengthOfCurve()});
    totalLength += stretches.back().length;
}

KVNBezierPath::Place KVNBezierPath::Find(float part) const
{
    if (stretches.empty())
        throw std::logic_error("A path without curves leads nowhere");

    float distance = part * totalLength;
    auto stretch = stretches.begin();
    // Lengths 10 and 30 with part 0.5: of the distance 20, 10 remain for the second curve, so t is
    // 1/3. The last curve is never passed, so a part above 1 gives a t above 1.
    for (; distance > stretch->length && stretch + 1 != stretches.end(); ++stretch)
        distance -= stretch->length;
    return {stretch->curve, stretch->length > 0 ? distance / stretch->length : 0};
}

Vector3 KVNBezierPath::GetPointOnPath(float part) const
{
    const auto [curve, t] = Find(std::clamp(part, 0.0f, 1.0f));
    return curve[t];
}

Vector3 KVNBezierPath::GetTangentAlongPath(float part) const
{
    const auto [curve, t] = Find(part);
    return curve.GetTangentAlongCurve(t);
}

void KVNBezierPath::GetPointAndTanAlongPath(float part, Vector3& point, Vector3& tangent) const
{
    const auto [curve, t] = Find(part);
    point = curve.GetPointAlongCurve(t);
    tangent = curve.GetTangentAlongCurve(t);
}

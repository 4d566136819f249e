#pragma once

#include <optional>
#include <vector>

#include "core/geometry/KVNBezierPath.h"
#include "engine/scene/Component.h"

/// A smooth way through a few objects, in their order.
class VYKSplinePath : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// In the world, as the objects stand now. None through fewer than two.
    std::optional<KVNBezierPath> GetBezierSplinePath() const;
    /// The direction and pace at each point.
    std::vector<Vector3> CalculateHermiteTangents() const;
    static KVNBezierCurve HermiteSplineToCubicBezierCurve(
        Vector3 startPoint, Vector3 startTangent, Vector3 endTangent, Vector3 endPoint);

private:
    std::vector<Ref<SceneObject>> points;
    float curvature = 0.5f;
};

/*
 * Builds a smooth path through the objects' world positions. Each point gets a tangent from its
 * neighbours, and each pair of points then becomes one cubic Bezier curve, so adjoining curves
 * share a tangent and meet without a kink.
 */
#include "events/map/VYKSplinePath.h"

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(VYKSplinePath);

void VYKSplinePath::DeclareFields(FieldList& fields)
{
    fields.Add("points", &VYKSplinePath::points);
    fields.Add("curvature", &VYKSplinePath::curvature);
}

std::optional<KVNBezierPath> VYKSplinePath::GetBezierSplinePath() const
{
    if (points.size() < 2)
        return {};
    KVNBezierPath path;
    if (points.size() == 2)
    {
        // Two points have no neighbours to bend towards, so they make a plain line and the
        // curvature plays no part.
        path.AddBezierCurve({points[0]->position(), points[1]->position()});
        return path;
    }
    const std::vector<Vector3> tangents = CalculateHermiteTangents();
    for (std::size_t index = 0; index + 1 < points.size(); ++index)
        path.AddBezierCurve(HermiteSplineToCubicBezierCurve(
            points[index]->position(), tangents[index], tangents[index + 1], points[index + 1]->position()));
    return path;
}

std::vector<Vector3> VYKSplinePath::CalculateHermiteTangents() const
{
    std::vector<Vector3> tangents;
    for (std::size_t index = 0; index < points.size(); ++index)
    {
        // The ends have one neighbour and stand in for the other themselves. With points at 0, 4
        // and 10 and curvature 0.5, the tangents are 2, 5 and 3.
        const std::size_t before = index > 0 ? index - 1 : 0, after = std::min(index + 1, points.size() - 1);
        tangents.push_back(curvature * (points[after]->position() - points[before]->position()));
    }
    return tangents;
}

KVNBezierCurve VYKSplinePath::HermiteSplineToCubicBezierCurve(
    Vector3 startPoint, Vector3 startTangent, Vector3 endTangent, Vector3 endPoint)
{
    // A cubic Bezier leaves its start at three times the way to its first control point, hence the
    // thirds. From 0 to 4 with tangents 2 and 5 the controls lie at 0.67 and 2.33.
    return {startPoint, startPoint + startTangent / 3.0f, endPoint - endTangent / 3.0f, endPoint};
}

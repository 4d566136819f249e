/*
 * Cuts a Bezier path into evenly spaced dashes and draws them as a mesh of flat quads.
 * SetPathPoints samples the path once and keeps the points with their place from 0 to 1.
 * ForceMeshRedraw then picks a stretch of that range without sampling again, and OnPopulateMesh
 * builds quads for the samples within it. A checkpoint is a separate image whose colour follows
 * its progress.
 */
#include "events/map/VYKWeeklyEventsPathGenerator.h"

#include "core/flow/KVNLogger.h"
#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"

REGISTER_COMPONENT(VYKWeeklyEventsPathGenerator);
REGISTER_COMPONENT(VYKWeeklyEventsMapCheckpoint);

void VYKWeeklyEventsPathGenerator::DeclareFields(FieldList& fields)
{
    MeshGraphic::DeclareFields(fields);
    fields.Add("numberOfPips", &VYKWeeklyEventsPathGenerator::numberOfPips);
    fields.Add("numberOfPointsPerPip", &VYKWeeklyEventsPathGenerator::numberOfPointsPerPip);
    fields.Add("pipWidthScale", &VYKWeeklyEventsPathGenerator::pipWidthScale);
    fields.Add("pipGapLengthScale", &VYKWeeklyEventsPathGenerator::pipGapLengthScale);
    fields.Add("pathTexture", &VYKWeeklyEventsPathGenerator::pathTexture);
}

void VYKWeeklyEventsPathGenerator::SetPathPoints(const KVNBezierPath& bezierPath, float scaleAdjustment)
{
    scaleAdjustedPipWidth = pipWidthScale * scaleAdjustment;
    const auto count = static_cast<float>(numberOfPips);
    // The path's length counted in dashes, with one gap fewer than dashes. Ten dashes with gaps of
    // 0.5 give 5 + 10 - 0.5 = 14.5.
    const float total = pipGapLengthScale * count + count - pipGapLengthScale;
    // One point per dash would leave no interval to divide the dash by.
    if (total <= 0 || numberOfPointsPerPip == 1)
        return KVNLogger::LogError("VYKWeeklyEventsPathGenerator.SetPathPoints - This will cause a divide by zero or "
                                   "a negative pip length");
    // Both are parts of the whole path: of 14.5, a dash takes about 0.069, and three points in it
    // lie about 0.034 apart.
    const float dash = 1 / total, step = dash / static_cast<float>(numberOfPointsPerPip - 1);
    // Also turns away fewer than one point per dash, as the step is then negative.
    if (pipGapLengthScale * dash >= 1 || step <= 0)
        return KVNLogger::LogError("VYKWeeklyEventsPathGenerator.SetPathPoints - This will result in an invalid path");

    try
    {
        // Collected aside, so an exception while sampling leaves the points drawn so far
        // untouched.
        std::vector<Dash> dashes;
        for (int index = 0; index < numberOfPips; ++index)
        {
            // A dash and its gap repeat. The tenth dash starts at 1.5 * 9 / 14.5, about 0.93, and
            // so ends right at 1.
            const float start = (dash + pipGapLengthScale * dash) * static_cast<float>(index);
            Dash& points = dashes.emplace_back();
            for (int point = 0; point < numberOfPointsPerPip; ++point)
            {
                const float place = start + step * static_cast<float>(point);
                points.push_back({bezierPath.GetPointOnPath(place), place});
            }
        }
        pathPoints = std::move(dashes);
        SetVerticesDirty();
    }
    catch (const std::exception& problem)
    {
        KVNLogger::LogErrorFormat("VYKWeeklyEventsPathGenerator.SetPathPoints - {0}", problem.what());
    }
}

void VYKWeeklyEventsPathGenerator::ForceMeshRedraw(float startValue, float endValue, bool setMaterialDirty)
{
    pathStartSamplePoint = startValue;
    pathEndSamplePoint = endValue;
    // The mesh is only marked as outdated here; the new range takes effect when it is next
    // populated.
    SetVerticesDirty();
    if (setMaterialDirty)
        SetMaterialDirty();
}

/// From the middle of the way to its left edge.
Vector2 VYKWeeklyEventsPathGenerator::OffsetAt(const Dash& dash, std::size_t index) const
{
    // Taken from the point before to the point after, so that quads sharing a point also share its
    // edge. At a dash's ends the point itself replaces the missing neighbour.
    const Vector2 direction =
        dash[std::min(index + 1, dash.size() - 1)].pathPoint - dash[index > 0 ? index - 1 : 0].pathPoint;
    const float length = glm::length(direction);
    constexpr float SHORTEST = 0.00001f;
    // A quarter turn of the direction, brought to the pip width. Points that coincide have no
    // direction and get no offset, which avoids dividing by zero.
    return length > SHORTEST ? Vector2(-direction.y, direction.x) * (scaleAdjustedPipWidth / length) : Vector2(0);
}

void VYKWeeklyEventsPathGenerator::OnPopulateMesh(Mesh& mesh)
{
    mesh.vertices.clear();
    mesh.uv.clear();
    mesh.colors.clear();
    mesh.triangles.clear();
    for (const Dash& dash : pathPoints)
        for (std::size_t index = 0; index + 1 < dash.size(); ++index)
        {
            const float place = dash[index].samplePointValue;
            // A quad is judged by its first point and drawn whole, so the stretch grows in steps
            // and may reach up to one step past the end value.
            if (place < pathStartSamplePoint || place > pathEndSamplePoint)
                continue;
            const auto first = static_cast<std::uint16_t>(mesh.vertices.size());
            // Gives four corners in the order right near, right far, left near, left far; the
            // triangles below count on it.
            for (const float side : {0.0f, 1.0f})
                for (const std::size_t point : {index, index + 1})
                {
                    // Maps side 0 to -1 and side 1 to +1. The offset applies both ways, so a pip
                    // width of 10 draws a dash 20 across.
                    const Vector2 offset = OffsetAt(dash, point) * (2 * side - 1);
                    mesh.vertices.push_back(Vector3(dash[point].pathPoint + offset, 0));
                    // The texture runs once along each dash, from 0 at its first point to 1 at its
                    // last.
                    mesh.uv.push_back({side, static_cast<float>(point) / static_cast<float>(dash.size() - 1)});
                    mesh.colors.push_back(color());
                }
            // Two triangles that share the edge from corner 1 to corner 2 and wind the same way.
            for (const int corner : {0, 2, 1, 1, 2, 3})
                mesh.triangles.push_back(static_cast<std::uint16_t>(first + corner));
        }
}

void VYKWeeklyEventsMapCheckpoint::DeclareFields(FieldList& fields)
{
    fields.Need("checkpointRect", &VYKWeeklyEventsMapCheckpoint::checkpointRect);
    fields.Need("checkpointImage", &VYKWeeklyEventsMapCheckpoint::checkpointImage);
    fields.Add("samplePointValue", &VYKWeeklyEventsMapCheckpoint::samplePointValue);
}

void VYKWeeklyEventsMapCheckpoint::Init(
    Vector2 position, float scaleFactor, Color newDefaultColor, Color newFilledColor)
{
    checkpointRect->SetAnchoredPosition(position);
    // Multiplies the present size, so each further call scales again: 40 at 0.5 becomes 20, then
    // 10.
    checkpointRect->SetSizeDelta(checkpointRect->sizeDelta() * scaleFactor);
    defaultColor = newDefaultColor;
    filledColor = newFilledColor;
    checkpointImage->SetColor(defaultColor);
}

void VYKWeeklyEventsMapCheckpoint::EndCheckPoint()
{
    checkpointImage->SetColor(CHECKPOINT_COLOR_END);
    // Hidden by its scale, so the object stays active and the rect can still be asked for.
    checkpointRect->object().SetLocalScale(Vector3(0));
}

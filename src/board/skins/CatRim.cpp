#include "board/skins/CatRim.h"

#include <algorithm>
#include <utility>

#include "engine/data/Fields.h"
#include "engine/drawing/Painter.h"
#include "engine/motion/RigPlayer.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(CatRim);

namespace
{
constexpr Vector2 DIAGONALS[] = {{1, 1}, {1, -1}, {-1, 1}, {-1, -1}};

/// Eyes and mouths, which replace each other. They never reach over the edge of the face.
bool TakesTurns(const Rig& rig, std::size_t part)
{
    const auto replacesIt = [part](const Rig::Part& other) { return other.replaces == static_cast<int>(part); };
    return rig.parts[part].replaces >= 0 || std::ranges::any_of(rig.parts, replacesIt);
}
}  // namespace

void CatRim::DeclareFields(FieldList& fields)
{
    fields.Add("color", &CatRim::color);
    fields.Add("width", &CatRim::width);
}

void CatRim::DoDraw(Painter& painter)
{
    const RigPlayer* figure = isShown ? GetComponent<RigPlayer>() : nullptr;
    // It would shine through a figure that fades.
    if (!figure || !figure->rig() || figure->color().a < 1)
        return;

    FollowFigure(*figure);
    painter.AddMesh(silhouette, material);
}

void CatRim::FollowFigure(const RigPlayer& figure)
{
    if (rig != figure.rig())
    {
        rig = figure.rig();
        material.mainTexture = rig->material->mainTexture;
        material.color = Color::black;
        material.colorAdd = color;
        TakeParts();
    }
    silhouette.vertices.clear();
    for (const auto& [corner, isRound] : parts)
    {
        const Vector3* corners = &figure.mesh()->vertices[corner];
        if (isRound)
            AddEnlarged(corners);
        else
            AddShiftedCopies(corners);
    }
}

void CatRim::TakeParts()
{
    parts.clear();
    silhouette.uv.clear();
    std::size_t next = 0;
    for (std::size_t part = 0; part < rig->parts.size(); ++part)
    {
        const std::size_t first = std::exchange(next, next + 2 * rig->parts[part].ribs.size());
        if (next - first != 4 || TakesTurns(*rig, part))  // those with more corners are tails
            continue;
        // The first is the body; ears have a hinge.
        const bool isRound = !parts.empty() && rig->parts[part].along == Rig::Part().along;
        parts.push_back({first, isRound});
        for (std::size_t copy = 0; copy < (isRound ? 1 : std::size(DIAGONALS)); ++copy)
            silhouette.uv.insert(silhouette.uv.end(), &rig->uv[first], &rig->uv[first] + 4);
    }
    silhouette.triangles.clear();
    for (std::size_t first = 0; first < silhouette.uv.size(); first += 4)
        for (const std::size_t corner : {0, 1, 2, 3, 2, 1})
            silhouette.triangles.push_back(static_cast<std::uint16_t>(first + corner));
}

/// For what may have any shape.
void CatRim::AddShiftedCopies(const Vector3* corners)
{
    for (const Vector2 diagonal : DIAGONALS)
        for (int corner = 0; corner < 4; ++corner)
            silhouette.vertices.push_back(corners[corner] + Vector3(diagonal * width, 0));
}

/// For heads and the like. They move most, and so only one copy is painted instead of four.
void CatRim::AddEnlarged(const Vector3* corners)
{
    const auto step = [this](const Vector3& side)  // none for a part that is hidden: it has no size
    { return side * (width / std::max(glm::length(side), 1e-6f)); };
    const Vector3 right = step(corners[2] - corners[0]), up = step(corners[1] - corners[0]);
    silhouette.vertices.push_back(corners[0] - right - up);
    silhouette.vertices.push_back(corners[1] - right + up);
    silhouette.vertices.push_back(corners[2] + right - up);
    silhouette.vertices.push_back(corners[3] + right + up);
}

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
    const Painter::State outside = painter.state;
    for (const Vector2 side : {Vector2(1, 1), Vector2(1, -1), Vector2(-1, 1), Vector2(-1, -1)})
    {
        painter.state.toScreen[3] = outside.toScreen * Vector4(side * width, 0, 1);
        painter.AddMesh(silhouette, material);
    }
    painter.state = outside;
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
    std::ranges::transform(
        corners, silhouette.vertices.begin(), [&](std::size_t corner) { return figure.mesh()->vertices[corner]; });
}

void CatRim::TakeParts()
{
    corners.clear();
    silhouette.uv.clear();
    silhouette.triangles.clear();
    std::size_t next = 0;
    for (std::size_t part = 0; part < rig->parts.size(); ++part)
    {
        const std::size_t first = std::exchange(next, next + 2 * rig->parts[part].ribs.size());
        if (next - first != 4 || TakesTurns(*rig, part))  // those with more corners are tails
            continue;
        for (const std::size_t corner : {0, 1, 2, 3, 2, 1})
            silhouette.triangles.push_back(static_cast<std::uint16_t>(corners.size() + corner));
        for (std::size_t corner = first; corner < next; ++corner)
        {
            corners.push_back(corner);
            silhouette.uv.push_back(rig->uv[corner]);
        }
    }
    silhouette.vertices.resize(corners.size());
}

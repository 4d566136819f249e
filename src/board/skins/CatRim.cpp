#include "board/skins/CatRim.h"

#include <algorithm>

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
        silhouette.uv = rig->uv;
        TakeTriangles(*figure.mesh());
    }
    silhouette.vertices = figure.mesh()->vertices;
    silhouette.colors = figure.mesh()->colors;
}

void CatRim::TakeTriangles(const Mesh& figure)
{
    silhouette.triangles.clear();
    auto corner = figure.triangles.begin();
    for (std::size_t part = 0; part < rig->parts.size(); ++part)
    {
        const std::size_t numRibs = rig->parts[part].ribs.size();
        const auto end = corner + static_cast<std::ptrdiff_t>(numRibs > 0 ? 6 * (numRibs - 1) : 0);
        if (!TakesTurns(*rig, part))
            silhouette.triangles.insert(silhouette.triangles.end(), corner, end);
        corner = end;
    }
}

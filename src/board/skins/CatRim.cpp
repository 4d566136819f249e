#include "board/skins/CatRim.h"

#include "engine/data/Fields.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/Mesh.h"

REGISTER_COMPONENT(CatRim);

void CatRim::DeclareFields(FieldList& fields)
{
    fields.Add("color", &CatRim::color);
    fields.Add("width", &CatRim::width);
}

void CatRim::DoDraw(Painter& painter)
{
    const MeshRenderer* figure = isShown ? GetComponent<MeshRenderer>() : nullptr;
    if (!figure || !figure->mesh || figure->materials.empty())
        return;
    // It would shine through a figure that fades.
    const Mesh& mesh = *figure->mesh;
    if (!mesh.colors.empty() && mesh.colors.front().a < 1)
        return;

    material.mainTexture = figure->materials.front()->mainTexture;
    material.color = Color::black;
    material.colorAdd = color;
    const Painter::State outside = painter.state;
    for (const Vector2 side : {Vector2(1, 1), Vector2(1, -1), Vector2(-1, 1), Vector2(-1, -1)})
    {
        painter.state.toScreen[3] = outside.toScreen * Vector4(side * width, 0, 1);
        painter.AddMesh(mesh, material);
    }
    painter.state = outside;
}

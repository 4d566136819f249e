/*
 * Shows one cat's place in the bar with two mesh renderers, and keeps a box collider as large as
 * its grid. DoCreate makes these parts, so it must come before the other calls, and SetColors
 * paints the materials that SetPicture puts in.
 */
#include "board/playfield/NimbrelCatBarCell.h"

#include "core/values/KVNTextFormat.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/BoxCollider.h"

REGISTER_COMPONENT(NimbrelCatBarCell);

void NimbrelCatBarCell::DoCreate()
{
    object().layer = Layers::IndexOf("CatBar");
    object().AddComponent<BoxCollider>();
    grid = object().AddChild("grid").AddComponent<MeshRenderer>();
    silhouette = object().AddChild("silhouette").AddComponent<MeshRenderer>();
}

void NimbrelCatBarCell::SetPicture(const TexturePtr& square)
{
    // Each part gets a material of its own, since the two differ in colour. A new picture brings
    // new materials, so the colours must be set again after it.
    for (const Ref<MeshRenderer>& part : {grid, silhouette})
    {
        auto material = std::make_shared<Material>();
        material->mainTexture = square;
        part->materials = {material};
    }
}

void NimbrelCatBarCell::ConfigureCell(int catIndex, CatDefinition::CatType type, const std::shared_ptr<Mesh>& gridMesh,
    const std::shared_ptr<Mesh>& silhouetteMesh, Vector2 gridSize)
{
    _catIndex = catIndex;
    _catType = type;
    object().name = FormatText("Cat_Bar_Cell_{0}", catIndex);
    grid->mesh = gridMesh;
    silhouette->mesh = silhouetteMesh;
    Need<BoxCollider>().size = Vector3(gridSize, 1);
}

void NimbrelCatBarCell::SetColors(Color gridColor, Color silhouetteColor)
{
    // A fully transparent grid is not drawn at all. Whether the silhouette is drawn is left to
    // SetSilhouetteVisible.
    grid->SetEnabled(gridColor.a > 0);
    grid->materials.front()->color = gridColor;
    silhouette->materials.front()->color = silhouetteColor;
}

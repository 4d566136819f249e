#include "board/NimbrelTiledSurface.h"

#include "core/KVNQuadMesh.h"
#include "engine/Engine.h"
#include "engine/Fields.h"

REGISTER_COMPONENT(NimbrelTiledSurface);

namespace
{
/// The art is drawn for a screen as wide as this.
constexpr float DESIGN_WIDTH = 1080;
}  // namespace

void NimbrelTiledSurface::DeclareFields(FieldList& fields)
{
    fields.Add("sprite", &NimbrelTiledSurface::sprite);
}

void NimbrelTiledSurface::DoCreate()
{
    mesh = KVNQuadMesh::Create(0, 0);
    material = std::make_shared<Material>(Look::Tiled);
    material->mainTexture = sprite->texture;
    auto& renderer = object().AddComponent<MeshRenderer>();
    renderer.mesh = mesh;
    renderer.materials = {material};
}

Vector2 NimbrelTiledSurface::tileSize() const
{
    const Screen& screen = Engine::instance().screen();
    const float shortSide = static_cast<float>(std::min(screen.width(), screen.height()));
    return sprite->texture->size() * shortSide / DESIGN_WIDTH;
}

void NimbrelTiledSurface::Cover(Vector3 center, Vector2 size, float degrees)
{
    const Vector2 tile = tileSize();
    KVNQuadMesh::SetSize(*mesh, size.x, size.y);
    // A strip shows its tile from edge to edge. Half a pixel further the next row of tiles would shine through.
    const float margin = size.y == tile.y ? 0.5f / tile.y : 0;
    mesh->uv = {{0, margin}, {0, 1 - margin}, {1, margin}, {1, 1 - margin}};
    material->textureScale = size / tile;
    object().SetLocalPosition(center);
    object().SetLocalEulerAngles({0, 0, degrees});
}

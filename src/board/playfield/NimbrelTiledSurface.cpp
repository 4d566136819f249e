/*
 * Covers a rectangle with a repeated picture by means of a single quad, whose material scales the
 * texture.
 */
#include "board/playfield/NimbrelTiledSurface.h"

#include "core/geometry/KVNQuadMesh.h"
#include "engine/Engine.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(NimbrelTiledSurface);

namespace
{
/// The art is drawn for a screen as wide as this.
constexpr float DESIGN_WIDTH = 1080;
}  // namespace

void NimbrelTiledSurface::DeclareFields(FieldList& fields)
{
    fields.Need("sprite", &NimbrelTiledSurface::sprite);
}

void NimbrelTiledSurface::DoCreate()
{
    material = std::make_shared<Material>(Look::Tiled);
    material->mainTexture = sprite->texture;
    object().AddComponent<MeshRenderer>().materials = {material};
}

Vector2 NimbrelTiledSurface::tileSize() const
{
    const Screen& screen = Engine::instance().screen();
    // The shorter side counts, so turning the device leaves the tiles as large as they were. On
    // 720 by 1280, a picture of 540 by 120 becomes 360 by 80.
    const float shortSide = static_cast<float>(std::min(screen.width(), screen.height()));
    return sprite->texture->size() * shortSide / DESIGN_WIDTH;
}

void NimbrelTiledSurface::Cover(Vector3 center, Vector2 size, float degrees)
{
    Need<MeshRenderer>().mesh = KVNQuadMesh::Create(size.x, size.y);
    // This is the number of repeats each way: a strip of 1440 by 80 shows a tile of 360 by 80 four
    // times along and once across.
    material->textureScale = size / tileSize();
    object().SetLocalPosition(center);
    object().SetLocalEulerAngles({0, 0, degrees});
}

#pragma once

#include <memory>

#include "engine/pictures/Sprite.h"
#include "engine/world/Mesh.h"

/// A rectangle of the playfield's surroundings that a picture covers again and again, equally large on every screen.
class NimbrelTiledSurface : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// World units that the picture is high and wide.
    Vector2 tileSize() const;
    /// A strip's picture repeats along it only, and fills it from side to side.
    void Cover(Vector3 center, Vector2 size, float degrees = 0);

    void DoCreate() override;

private:
    SpritePtr sprite;
    std::shared_ptr<Material> material;
};

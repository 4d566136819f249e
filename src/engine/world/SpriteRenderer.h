#pragma once

#include "engine/pictures/Sprite.h"
#include "engine/scene/ComponentClass.h"
#include "engine/world/Material.h"

/// Shows a sprite in the world, with its pivot on the object.
class SpriteRenderer : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    SpritePtr sprite;
    Color color = Color::white;
    /// Null for the usual look.
    std::shared_ptr<Material> material;

    /// The sprite's rectangle in the object's own space.
    Rect localRect() const;

    void DoDraw(Painter& painter) override;
};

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
    /// How large it is drawn, in the object's units; the sprite's own size while it is 0.
    Vector2 size{0};
    /// Copies of the picture fill the size, rather than one that is stretched. They begin at the material's
    /// `textureOffset`, so changing that lets them pass by.
    bool isTiled = false;
    /// Among things that are equally far, those with a higher one lie over the others.
    int sortingOrder = 0;

    /// The sprite's rectangle in the object's own space.
    Rect localRect() const;

    void DoDraw(Painter& painter) override;
};

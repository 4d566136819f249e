#include "engine/world/SpriteRenderer.h"

#include "engine/data/Fields.h"
#include "engine/drawing/Painter.h"

REGISTER_COMPONENT(SpriteRenderer);

void SpriteRenderer::DeclareFields(FieldList& fields)
{
    fields.Add("sprite", &SpriteRenderer::sprite);
    fields.Add("color", &SpriteRenderer::color);
}

Rect SpriteRenderer::localRect() const
{
    if (!sprite)
        return {};
    const Vector2 size = sprite->textureRect.size() / sprite->pixelsPerUnit;
    return {-size.x * sprite->pivot.x, -size.y * sprite->pivot.y, size.x, size.y};
}

void SpriteRenderer::DoDraw(Painter& painter)
{
    if (sprite)
        painter.AddSprite(*sprite, localRect(), painter.PaintFor(color, material.get()));
}

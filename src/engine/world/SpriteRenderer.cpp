/*
 * Draws a sprite, either once over its rectangle or as a repeating picture. DoDraw shifts the
 * painter's depth by the sorting order, takes the place from localRect, and builds one paint from
 * the colour, the material and its passing light for both ways of drawing.
 */
#include "engine/world/SpriteRenderer.h"

#include "engine/data/Fields.h"
#include "engine/drawing/Painter.h"

REGISTER_COMPONENT(SpriteRenderer);

namespace
{
/// What one step of the sorting order is worth in distance.
constexpr float ORDER_STEP = 0.001f;
}  // namespace

void SpriteRenderer::DeclareFields(FieldList& fields)
{
    fields.Add("sprite", &SpriteRenderer::sprite);
    fields.Add("color", &SpriteRenderer::color);
    fields.Add("material", &SpriteRenderer::material);
    fields.Add("size", &SpriteRenderer::size);
    fields.Add("isTiled", &SpriteRenderer::isTiled);
    fields.Add("sortingOrder", &SpriteRenderer::sortingOrder);
}

Rect SpriteRenderer::localRect() const
{
    if (!sprite)
        return {};
    // A picture of 200 by 100 pixels at 100 a unit is 2 by 1 units; with its pivot in the middle
    // the rectangle starts at -1, -0.5.
    const Vector2 drawn = size != Vector2(0) ? size : sprite->textureRect.size() / sprite->pixelsPerUnit;
    return {-drawn.x * sprite->pivot.x, -drawn.y * sprite->pivot.y, drawn.x, drawn.y};
}

void SpriteRenderer::DoDraw(Painter& painter)
{
    if (!sprite)
        return;
    // An order of 5 brings it 0.005 nearer, so larger gaps in distance still win.
    painter.state.depth -= static_cast<float>(sortingOrder) * ORDER_STEP;
    const Rect place = localRect();
    Painter::Paint paint = painter.PaintFor(color, material.get());
    if (material)
        paint.light = material->LightOver(place);
    if (!isTiled)
        return painter.AddSprite(*sprite, place, paint);
    // How often the whole texture fits: 4 units at 100 pixels each hold 2 copies of one 200 wide.
    const Vector2 copies = place.size() * sprite->pixelsPerUnit / sprite->texture->size();
    // Whole copies make no difference, so only the fraction of an ever-growing offset is kept.
    const Vector2 start = material ? glm::fract(material->textureOffset) : Vector2(0);
    painter.AddTexture(*sprite->texture, place, {start.x, start.y, copies.x, copies.y}, paint);
}

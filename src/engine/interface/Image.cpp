/*
 * Draws a sprite, or a plain rectangle when there is none, in the colour multiplied by the tint.
 * The override sprite goes before the own one, and displayedRect() decides for drawing and
 * lighting alike which part of the rectangle is covered.
 */
#include "engine/interface/Image.h"

#include "engine/data/Fields.h"
#include "engine/drawing/Painter.h"
#include "engine/interface/UIRect.h"

REGISTER_COMPONENT(Image);

namespace
{
/// The largest rectangle of that shape in the place. Both have their pivot at the same point, the origin.
Rect Fit(Vector2 shape, const UIRect& place)
{
    // The smaller ratio is the one at which both sides fit. A shape of 200 x 100 in a place of 300
    // x 300 has ratios 1.5 and 3, so it becomes 300 x 150; with the pivot in the middle it starts
    // at -150, -75.
    const Vector2 size = shape * std::min(place.size().x / shape.x, place.size().y / shape.y);
    return {-size.x * place.pivot().x, -size.y * place.pivot().y, size.x, size.y};
}
}  // namespace

void Image::DeclareFields(FieldList& fields)
{
    Graphic::DeclareFields(fields);
    fields.Add("sprite", &Image::_sprite);
    fields.Add("keepsAspect", &Image::keepsAspect);
}

void Image::SetSprite(SpritePtr sprite)
{
    _sprite = std::move(sprite);
}

void Image::SetOverrideSprite(SpritePtr sprite)
{
    _overrideSprite = std::move(sprite);
}

Rect Image::displayedRect() const
{
    const SpritePtr& shown = shownSprite();
    // The shape is that of the sprite shown, so an override may cover another part than the own
    // sprite would.
    return shown && keepsAspect ? Fit(shown->textureRect.size(), rect()) : rect().rect();
}

void Image::DoDraw(Painter& painter)
{
    Painter::Paint paint = painter.PaintFor(color() * tint(), material().get());
    if (material())
        paint.light = material()->LightOver(displayedRect());
    if (const SpritePtr& shown = shownSprite())
        painter.AddSprite(*shown, displayedRect(), paint);
    else
        painter.AddRectangle(displayedRect(), paint);
}

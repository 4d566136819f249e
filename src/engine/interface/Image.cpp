#include "engine/interface/Image.h"

#include "engine/data/Fields.h"
#include "engine/drawing/Painter.h"
#include "engine/interface/UIRect.h"

REGISTER_COMPONENT(Image);

namespace
{
/// The largest rectangle of that shape in the middle of the place.
Rect Fit(Vector2 shape, const Rect& place)
{
    const Vector2 size = shape * std::min(place.width / shape.x, place.height / shape.y);
    return {place.center().x - size.x / 2, place.center().y - size.y / 2, size.x, size.y};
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
    const Rect place = rect().rect();
    return shown && keepsAspect ? Fit(shown->textureRect.size(), place) : place;
}

void Image::DoDraw(Painter& painter)
{
    const Painter::Paint paint = painter.PaintFor(color() * tint(), material().get());
    if (const SpritePtr& shown = shownSprite())
        painter.AddSprite(*shown, displayedRect(), paint);
    else
        painter.AddRectangle(displayedRect(), paint);
}

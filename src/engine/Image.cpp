/*
 * Fills its rectangle with colour times tint. The override sprite has a field of its own, so
 * setting it leaves the sprite as it was.
 */
#include "engine/Image.h"

#include "engine/Fields.h"
#include "engine/Painter.h"
#include "engine/UIRect.h"

REGISTER_COMPONENT(Image);

void Image::DeclareFields(FieldList& fields)
{
    // Graphic's fields come first and so lead the declaration order.
    Graphic::DeclareFields(fields);
    fields.Add("sprite", &Image::_sprite);
    fields.Add("keepsAspect", &Image::keepsAspect);
}

void Image::SetSprite(SpritePtr sprite)
{
    _sprite = std::move(sprite);
    MarkDirty();
}

void Image::SetOverrideSprite(SpritePtr sprite)
{
    _overrideSprite = std::move(sprite);
    MarkDirty();
}

void Image::DoDraw(Painter& painter)
{
    painter.AddRectangle(rect().rect(), color() * tint());
}

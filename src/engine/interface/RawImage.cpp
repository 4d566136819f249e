/*
 * Draws a texture, or a part of it, as one quad in the rectangle, tinted and lit through the
 * painter. DoDraw leaves early without a texture, which displayedRect relies on when it keeps the
 * aspect.
 */
#include "engine/interface/RawImage.h"

#include "engine/data/Fields.h"
#include "engine/drawing/Painter.h"
#include "engine/interface/UIRect.h"

REGISTER_COMPONENT(RawImage);

void RawImage::DeclareFields(FieldList& fields)
{
    Graphic::DeclareFields(fields);
    fields.Add("texture", &RawImage::_texture);
    fields.Add("uvRect", &RawImage::uvRect);
    fields.Add("tiling", &RawImage::tiling);
    fields.Add("keepsAspect", &RawImage::keepsAspect);
}

void RawImage::DoDraw(Painter& painter)
{
    const Rect uv{uvRect.x * tiling, uvRect.y * tiling, uvRect.width * tiling, uvRect.height * tiling};
    if (!_texture || uv.width == 0 || uv.height == 0)
        return;
    Painter::Paint paint = painter.PaintFor(color() * tint(), material().get());
    if (material())
        paint.light = material()->LightOver(displayedRect());
    painter.AddTexture(*_texture, displayedRect(), uv, paint);
}

Rect RawImage::displayedRect() const
{
    if (!keepsAspect)
        return rect().rect();
    // The absolute value keeps a mirrored part, with a negative width or height, from turning the
    // size negative.
    const Vector2 shape = _texture->size() * glm::abs(uvRect.size());
    const Vector2 fitting = rect().size() / shape;
    // The smaller ratio wins: a texture of 200 by 100 in a square of 100 has ratios 0.5 and 1 and
    // is drawn 100 by 50.
    const Vector2 size = shape * std::min(fitting.x, fitting.y);
    return {-size.x * rect().pivot().x, -size.y * rect().pivot().y, size.x, size.y};
}

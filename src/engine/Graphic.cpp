/*
 * Keeps colour, tint and material, and fades the tint: CrossFadeTint notes the fade and DoFrame
 * carries it out.
 */
#include "engine/Graphic.h"

#include "engine/Fields.h"

void Graphic::DeclareFields(FieldList& fields)
{
    fields.Add("color", &Graphic::_color);
    fields.Add("receivesPointer", &Graphic::receivesPointer);
}

void Graphic::SetColor(Color color)
{
    if (_color == color)
        return;
    _color = color;
    MarkDirty();
}

void Graphic::SetTint(Color tint)
{
    // Ends a running fade even if the tint already fits, or the next DoFrame would overwrite it.
    fadeSeconds = 0;
    if (_tint == tint)
        return;
    _tint = tint;
    MarkDirty();
}

void Graphic::CrossFadeTint(Color tint, float seconds)
{
    if (seconds <= 0)
        return SetTint(tint);
    // Starts from the present tint, so interrupting another fade causes no jump.
    fadeStart = _tint;
    fadeEnd = tint;
    fadeSeconds = seconds;
    fadedSeconds = 0;
}

void Graphic::SetMaterial(std::shared_ptr<Material> material)
{
    _material = std::move(material);
    MarkDirty();
}

void Graphic::DoFrame(float deltaTime)
{
    if (fadeSeconds <= 0)
        return;
    fadedSeconds += deltaTime;
    // Capped, so a long frame ends exactly on fadeEnd.
    const float factor = std::min(fadedSeconds / fadeSeconds, 1.0f);
    _tint = Mix(fadeStart, fadeEnd, factor);
    if (factor == 1)
        fadeSeconds = 0;
    MarkDirty();
}

void Graphic::MarkDirty() {}

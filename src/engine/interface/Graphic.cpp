/*
 * Holds the colour, tint and material of a visible component and can fade the tint over time.
 * Fades are told apart by the counter `lastFade`: setting a tint or starting a fade raises it, and
 * a running fade that finds another number than its own ends without writing.
 */
#include "engine/interface/Graphic.h"

#include "engine/data/Fields.h"

void Graphic::DeclareFields(FieldList& fields)
{
    fields.Add("color", &Graphic::_color);
    fields.Add("receivesPointer", &Graphic::receivesPointer);
}

void Graphic::SetColor(Color color)
{
    _color = color;
}

void Graphic::SetTint(Color tint)
{
    ++lastFade;
    _tint = tint;
}

void Graphic::CrossFadeTint(Color tint, float seconds)
{
    // Without this the fade's loop would never run, and the tint would stay as it was.
    if (seconds <= 0)
        return SetTint(tint);
    StartRoutine(FadeTint(tint, seconds, ++lastFade));
}

Routine Graphic::FadeTint(Color end, float seconds, int fade)
{
    const Color start = _tint;
    for (float passed = 0; passed < seconds;)
    {
        co_await Until{[&](float deltaTime)
            {
                passed += deltaTime;
                return true;
            }};
        if (fade != lastFade)
            co_return;
        // The cap makes the last step land on `end` exactly, even when a long frame passes the
        // time.
        _tint = Mix(start, end, std::min(passed / seconds, 1.0f));
    }
}

void Graphic::SetMaterial(std::shared_ptr<Material> material)
{
    _material = std::move(material);
}

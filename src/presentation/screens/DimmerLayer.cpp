/*
 * Moves a strength over time and draws the rectangle with the paint that the shared dimmer works
 * out for this layer.
 */
#include "presentation/screens/DimmerLayer.h"

#include "engine/drawing/Painter.h"
#include "engine/interface/UIRect.h"
#include "presentation/screens/KVNBackgroundDimmerShared.h"
#include "presentation/tweens/KVNValueTweeners.h"

void DimmerLayer::FadeTo(float strength)
{
    // The old fade stops where it is, and the new one starts from that strength, so the darkness
    // does not jump.
    if (fade)
        fade->Remove(/*tweenValueToEnd*/ false);
    const auto write = WhileAlive(this, [this](float value) { _strength = value; });
    fade = KVNFloatValueTweener::GetPooledTween(
        _strength, strength, write, {.duration = 0.2f, .easing = TweenEasing::QuadOut});
    fade->Start();
}

void DimmerLayer::DoDraw(Painter& painter)
{
    if (dimmer)
        painter.AddRectangle(rect().rect(), painter.PaintFor(dimmer->ShareOf(*this)));
}

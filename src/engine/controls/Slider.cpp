/*
 * Turns a finger's position into a value from 0 to 1 and moves the anchors of fill and handle to
 * it. Press and drag both go through FollowFinger to SetValue, which clamps, shows the value and
 * then tells the listeners.
 */
#include "engine/controls/Slider.h"

#include <algorithm>

#include "engine/interface/UIRect.h"

REGISTER_COMPONENT(Slider);

void Slider::DeclareFields(FieldList& fields)
{
    Selectable::DeclareFields(fields);
    fields.Add("fill", &Slider::fill);
    fields.Add("handle", &Slider::handle);
    fields.Add("value", &Slider::_value);
    fields.Add("onValueChanged", &Slider::onValueChanged);
}

void Slider::DoEnable()
{
    Selectable::DoEnable();
    // A value from the fields hasn't passed through SetValue, so it is shown here, without an
    // event.
    ShowValue();
}

void Slider::SetValue(float value)
{
    value = std::clamp(value, 0.0f, 1.0f);
    if (_value == value)
        return;
    _value = value;
    ShowValue();
    onValueChanged.Trigger(value);
}

void Slider::DoPointerDown(const PointerEvent& event)
{
    Selectable::DoPointerDown(event);
    FollowFinger(event);
}

void Slider::DoDrag(const PointerEvent& event)
{
    FollowFinger(event);
}

void Slider::FollowFinger(const PointerEvent& event)
{
    // The handle's middle goes from end to end of the rectangle it lies in.
    const SceneObject* lane = handle ? handle->object().parent() : &object();
    if (!IsUsable() || !lane->uiRect())
        return;
    const Rect way = lane->uiRect()->rect();
    // With x = -100 and a width of 200, a finger at 50 gives (50 + 100) / 200 = 0.75. A width of 0
    // would mean a division by zero.
    if (way.width > 0)
        SetValue((lane->uiRect()->FromScreen(event.position).x - way.x) / way.width);
}

void Slider::ShowValue()
{
    if (fill)
        fill->SetAnchors(fill->anchorMin(), {_value, fill->anchorMax().y});
    if (handle)
        handle->SetAnchors({_value, handle->anchorMin().y}, {_value, handle->anchorMax().y});
}

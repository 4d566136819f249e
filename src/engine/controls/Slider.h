#pragma once

#include "engine/controls/Selectable.h"
#include "engine/data/UIEvent.h"

/// A value between 0 and 1 that is set by dragging along its rectangle, or only shows how far something has come.
class Slider : public Selectable, public PointerDragHandler
{
public:
    static void DeclareFields(FieldList& fields);

    /// Ends at the value; it and the handle lie in rectangles of their own that span the way. Both may be missing.
    Ref<UIRect> fill, handle;

    float value() const { return _value; }
    void SetValue(float value);
    UIEvent<float> onValueChanged;

    void DoPointerDown(const PointerEvent& event) override;
    void DoDrag(const PointerEvent& event) override;
    void DoEnable() override;

private:
    void FollowFinger(const PointerEvent& event);
    void ShowValue();

    float _value = 0;
};

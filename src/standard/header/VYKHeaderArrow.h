#pragma once

#include "engine/basics/Values.h"
#include "engine/scene/Component.h"

/// Points up or down, for a control that unfolds something below the header.
class VYKHeaderArrow : public Component
{
public:
    static constexpr Vector3 ARROW_EXPANDED{0, 0, 0}, ARROW_COLLAPSED{0, 0, 180};

    static void DeclareFields(FieldList& fields);

    bool expanded() const { return _expanded; }
    void Toggle(float duration) { _expanded ? Collapse(duration) : Expand(duration); }
    void Collapse(float duration);
    void Expand(float duration);

private:
    // As controls in a data file call them.
    void Toggle() { Toggle(duration); }
    void Collapse() { Collapse(duration); }
    void Expand() { Expand(duration); }
    void Turn(Vector3 from, Vector3 to, float seconds);

    float duration = 0.25f;
    bool _expanded = false;
};

/*
 * Turns an arrow between two fixed angles and remembers which of the two it is meant to show.
 * Calls from code bring their own duration, while those from a data file use the duration field.
 */
#include "standard/header/VYKHeaderArrow.h"

#include "engine/data/Fields.h"
#include "presentation/tweens/KVNTransformTweeners.h"

REGISTER_COMPONENT(VYKHeaderArrow);

void VYKHeaderArrow::DeclareFields(FieldList& fields)
{
    fields.Add("duration", &VYKHeaderArrow::duration);
    fields.AddOperation<VYKHeaderArrow>("Toggle", &VYKHeaderArrow::Toggle);
    fields.AddOperation<VYKHeaderArrow>("Collapse", &VYKHeaderArrow::Collapse);
    fields.AddOperation<VYKHeaderArrow>("Expand", &VYKHeaderArrow::Expand);
}

void VYKHeaderArrow::Collapse(float seconds)
{
    // Set before the turn begins, so expanded() tells the state aimed at, and a Toggle in the
    // middle of a turn heads back.
    _expanded = false;
    Turn(ARROW_EXPANDED, ARROW_COLLAPSED, seconds);
}

void VYKHeaderArrow::Expand(float seconds)
{
    _expanded = true;
    Turn(ARROW_COLLAPSED, ARROW_EXPANDED, seconds);
}

void VYKHeaderArrow::Turn(Vector3 from, Vector3 to, float seconds)
{
    KVNRotationTweener::GetPooledTween(from, to, object(), {.duration = seconds, .easing = TweenEasing::IOSEaseInOut})
        ->Start();
}

#pragma once

#include "engine/controls/Pointer.h"
#include "engine/scene/ComponentClass.h"
#include "engine/scene/Event.h"

/// Tells of a finger that is dragged over its object, also when the drag began on a control below that.
class DragTrigger : public Component, public PointerDragHandler
{
public:
    Event<const PointerEvent&> onDrag, onEndDrag;

    void DoDrag(const PointerEvent& event) override;
    void DoEndDrag(const PointerEvent& event) override { onEndDrag.Trigger(event); }
};

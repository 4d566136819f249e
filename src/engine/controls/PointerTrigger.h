#pragma once

#include "engine/controls/Pointer.h"
#include "engine/scene/ComponentClass.h"
#include "engine/scene/Event.h"

/// Tells everything that a finger does on its object: one with a graphic, or one of the world whose box receives it.
///
/// It takes the click even after a drag, so whoever listens decides what a drag was meant for.
class PointerTrigger : public Component,
                       public PointerPressHandler,
                       public PointerClickHandler,
                       public PointerDragHandler
{
public:
    Event<const PointerEvent&> onPointerDown, onPointerUp, onPointerEnter, onPointerExit, onPointerClick;
    Event<const PointerEvent&> onBeginDrag, onDrag, onEndDrag;

    void DoPointerDown(const PointerEvent& event) override { onPointerDown.Trigger(event); }
    void DoPointerUp(const PointerEvent& event) override { onPointerUp.Trigger(event); }
    void DoPointerEnter(const PointerEvent& event) override { onPointerEnter.Trigger(event); }
    void DoPointerExit(const PointerEvent& event) override { onPointerExit.Trigger(event); }
    void DoPointerClick(const PointerEvent& event) override { onPointerClick.Trigger(event); }
    void DoBeginDrag(const PointerEvent& event) override { onBeginDrag.Trigger(event); }
    void DoDrag(const PointerEvent& event) override { onDrag.Trigger(event); }
    void DoEndDrag(const PointerEvent& event) override { onEndDrag.Trigger(event); }
};

/*
 * Passes drag steps to listeners while the component runs and is interactable.
 */
#include "engine/controls/DragTrigger.h"

#include "engine/interface/CanvasGroup.h"

REGISTER_COMPONENT(DragTrigger);

void DragTrigger::DoDrag(const PointerEvent& event)
{
    if (isRunning() && CanvasGroup::IsInteractable(object()))
        onDrag.Trigger(event);
}

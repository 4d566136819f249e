/*
 * Passes a change of hand to each instanced header layout, after MirroredWhenSideways has adapted
 * it to that layout's type.
 */
#include "shell/header/NimbrelHeaderController.h"

#include "shell/ui/MirroredWhenSideways.h"

REGISTER_COMPONENT(NimbrelHeaderController);

void NimbrelHeaderController::HandleHandednessChanged(KVNHandedness handedness)
{
    for (const Ref<VYKHeaderElementsBase>& elements : GetInstancedLayouts())
        elements->HandleHandednessChanged(MirroredWhenSideways(handedness, elements->layoutType()));
}

#include "shell/ui/NimbrelHeaderController.h"

#include "content/NimbrelUserSettings.h"
#include "shell/ui/MirroredWhenSideways.h"

REGISTER_COMPONENT(NimbrelHeaderController);

void NimbrelHeaderController::HandleLayoutChanged(const KVNLayout& layout)
{
    VYKHeaderController::HandleLayoutChanged(layout);
    // A change of hands is one of the layout too, and only so does a hidden header hear of it.
    HandleHandednessChanged(NimbrelUserSettings::instance().handednessPreference);
}

void NimbrelHeaderController::HandleHandednessChanged(KVNHandedness handedness)
{
    for (const Ref<VYKHeaderElementsBase>& elements : GetInstancedLayouts())
        elements->HandleHandednessChanged(MirroredWhenSideways(handedness, elements->layoutType()));
}

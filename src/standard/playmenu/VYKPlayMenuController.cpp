#include "standard/playmenu/VYKPlayMenuController.h"

REGISTER_COMPONENT(VYKPlayMenuController);

void VYKPlayMenuController::ConfigureWithButtons(const std::vector<VYKPlayButtonConfig>& configs)
{
    for (const Ref<VYKPlayMenuElements>& elements : GetInstancedLayouts())
    {
        elements->ConfigureWithButtons(configs);
        elements->SetCancelButtonCallback(WhileAlive(this, &VYKPlayMenuController::OnCancelButtonPressed));
    }
}

void VYKPlayMenuController::OnCancelButtonPressed()
{
    if (onCancelCallback)
        onCancelCallback();
}

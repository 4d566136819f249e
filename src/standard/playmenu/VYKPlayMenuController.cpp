/*
 * Passes the menu's entries, and later changes to them, to each instanced layout.
 * ConfigureWithButtons has to come first, because the setters find the buttons by the ids it hands
 * out. They all go through ChangeButtons, which applies one change to the named buttons in each
 * layout, so the variants stay alike.
 */
#include "standard/playmenu/VYKPlayMenuController.h"

REGISTER_COMPONENT(VYKPlayMenuController);

namespace
{
VYKSimplePlayMenuButton::SimpleButtonType ShapeOf(std::size_t index, std::size_t numButtons)
{
    using enum VYKSimplePlayMenuButton::SimpleButtonType;
    // Tested first, because index 0 would otherwise count as Top. Three buttons give Top, Middle
    // and Bottom; two give Top and Bottom.
    if (numButtons == 1)
        return Single;
    return index == 0 ? Top : index == numButtons - 1 ? Bottom : Middle;
}
}  // namespace

void VYKPlayMenuController::ConfigureWithButtons(const std::vector<VYKPlayButtonConfig>& configs)
{
    for (const Ref<VYKPlayMenuElements>& elements : GetInstancedLayouts())
    {
        elements->ConfigureWithButtons(configs);
        elements->SetCancelButtonCallback(WhileAlive(this, &VYKPlayMenuController::OnCancelButtonPressed));
        // The shape follows from the position in configs. Buttons of another class fail the cast
        // and keep their look.
        for (std::size_t index = 0; index < configs.size(); ++index)
            if (auto* button = dynamic_cast<VYKSimplePlayMenuButton*>(elements->GetButton(configs[index].id)))
                button->SetupSimpleButton(ShapeOf(index, configs.size()));
    }
}

void VYKPlayMenuController::SetButtonCallback(const std::function<void()>& action, int id)
{
    ChangeButtons({id}, [&](VYKPlayMenuElementsButton& button) { button.SetClickAction(action); });
}

void VYKPlayMenuController::SetButtonSprite(const SpritePtr& sprite, int id)
{
    ChangeButtons({id},
        [&](VYKPlayMenuElementsButton& button)
        {
            // The icon is an optional field, so a button without one is passed over.
            if (button.buttonIcon())
                button.buttonIcon()->SetSprite(sprite);
        });
}

void VYKPlayMenuController::SetButtonInteractability(bool allow, const std::vector<int>& ids)
{
    ChangeButtons(ids, [&](VYKPlayMenuElementsButton& button) { button.SetInteractable(allow); });
}

void VYKPlayMenuController::SetButtonVisibility(bool visible, const std::vector<int>& ids)
{
    ChangeButtons(ids, [&](VYKPlayMenuElementsButton& button) { button.object().SetActive(visible); });
}

void VYKPlayMenuController::ChangeButtons(
    const std::vector<int>& ids, const std::function<void(VYKPlayMenuElementsButton&)>& change)
{
    for (const Ref<VYKPlayMenuElements>& elements : GetInstancedLayouts())
        for (const int id : ids)
            if (VYKPlayMenuElementsButton* button = elements->GetButton(id))
                change(*button);
}

void VYKPlayMenuController::OnCancelButtonPressed()
{
    if (onCancelCallback)
        onCancelCallback();
}

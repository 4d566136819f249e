#include "standard/toolbar/VYKToolbarElements.h"

#include <utility>

#include "core/flow/KVNLogger.h"
#include "engine/interface/Image.h"
#include "engine/interface/UIRect.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/widgets/KVNImageFlasher.h"

REGISTER_COMPONENT(VYKToolbarElements);

namespace
{
constexpr float BUTTON_FLASH_DEFAULT_INTENSITY = 0.7f;
constexpr float BUTTON_FLASH_DEFAULT_CYCLE_SECS = 1.5f;
constexpr float BUTTON_FLASH_DEFAULT_FULL_FLASH_TIME = 0.2f;

void Flash(const KVNSkribButton& button)
{
    auto* flasher = button.GetComponent<KVNImageFlasher>();
    if (!flasher)
        return KVNLogger::LogError("Attempted to flash a button that has no KVNImageFlasher component.");
    flasher->SetFlashing(true, BUTTON_FLASH_DEFAULT_INTENSITY, BUTTON_FLASH_DEFAULT_CYCLE_SECS,
        BUTTON_FLASH_DEFAULT_FULL_FLASH_TIME, /*blockFrameRateLimiter*/ false);
}

void ExchangePlaces(UIRect& first, UIRect& second)
{
    const Vector2 anchorMin = first.anchorMin(), anchorMax = first.anchorMax(), position = first.anchoredPosition();
    first.SetAnchors(second.anchorMin(), second.anchorMax());
    first.SetAnchoredPosition(second.anchoredPosition());
    second.SetAnchors(anchorMin, anchorMax);
    second.SetAnchoredPosition(position);
}
}  // namespace

void VYKToolbarElements::DeclareFields(FieldList& fields)
{
    fields.Add("layoutType", &VYKToolbarElements::_layoutType);
    fields.Need("toolbarContainerRect", &VYKToolbarElements::_toolbarContainerRect);
    fields.Need("buttonParent", &VYKToolbarElements::buttonParent);
    fields.Need("farLeftButton", &VYKToolbarElements::farLeftButton);
    fields.Need("midLeftButton", &VYKToolbarElements::midLeftButton);
    fields.Need("centerButton", &VYKToolbarElements::centerButton);
    fields.Need("midRightButton", &VYKToolbarElements::midRightButton);
    fields.Need("farRightButton", &VYKToolbarElements::farRightButton);
}

KVNSkribButton& VYKToolbarElements::GetToolbarButton(VYKToolbarButtonSlot slot) const
{
    switch (slot)
    {
    case VYKToolbarButtonSlot::FarLeft:
        return *farLeftButton;
    case VYKToolbarButtonSlot::MidLeft:
        return *midLeftButton;
    case VYKToolbarButtonSlot::MidRight:
        return *midRightButton;
    case VYKToolbarButtonSlot::FarRight:
        return *farRightButton;
    default:
        return *centerButton;
    }
}

void VYKToolbarElements::SetButton(VYKToolbarButtonSlot slot, const SpritePtr& sprite, const Phrase& text)
{
    KVNSkribButton& button = GetToolbarButton(slot);
    if (button.label)
        button.label->SetText(text);
    if (!sprite)
        return;

    Image& image = button.targetGraphic->Need<Image>();
    const float height = image.rect().sizeDelta().y;
    image.SetSprite(sprite);
    image.rect().SetSizeDelta({height * sprite->textureRect.width / sprite->textureRect.height, height});
}

void VYKToolbarElements::SetButtonInteractable(VYKToolbarButtonSlot slot, bool allow)
{
    KVNSkribButton& button = GetToolbarButton(slot);
    button.SetInteractable(allow);
    if (flashingButtons.contains(slot))
        Flash(button);
}

void VYKToolbarElements::SetButtonFlashing(VYKToolbarButtonSlot slot, bool flashing)
{
    const KVNSkribButton& button = GetToolbarButton(slot);
    if (flashing)
    {
        flashingButtons.insert(slot);
        if (button.isInteractable())
            Flash(button);
        return;
    }
    flashingButtons.erase(slot);
    if (auto* flasher = button.GetComponent<KVNImageFlasher>())
        flasher->SetFlashing(false);
}

void VYKToolbarElements::HandleHandednessChanged(KVNHandedness handedness)
{
    if (std::exchange(currentHandedness, handedness) == handedness)
        return;
    const auto& buttons = buttonParent->children();
    for (std::size_t index = 0; index < buttons.size() / 2; ++index)
        ExchangePlaces(buttons[index]->Need<UIRect>(), buttons[buttons.size() - 1 - index]->Need<UIRect>());
}

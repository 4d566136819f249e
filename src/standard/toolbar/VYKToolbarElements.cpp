/*
 * Each call for a slot finds its button through GetToolbarButton, and the public setters do
 * nothing when that button is absent. Flashing is kept in two places: flashingButtons remembers
 * which slots are meant to flash, while the button's KVNImageFlasher does the work. That lets
 * SetButtonInteractable take up a flash that SetButtonFlashing had to hold back. A change of hand
 * moves the rects under buttonParent and leaves the slots alone, so a slot still means the same
 * button after it has changed sides.
 */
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
// Leaves the event with this one listener, or with none when the function is empty. Without the
// clearing, each new call would add to the earlier callbacks.
void ReplaceListeners(UIEvent<>& event, const std::function<void()>& listener)
{
    event.boundOperations = {};
    event.ClearAll();
    if (listener)
        event.AddListener(listener);
}

void ExchangePlaces(UIRect& first, UIRect& second)
{
    // The first rect's values are copied before they are overwritten; otherwise the second would
    // get its own values back. Sizes and pivots aren't exchanged.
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
    // This one and buttonParent are dereferenced without a check, whereas a button may be missing.
    fields.Need("toolbarContainerRect", &VYKToolbarElements::_toolbarContainerRect);
    fields.Need("buttonParent", &VYKToolbarElements::buttonParent);
    fields.Add("farLeftButton", &VYKToolbarElements::farLeftButton);
    fields.Add("midLeftButton", &VYKToolbarElements::midLeftButton);
    fields.Add("centerButton", &VYKToolbarElements::centerButton);
    fields.Add("midRightButton", &VYKToolbarElements::midRightButton);
    fields.Add("farRightButton", &VYKToolbarElements::farRightButton);
}

const Ref<KVNSkribButton>& VYKToolbarElements::GetToolbarButton(VYKToolbarButtonSlot slot) const
{
    switch (slot)
    {
    case VYKToolbarButtonSlot::FarLeft:
        return farLeftButton;
    case VYKToolbarButtonSlot::MidLeft:
        return midLeftButton;
    case VYKToolbarButtonSlot::MidRight:
        return midRightButton;
    case VYKToolbarButtonSlot::FarRight:
        return farRightButton;
    // A slot without a case of its own acts on the center button, not on none.
    default:
        return centerButton;
    }
}

void VYKToolbarElements::SetButton(VYKToolbarButtonSlot slot, const SpritePtr& sprite, const Phrase& text)
{
    const Ref<KVNSkribButton>& button = GetToolbarButton(slot);
    if (!button)
        return;
    if (button->label)
        button->label->SetText(text);
    // The text is already set by now. An empty sprite leaves the old picture and its size as they
    // were.
    if (!sprite)
        return;

    UIRect& picture = button->targetGraphic->rect();
    // The height stays and the width follows the sprite: at height 40, a sprite of 120 by 80 gives
    // 40 * 120 / 80 = 60.
    const float height = picture.sizeDelta().y;
    SetButtonSprite(slot, sprite);
    picture.SetSizeDelta({height * sprite->textureRect.width / sprite->textureRect.height, height});
}

void VYKToolbarElements::SetButtonSprite(VYKToolbarButtonSlot slot, const SpritePtr& sprite)
{
    if (const Ref<KVNSkribButton>& button = GetToolbarButton(slot))
        button->targetGraphic->Need<Image>().SetSprite(sprite);
}

void VYKToolbarElements::SetButtonCallback(VYKToolbarButtonSlot slot, const std::function<void()>& action)
{
    if (const Ref<KVNSkribButton>& button = GetToolbarButton(slot))
        button->SetClickAction(action);
}

void VYKToolbarElements::SetPressReleaseToolbarButtonCallbacks(
    VYKToolbarButtonSlot slot, const std::function<void()>& onPress, const std::function<void()>& onRelease)
{
    // The cast gives null both for an empty slot and for a button of another kind, so one test
    // covers both.
    auto* button = dynamic_cast<KVNPressReleaseSkribButton*>(GetToolbarButton(slot).get());
    if (!button)
        return;
    ReplaceListeners(button->onPress, onPress);
    ReplaceListeners(button->onRelease, onRelease);
}

void VYKToolbarElements::ShowToolbarButton(VYKToolbarButtonSlot slot, bool show)
{
    if (const Ref<KVNSkribButton>& button = GetToolbarButton(slot))
        button->object().SetActive(show);
}

void VYKToolbarElements::SetButtonInteractable(VYKToolbarButtonSlot slot, bool allow)
{
    const Ref<KVNSkribButton>& button = GetToolbarButton(slot);
    if (!button)
        return;
    button->SetInteractable(allow);
    // Flash runs again here because SetButtonFlashing only notes the slot while the button can't
    // be used.
    if (flashingButtons.contains(slot))
        Flash(slot);
}

void VYKToolbarElements::SetButtonFlashing(VYKToolbarButtonSlot slot, bool flashing)
{
    const Ref<KVNSkribButton>& button = GetToolbarButton(slot);
    if (!button)
        return;
    if (flashing)
    {
        // Noted before the button's state is looked at, so the request outlasts a time out of use.
        flashingButtons.insert(slot);
        if (button->isInteractable())
            Flash(slot);
        return;
    }
    // Forgotten even if there is no flasher; a slot left in the set would be started again by
    // SetButtonInteractable.
    flashingButtons.erase(slot);
    if (auto* flasher = button->GetComponent<KVNImageFlasher>())
        flasher->SetFlashing(false);
}

void VYKToolbarElements::Flash(VYKToolbarButtonSlot slot)
{
    // The button isn't checked here: callers must have made sure that the slot has one.
    auto* flasher = GetToolbarButton(slot)->GetComponent<KVNImageFlasher>();
    if (!flasher)
        return KVNLogger::LogError("Attempted to flash a button that has no KVNImageFlasher component.");
    // Read at each start, so new flash data doesn't reach a flash that is already running until
    // Flash is called again.
    const ButtonFlashData& data = FlashDataFor(slot);
    flasher->SetFlashing(true, data.fullIntensity, data.flashCycleDurSecs, data.flashFullIntesityTime,
        /*blockFrameRateLimiter*/ false);
}

VYKToolbarElements::ButtonFlashData& VYKToolbarElements::FlashDataFor(VYKToolbarButtonSlot slot)
{
    // A negative slot becomes a very large index and fails the same range test.
    const auto index = static_cast<std::size_t>(slot);
    if (index < flashData.size())
        return flashData[index];
    KVNLogger::LogErrorFormat("VYKToolbarElements - Unable to get flash data for button: {0}", static_cast<int>(slot));
    return flashData[0];
}

void VYKToolbarElements::HandleHandednessChanged(KVNHandedness handedness)
{
    // Stores the new hand and compares the old one in one step. Mirroring twice restores the first
    // order, so a repeated call with the same hand must not get past here. The arrangement in the
    // file counts as the right-handed one.
    if (std::exchange(currentHandedness, handedness) == handedness)
        return;
    const auto& buttons = buttonParent->children();
    // Swaps from the outside inwards: with five children 0 goes with 4 and 1 with 3, while 2
    // stays. Every child counts, button or not, so an extra one shifts the pairs.
    for (std::size_t index = 0; index < buttons.size() / 2; ++index)
        ExchangePlaces(buttons[index]->Need<UIRect>(), buttons[buttons.size() - 1 - index]->Need<UIRect>());
}

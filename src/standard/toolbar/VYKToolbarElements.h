#pragma once

#include <array>
#include <functional>
#include <set>

#include "engine/pictures/Sprite.h"
#include "engine/text/Phrase.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"
#include "presentation/screens/KVNIPresentableUIView.h"
#include "standard/toolbar/VYKToolbarButtonSlot.h"

class KVNSkribButton;

/// One variant of the toolbar: five buttons in a row, whose order turns round with the player's hand. What is asked of
/// a button that the variant's file doesn't name is left out.
class VYKToolbarElements : public Component, public KVNIMultiLayoutElement, public KVNIHandednessChangedHandler
{
public:
    /// How a button draws the eye.
    struct ButtonFlashData
    {
        float fullIntensity = 0.7f;
        float flashCycleDurSecs = 1.5f;
        /// The part of the cycle after which it is brightest.
        float flashFullIntesityTime = 0.2f;
    };

    static void DeclareFields(FieldList& fields);

    const KVNLayout& layoutType() const override { return _layoutType; }
    /// The bar itself; its size is the toolbar's.
    UIRect& toolbarContainerRect() const { return *_toolbarContainerRect; }
    /// The middle one for a slot that doesn't exist. May be empty.
    const Ref<KVNSkribButton>& GetToolbarButton(VYKToolbarButtonSlot slot) const;

    /// The picture keeps its shape, at the height that the designer gave it.
    void SetButton(VYKToolbarButtonSlot slot, const SpritePtr& sprite, const Phrase& text);
    void SetButtonSprite(VYKToolbarButtonSlot slot, const SpritePtr& sprite);
    void SetButtonCallback(VYKToolbarButtonSlot slot, const std::function<void()>& action);
    /// Only for a button that tells of both.
    void SetPressReleaseToolbarButtonCallbacks(
        VYKToolbarButtonSlot slot, const std::function<void()>& onPress, const std::function<void()>& onRelease);
    void ShowToolbarButton(VYKToolbarButtonSlot slot, bool show);
    void SetButtonInteractable(VYKToolbarButtonSlot slot, bool allow);
    /// One that is out of use doesn't begin before `SetButtonInteractable` is called for it again.
    void SetButtonFlashing(VYKToolbarButtonSlot slot, bool flashing);
    void SetButtonFlashData(VYKToolbarButtonSlot slot, const ButtonFlashData& data) { FlashDataFor(slot) = data; }

    void HandleHandednessChanged(KVNHandedness handedness) override;

private:
    ButtonFlashData& FlashDataFor(VYKToolbarButtonSlot slot);
    void Flash(VYKToolbarButtonSlot slot);

    KVNLayout _layoutType;
    Ref<UIRect> _toolbarContainerRect;
    Ref<SceneObject> buttonParent;
    Ref<KVNSkribButton> farLeftButton, midLeftButton, centerButton, midRightButton, farRightButton;

    KVNHandedness currentHandedness = KVNHandedness::Right;
    std::array<ButtonFlashData, TOOLBAR_SLOTS.size()> flashData;
    std::set<VYKToolbarButtonSlot> flashingButtons;
};

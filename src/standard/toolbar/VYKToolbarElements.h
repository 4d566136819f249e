#pragma once

#include <set>

#include "engine/pictures/Sprite.h"
#include "engine/text/Phrase.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"
#include "presentation/screens/KVNIPresentableUIView.h"
#include "standard/toolbar/VYKToolbarButtonSlot.h"

class KVNSkribButton;

/// One variant of the toolbar: five buttons in a row, whose order turns round with the player's hand.
class VYKToolbarElements : public Component, public KVNIMultiLayoutElement, public KVNIHandednessChangedHandler
{
public:
    static void DeclareFields(FieldList& fields);

    const KVNLayout& layoutType() const override { return _layoutType; }
    /// The bar itself; its size is the toolbar's.
    UIRect& toolbarContainerRect() const { return *_toolbarContainerRect; }
    KVNSkribButton& GetToolbarButton(VYKToolbarButtonSlot slot) const;

    /// The picture keeps its shape, at the height that the designer gave it.
    void SetButton(VYKToolbarButtonSlot slot, const SpritePtr& sprite, const Phrase& text);
    void SetButtonInteractable(VYKToolbarButtonSlot slot, bool allow);
    /// One that is out of use doesn't begin before `SetButtonInteractable` is called for it again.
    void SetButtonFlashing(VYKToolbarButtonSlot slot, bool flashing);

    void HandleHandednessChanged(KVNHandedness handedness) override;

private:
    KVNLayout _layoutType;
    Ref<UIRect> _toolbarContainerRect;
    Ref<SceneObject> buttonParent;
    Ref<KVNSkribButton> farLeftButton, midLeftButton, centerButton, midRightButton, farRightButton;

    KVNHandedness currentHandedness = KVNHandedness::Right;
    std::set<VYKToolbarButtonSlot> flashingButtons;
};

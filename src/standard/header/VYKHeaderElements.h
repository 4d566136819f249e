#pragma once

#include "standard/header/VYKHeaderElementsBase.h"

class KVNToggleableContainer;

/// A header with a button at either end, which change ends with the player's hand.
class VYKHeaderElements : public VYKHeaderElementsBase
{
public:
    static void DeclareFields(FieldList& fields);

    Button* GetButton(HeaderButton button) const override;
    void SetButtonVisible(HeaderButton button, bool visible) override;
    void SetVisibility(bool show, bool animated, std::function<void()> onComplete) override;
    bool BlocksScreenPoint(Vector2 screenPoint) const override;
    float GetHeight() const override;
    void HandleHandednessChanged(KVNHandedness handedness) override;

protected:
    virtual void UpdateButtonPositions();
    /// While the left button is hidden it gives its place up to the right one.
    bool IsLeftButtonAtLeft() const;

    Ref<SceneObject> leftButtonPosition, rightButtonPosition;
    Ref<Button> leftButton, rightButton;

private:
    Ref<UIRect> sizeTransform;
    Ref<KVNToggleableContainer> headerToggleContainer;
    KVNHandedness currentHandedness = KVNHandedness::Right;
};

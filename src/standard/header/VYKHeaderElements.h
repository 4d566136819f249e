#pragma once

#include "standard/header/VYKHeaderElementsBase.h"

class KVNBannerAd;
class KVNToggleableContainer;
class LayoutElement;
class VerticalLayoutGroup;

/// A header with a button at either end, which change ends with the player's hand, and a banner ad above them.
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
    void HandleLayoutChanged(const KVNLayout& layout) override;

    /// May be missing.
    const Ref<KVNBannerAd>& bannerAd() const { return _bannerAd; }
    bool ShouldShowBannerAd() const;
    void UpdateBannerAdVisibility(bool visible) override;
    void HideInternalBannerAd(bool resetHeight) override;

protected:
    virtual void TryToShowBannerAd();
    void HideInternalAndDismissMonetizedBannerAd(bool resetHeight, bool keepActive);
    virtual void UpdateButtonPositions();
    /// While the left button is hidden it gives its place up to the right one.
    bool IsLeftButtonAtLeft() const;

    Ref<SceneObject> leftButtonPosition, rightButtonPosition;
    Ref<Button> leftButton, rightButton;

private:
    float GetBannerSpace() const;

    Ref<KVNBannerAd> _bannerAd;
    Ref<LayoutElement> bannerAdSpacer;
    Ref<UIRect> bannerAdBackground;
    Ref<VerticalLayoutGroup> headerVerticalLayoutGroup;
    Ref<UIRect> sizeTransform;
    Ref<KVNToggleableContainer> headerToggleContainer;
    KVNHandedness currentHandedness = KVNHandedness::Right;
};

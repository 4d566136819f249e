#pragma once

#include <array>
#include <map>
#include <vector>

#include "engine/data/Template.h"
#include "standard/header/VYKHeaderElementsBase.h"

class Image;
class KVNBannerAd;
class KVNToggleableContainer;
class LayoutElement;
class VYKHeaderField;
class VerticalLayoutGroup;

/// A header with a button at either end, which change ends with the player's hand, and a banner ad above them. Between
/// them it may have two more buttons and a row of named values. Whatever a variant's file doesn't name is left out.
class VYKHeaderElements : public VYKHeaderElementsBase
{
public:
    static void DeclareFields(FieldList& fields);

    Button* GetButton(HeaderButton button) const override;
    void SetButtonVisible(HeaderButton button, bool visible) override;
    void SetVisibility(bool show, bool animated, std::function<void()> onComplete) override;
    bool BlocksScreenPoint(Vector2 screenPoint) const override;
    void SwapHeaderButtonLocations() override;
    void SetFloatingButtonPosition(Vector3 worldPoint, PivotPreset pivot) override;
    float GetHeight() const override;
    float GetWidth() const override;

    void AddField(int id, const Phrase& name, const Phrase& value) override;
    void SetFieldValue(int id, const Phrase& value) override;
    void SetFieldVisibility(int id, bool visible) override;
    void CheckLabelLayout() override;
    void SetStatsVisible(bool visible, bool animated) override;
    void SetHeaderContentMode(HeaderContentMode mode) override;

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
    bool HasButtonPositions() const { return leftButtonPosition && rightButtonPosition; }

    Ref<SceneObject> leftButtonPosition, rightButtonPosition;
    Ref<Button> leftButton, rightButton;

private:
    std::array<Ref<Button>, 4> GetButtons() const { return {leftButton, rightButton, midLeftButton, midRightButton}; }
    float GetBannerSpace() const;
    void PlaceField(VYKHeaderField& field, int index, int numVisible, TextLayout layout) const;

    Ref<SceneObject> midLeftButtonPosition, midRightButtonPosition;
    Ref<Button> midLeftButton, midRightButton;
    bool buttonsSwapWithHandedness = true;
    Ref<UIRect> floatingButtonsContainer;
    Ref<Image> bannerBG;

    // Named values. The spans are canvas units, or shares of a value's room.
    TemplatePtr fieldTemplate;
    Ref<SceneObject> statsContainer;
    Ref<KVNToggleableContainer> statsToggleContainer;
    /// From so many on, names stand above their values; below 0 nothing is placed.
    int visibleLabelsForVerticalTextLayout = -1;
    float horizontalSpacing = 0, labelHorizontalValueSpacing = 0, secondToThirdHorizontalFudgeSpacing = 0;
    float labelToValueHorizontal = 0.5f, labelToValueVertical = 0.5f;
    std::vector<Ref<VYKHeaderField>> fields;
    std::map<int, Ref<VYKHeaderField>> fieldsById;
    bool toggleStatsVisible = false;
    /// What an event asks for, in a game that has events.
    Ref<SceneObject> objectiveHeaderElements;

    Ref<KVNBannerAd> _bannerAd;
    Ref<LayoutElement> bannerAdSpacer;
    Ref<UIRect> bannerAdBackground;
    Ref<VerticalLayoutGroup> headerVerticalLayoutGroup;
    Ref<UIRect> sizeTransform;
    Ref<KVNToggleableContainer> headerToggleContainer;
    KVNHandedness currentHandedness = KVNHandedness::Right;
};

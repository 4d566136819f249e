#pragma once

#include <functional>

#include "core/flow/KVNEvent.h"
#include "engine/pictures/Sprite.h"
#include "presentation/layouts/KVNMultiLayoutUI.h"
#include "standard/header/VYKHeaderElementsBase.h"

/// The bar along the upper edge of the playfield. Changes go to all its variants; the one on show answers questions.
class VYKHeaderController : public KVNMultiLayoutUI<VYKHeaderElementsBase>,
                            public KVNIPersistentUI,
                            public KVNIHandednessChangedHandler
{
public:
    using HeaderButton = VYKHeaderElementsBase::HeaderButton;
    using HeaderContentMode = VYKHeaderElementsBase::HeaderContentMode;

    /// Null when there is no such button.
    Button* GetButton(HeaderButton button) const { return currentlyDisplayedElement()->GetButton(button); }
    void SetButtonVisible(HeaderButton button, bool visible);
    void SetButtonCallback(HeaderButton button, const std::function<void()>& action);
    void SetButtonSprite(HeaderButton button, const SpritePtr& sprite);
    void AttachButtonBadge(HeaderButton button, const Template& badgeTemplate);
    void RemoveButtonBadge(HeaderButton button);
    void SetAllButtonsInteractable(bool allow);

    /// Each variant that is held upright exchanges the ends of its buttons.
    void SwapPortraitButtonPositions();
    /// Moves the buttons that float over the playfield: their point lies there then.
    void SetFloatingButtonPosition(Vector3 worldPoint, PivotPreset pivot);
    KVNEvent<> onFloatingButtonRepositioned;

    // Named values. An id that is taken adds nothing, and one that isn't there changes nothing.
    void AddField(int id, const Phrase& name, const Phrase& value);
    void SetFieldValue(int id, const Phrase& value);
    void SetFieldVisibility(int id, bool visible);
    void SetStatsContainerVisiblity(bool show, bool animate);
    void SetHeaderContentMode(HeaderContentMode mode);
    HeaderContentMode currentHeaderContentMode() const { return _currentHeaderContentMode; }

    /// The callback runs once for each variant.
    void SetVisibility(bool show, bool animated, const std::function<void()>& onComplete = {});

    /// Only the variant on show has a say in the banner.
    void UpdateBannerAdVisibility() { currentlyDisplayedElement()->UpdateBannerAdVisibility(isShowing); }
    void HideInternalBannerAd() { currentlyDisplayedElement()->HideInternalBannerAd(/*resetHeight*/ false); }

    bool BlocksScreenPoint(Vector2 point) const { return currentlyDisplayedElement()->BlocksScreenPoint(point); }
    // Canvas units; the panels with the device's margins
    float GetHeight() const { return currentlyDisplayedElement()->GetHeight(); }
    float GetWidth() const { return currentlyDisplayedElement()->GetWidth(); }
    float GetTopPanelSize() const { return currentlyDisplayedElement()->GetTopPanelSize(); }
    float GetLeftPanelSize() const { return currentlyDisplayedElement()->GetLeftPanelSize(); }
    float GetRightPanelSize() const { return currentlyDisplayedElement()->GetRightPanelSize(); }

    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;
    void DoFirstUpdate() override;
    void HandleLayoutChanged(const KVNLayout& layout) override;
    void HandleHandednessChanged(KVNHandedness handedness) override;

private:
    void ChangeButton(HeaderButton button, const std::function<void(Button&)>& change);

    bool isShowing = true;
    HeaderContentMode _currentHeaderContentMode = HeaderContentMode::Stats;
};

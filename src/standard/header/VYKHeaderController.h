#pragma once

#include <functional>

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

    void SetButtonVisible(HeaderButton button, bool visible);
    void SetButtonCallback(HeaderButton button, const std::function<void()>& action);
    void SetButtonSprite(HeaderButton button, const SpritePtr& sprite);
    void AttachButtonBadge(HeaderButton button, const Template& badgeTemplate);
    void RemoveButtonBadge(HeaderButton button);
    void SetAllButtonsInteractable(bool allow);

    /// The callback runs once for each variant.
    void SetVisibility(bool show, bool animated, const std::function<void()>& onComplete = {});

    /// Only the variant on show has a say in the banner.
    void UpdateBannerAdVisibility() { currentlyDisplayedElement()->UpdateBannerAdVisibility(isShowing); }
    void HideInternalBannerAd() { currentlyDisplayedElement()->HideInternalBannerAd(/*resetHeight*/ false); }

    bool BlocksScreenPoint(Vector2 point) const { return currentlyDisplayedElement()->BlocksScreenPoint(point); }
    // Canvas units, with the device's margins
    float GetTopPanelSize() const { return currentlyDisplayedElement()->GetTopPanelSize(); }
    float GetLeftPanelSize() const { return currentlyDisplayedElement()->GetLeftPanelSize(); }
    float GetRightPanelSize() const { return currentlyDisplayedElement()->GetRightPanelSize(); }

    void DoFirstUpdate() override;
    void HandleLayoutChanged(const KVNLayout& layout) override;
    void HandleHandednessChanged(KVNHandedness handedness) override;

private:
    void ChangeButton(HeaderButton button, const std::function<void(Button&)>& change);

    bool isShowing = true;
};

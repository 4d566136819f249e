#include "standard/header/VYKHeaderElements.h"

#include <algorithm>
#include <utility>

#include "ads/KVNAdManager.h"
#include "ads/banners/KVNBannerAd.h"
#include "engine/controls/Button.h"
#include "engine/interface/LayoutElement.h"
#include "engine/interface/LayoutGroup.h"
#include "engine/interface/UIRect.h"
#include "engine/scene/SceneObject.h"
#include "presentation/layouts/KVNToggleableContainer.h"
#include "standard/ui/VYKLoadingScreenState.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(VYKHeaderElements);

namespace
{
void PutAt(const Ref<Button>& button, SceneObject& position)
{
    if (!button)
        return;
    button->object().SetParent(position, KeepPlacement::Local);
    button->object().SetLocalPosition(Vector3(0));
}
}  // namespace

void VYKHeaderElements::DeclareFields(FieldList& fields)
{
    VYKHeaderElementsBase::DeclareFields(fields);
    fields.Need("headerToggleContainer", &VYKHeaderElements::headerToggleContainer);
    fields.Add("sizeTransform", &VYKHeaderElements::sizeTransform);
    fields.Need("leftButtonPosition", &VYKHeaderElements::leftButtonPosition);
    fields.Need("rightButtonPosition", &VYKHeaderElements::rightButtonPosition);
    fields.Add("leftButton", &VYKHeaderElements::leftButton);
    fields.Add("rightButton", &VYKHeaderElements::rightButton);
    fields.Add("bannerAd", &VYKHeaderElements::_bannerAd);
    fields.Add("bannerAdSpacer", &VYKHeaderElements::bannerAdSpacer);
    fields.Add("bannerAdBackground", &VYKHeaderElements::bannerAdBackground);
    fields.Add("headerVerticalLayoutGroup", &VYKHeaderElements::headerVerticalLayoutGroup);
}

Button* VYKHeaderElements::GetButton(HeaderButton button) const
{
    return (button == HeaderButton::Left ? leftButton : rightButton).get();
}

void VYKHeaderElements::SetButtonVisible(HeaderButton button, bool visible)
{
    if (Button* found = GetButton(button))
        found->object().SetActive(visible);
    UpdateButtonPositions();
}

void VYKHeaderElements::SetVisibility(bool show, bool animated, std::function<void()> onComplete)
{
    headerToggleContainer->SetVisibility(show, animated, std::move(onComplete));
}

bool VYKHeaderElements::BlocksScreenPoint(Vector2 screenPoint) const
{
    if (_bannerAd && _bannerAd->object().isActive() && _bannerAd->rect().ContainsScreenPoint(screenPoint))
        return true;
    return std::ranges::any_of(std::array{leftButton, rightButton}, [&](const Ref<Button>& button)
        { return button && button->object().isActive() && button->rect().ContainsScreenPoint(screenPoint); });
}

float VYKHeaderElements::GetHeight() const
{
    float height = sizeTransform ? std::max(0.0f, sizeTransform->sizeDelta().y) : 0;
    for (const Ref<Button>& button : {leftButton, rightButton})
        if (button)
            height = std::max(height, button->rect().sizeDelta().y);
    return height + GetBannerSpace();
}

void VYKHeaderElements::HandleLayoutChanged(const KVNLayout& layout)
{
    VYKHeaderElementsBase::HandleLayoutChanged(layout);
    if (bannerAdSpacer)
        bannerAdSpacer->SetMinHeight(static_cast<float>(KVNBannerAd::GetUIAdjustedHeight()));
}

void VYKHeaderElements::HandleHandednessChanged(KVNHandedness handedness)
{
    if (std::exchange(currentHandedness, handedness) != handedness)
        UpdateButtonPositions();
}

void VYKHeaderElements::UpdateButtonPositions()
{
    const bool isAtLeft = IsLeftButtonAtLeft();
    PutAt(leftButton, isAtLeft ? *leftButtonPosition : *rightButtonPosition);
    PutAt(rightButton, isAtLeft ? *rightButtonPosition : *leftButtonPosition);
}

bool VYKHeaderElements::IsLeftButtonAtLeft() const
{
    const bool isShown = leftButton && leftButton->object().isActiveSelf();
    return isShown == (currentHandedness == KVNHandedness::Right);
}

// The banner ad

float VYKHeaderElements::GetBannerSpace() const
{
    if (!_bannerAd || !bannerAdSpacer || !_bannerAd->object().isActiveSelf())
        return 0;
    return bannerAdSpacer->minHeight() + (headerVerticalLayoutGroup ? headerVerticalLayoutGroup->spacing() : 0);
}

bool VYKHeaderElements::ShouldShowBannerAd() const
{
    const auto ui = VYKStandardUIManager::vykInstance();
    return ui && ui->ShouldCurrentLayoutEnableHeaderBannerAds();
}

void VYKHeaderElements::UpdateBannerAdVisibility(bool visible)
{
    const bool isSupported = ShouldShowBannerAd();
    if (isSupported && visible)
        TryToShowBannerAd();
    else
        HideInternalAndDismissMonetizedBannerAd(/*resetHeight*/ !isSupported, /*keepActive*/ isSupported);
}

void VYKHeaderElements::TryToShowBannerAd()
{
    const KVNUIManager& ui = *KVNUIManager::instance();
    if (VYKLoadingScreenState::instance().isVisible || ui.IsViewDisplayed())
        return HideInternalAndDismissMonetizedBannerAd(/*resetHeight*/ false, /*keepActive*/ true);
    const auto ads = KVNAdManager::instance();
    if (!ads || !ads->AreAdsEnabled() || !_bannerAd || !bannerAdBackground)
        return HideInternalAndDismissMonetizedBannerAd(/*resetHeight*/ true, /*keepActive*/ false);

    ads->ShowBannerAd(KVNAdManager::BannerAdPosition::TopCenter);
    _bannerAd->ShowEmptyBannerSpace();
    _bannerAd->object().SetActive(true);
    bannerAdBackground->SetWidth(ui.GetCanvasSize().x);
    bannerAdBackground->SetHeight(
        KVNUIManager::safeAreaTopOffset() + static_cast<float>(KVNBannerAd::GetUIAdjustedHeight()));
}

void VYKHeaderElements::HideInternalBannerAd(bool resetHeight)
{
    if (_bannerAd)
        _bannerAd->Hide(resetHeight);
}

void VYKHeaderElements::HideInternalAndDismissMonetizedBannerAd(bool resetHeight, bool keepActive)
{
    HideInternalBannerAd(resetHeight);
    if (_bannerAd)
        _bannerAd->object().SetActive(keepActive);

    // There is only one banner, and a screen over the header may have asked for it.
    const auto ui = VYKStandardUIManager::vykInstance();
    if (const auto ads = KVNAdManager::instance(); ads && !(ui && ui->ShouldBannerAdBeShowing()))
        ads->DismissBannerAd();
}

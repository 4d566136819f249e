/*
 * Runs one header variant: it places the buttons to suit the player's hand, reports the room the
 * header takes and the screen points it covers, and shows or hides the banner. DeclareFields ties
 * members to names in a data file, and since nearly all of them are optional, methods test them
 * before use. Changes to a button's visibility, the layout, the hand or the floating position lead
 * to UpdateButtonPositions. Banner changes enter through UpdateBannerAdVisibility, which either
 * tries to show the ad or hides it, with or without keeping its room.
 */
#include "standard/header/VYKHeaderElements.h"

#include <algorithm>
#include <utility>

#include "ads/KVNAdManager.h"
#include "ads/banners/KVNBannerAd.h"
#include "core/flow/KVNLogger.h"
#include "engine/controls/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/LayoutElement.h"
#include "engine/interface/LayoutGroup.h"
#include "engine/interface/UIRect.h"
#include "engine/scene/SceneObject.h"
#include "presentation/layouts/KVNToggleableContainer.h"
#include "standard/header/VYKHeaderField.h"
#include "standard/ui/VYKLoadingScreenState.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(VYKHeaderElements);

namespace
{
void PutAt(const Ref<Button>& button, const Ref<SceneObject>& position)
{
    // A missing button or position leaves everything as it was, since a variant need not have all
    // of them.
    if (!button || !position)
        return;
    button->object().SetParent(*position, KeepPlacement::Local);
    button->object().SetLocalPosition(Vector3(0));
}

bool IsShown(const Ref<Button>& button)
{
    // A missing button counts as hidden, which matters to the placing below.
    return button && button->object().isActiveSelf();
}

/// As in a mirror that stands upright in the middle of its parent.
void Mirror(UIRect& rect)
{
    // All read before the first setter runs, so that no setter can disturb the sums. Anchors from
    // 0 to 0.25 with pivot 0 and position 10 become 0.75 to 1, pivot 1 and position -10. The old
    // maximum yields the new minimum, which keeps the two in order, and mirroring twice restores
    // the start.
    const Vector2 min = rect.anchorMin(), max = rect.anchorMax(), position = rect.anchoredPosition();
    rect.SetPivot({1 - rect.pivot().x, rect.pivot().y});
    rect.SetAnchors({1 - max.x, min.y}, {1 - min.x, max.y});
    rect.SetAnchoredPosition({-position.x, position.y});
}
}  // namespace

void VYKHeaderElements::DeclareFields(FieldList& fields)
{
    VYKHeaderElementsBase::DeclareFields(fields);
    fields.Need("headerToggleContainer", &VYKHeaderElements::headerToggleContainer);
    fields.Add("sizeTransform", &VYKHeaderElements::sizeTransform);
    fields.Add("leftButtonPosition", &VYKHeaderElements::leftButtonPosition);
    fields.Add("rightButtonPosition", &VYKHeaderElements::rightButtonPosition);
    fields.Add("midLeftButtonPosition", &VYKHeaderElements::midLeftButtonPosition);
    fields.Add("midRightButtonPosition", &VYKHeaderElements::midRightButtonPosition);
    fields.Add("leftButton", &VYKHeaderElements::leftButton);
    fields.Add("rightButton", &VYKHeaderElements::rightButton);
    fields.Add("midLeftButton", &VYKHeaderElements::midLeftButton);
    fields.Add("midRightButton", &VYKHeaderElements::midRightButton);
    fields.Add("buttonsSwapWithHandedness", &VYKHeaderElements::buttonsSwapWithHandedness);
    fields.Add("floatingButtonsContainer", &VYKHeaderElements::floatingButtonsContainer);
    fields.Add("bannerBG", &VYKHeaderElements::bannerBG);
    fields.Add("fieldTemplate", &VYKHeaderElements::fieldTemplate);
    fields.Add("statsContainer", &VYKHeaderElements::statsContainer);
    fields.Add("statsToggleContainer", &VYKHeaderElements::statsToggleContainer);
    fields.Add("visibleLabelsForVerticalTextLayout", &VYKHeaderElements::visibleLabelsForVerticalTextLayout);
    fields.Add("horizontalSpacing", &VYKHeaderElements::horizontalSpacing);
    fields.Add("labelHorizontalValueSpacing", &VYKHeaderElements::labelHorizontalValueSpacing);
    fields.Add("secondToThirdHorizontalFudgeSpacing", &VYKHeaderElements::secondToThirdHorizontalFudgeSpacing);
    fields.Add("labelToValueHorizontal", &VYKHeaderElements::labelToValueHorizontal);
    fields.Add("labelToValueVertical", &VYKHeaderElements::labelToValueVertical);
    fields.Add("objectiveHeaderElements", &VYKHeaderElements::objectiveHeaderElements);
    fields.Add("bannerAd", &VYKHeaderElements::_bannerAd);
    fields.Add("bannerAdSpacer", &VYKHeaderElements::bannerAdSpacer);
    fields.Add("bannerAdBackground", &VYKHeaderElements::bannerAdBackground);
    fields.Add("headerVerticalLayoutGroup", &VYKHeaderElements::headerVerticalLayoutGroup);
}

Button* VYKHeaderElements::GetButton(HeaderButton button) const
{
    // The enum's value is the index, so its order must match GetButtons: left, right, mid-left,
    // mid-right. A negative value turns into a huge one and fails the range check too. A valid
    // button that this variant lacks gives null without a warning.
    const auto index = static_cast<std::size_t>(button);
    if (index < GetButtons().size())
        return GetButtons()[index].get();
    KVNLogger::LogWarning(FormatText("Tried to get an invalid header button: {0}.", static_cast<int>(button)));
    return nullptr;
}

void VYKHeaderElements::SetButtonVisible(HeaderButton button, bool visible)
{
    if (Button* found = GetButton(button))
        found->object().SetActive(visible);
    // Places depend on which buttons are shown, so hiding one can move another.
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
    if (bannerBG && bannerBG->rect().ContainsScreenPoint(screenPoint))
        return true;
    // Buttons are tested one by one because they can lie outside the background. Those missing or
    // inactive let the point through.
    return std::ranges::any_of(GetButtons(), [&](const Ref<Button>& button)
        { return button && button->object().isActive() && button->rect().ContainsScreenPoint(screenPoint); });
}

float VYKHeaderElements::GetHeight() const
{
    // The tallest part counts, not the sum, and a negative sizeDelta is cut off at 0. With a
    // transform of 80, end buttons of 96 and a background of 90 the height is 96; a banner spacer
    // of 50 with spacing 4 makes it 150. The middle buttons are not measured.
    float height = sizeTransform ? std::max(0.0f, sizeTransform->sizeDelta().y) : 0;
    for (const Ref<Button>& button : {leftButton, rightButton})
        if (button)
            height = std::max(height, button->rect().sizeDelta().y);
    if (bannerBG)
        height = std::max(height, bannerBG->rect().sizeDelta().y);
    return height + GetBannerSpace();
}

float VYKHeaderElements::GetWidth() const
{
    return bannerBG ? bannerBG->rect().size().x : 0;
}

void VYKHeaderElements::HandleLayoutChanged(const KVNLayout& layout)
{
    VYKHeaderElementsBase::HandleLayoutChanged(layout);
    // Applies the remembered stats state again for the new layout, without animation.
    SetStatsVisible(toggleStatsVisible, /*animated*/ false);
    UpdateButtonPositions();
    // GetBannerSpace reads this height back, so GetHeight follows the banner's size in the new
    // layout.
    if (bannerAdSpacer)
        bannerAdSpacer->SetMinHeight(static_cast<float>(KVNBannerAd::GetUIAdjustedHeight()));
}

void VYKHeaderElements::HandleHandednessChanged(KVNHandedness handedness)
{
    // The new hand is stored in any case, but buttons move only when it differs from the old one.
    if (std::exchange(currentHandedness, handedness) != handedness)
        UpdateButtonPositions();
}

void VYKHeaderElements::UpdateButtonPositions()
{
    // Without swapping, the buttons stay where the data file put them, even when one is hidden.
    if (!buttonsSwapWithHandedness)
        return;
    const bool isAtLeft = IsLeftButtonAtLeft();
    PutAt(leftButton, isAtLeft ? leftButtonPosition : rightButtonPosition);
    PutAt(rightButton, isAtLeft ? rightButtonPosition : leftButtonPosition);
    // These stand the other way round, whatever the hand.
    PutAt(midLeftButton, IsShown(midLeftButton) ? midRightButtonPosition : midLeftButtonPosition);
    // Both lines ask about the mid-left button, so the two never land on the same place. While it
    // is shown they stand crossed; while it is hidden each has the place of its own name.
    PutAt(midRightButton, IsShown(midLeftButton) ? midLeftButtonPosition : midRightButtonPosition);
}

bool VYKHeaderElements::IsLeftButtonAtLeft() const
{
    // True when both sides agree. A shown left button is at the left for a right-handed player and
    // at the right for a left-handed one; hiding it reverses both cases.
    return IsShown(leftButton) == (currentHandedness == KVNHandedness::Right);
}

void VYKHeaderElements::SwapHeaderButtonLocations()
{
    if (!HasButtonPositions())
        return KVNLogger::LogError("SwapHeaderButtonLocations: one or both buttons positions are null");
    // The positions are mirrored, not the buttons, so buttons that PutAt has placed under them
    // move along and later updates still hold. The middle positions may be missing, but both end
    // positions are required.
    for (const Ref<SceneObject>& position :
        {leftButtonPosition, rightButtonPosition, midLeftButtonPosition, midRightButtonPosition})
        if (position)
            Mirror(position->Need<UIRect>());
}

void VYKHeaderElements::SetFloatingButtonPosition(Vector3 worldPoint, PivotPreset pivot)
{
    if (!floatingButtonsContainer)
        return;
    SceneObject& container = floatingButtonsContainer->object();
    // The pivot comes first, since it is the pivot that is then put on the point. The container
    // keeps its own depth.
    SetPivot(*floatingButtonsContainer, pivot);
    container.SetPosition({Vector2(worldPoint), container.position().z});
    UpdateButtonPositions();
}

// The banner ad

float VYKHeaderElements::GetBannerSpace() const
{
    // What counts is whether the banner is active, not whether an ad is on show, so a banner that
    // is hidden but kept active still takes its room.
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
    // On a layout that allows banners, a hidden header keeps the banner's height and leaves it
    // active. On one that doesn't, the height is reset and the banner switched off.
    if (isSupported && visible)
        TryToShowBannerAd();
    else
        HideInternalAndDismissMonetizedBannerAd(/*resetHeight*/ !isSupported, /*keepActive*/ isSupported);
}

void VYKHeaderElements::TryToShowBannerAd()
{
    const KVNUIManager& ui = *KVNUIManager::instance();
    // A loading screen or an open view is only a passing obstacle, so the room is kept and the
    // header's height stays the same.
    if (VYKLoadingScreenState::instance().isVisible || ui.IsViewDisplayed())
        return HideInternalAndDismissMonetizedBannerAd(/*resetHeight*/ false, /*keepActive*/ true);
    const auto ads = KVNAdManager::instance();
    // Here no banner can be shown at all, so its room is given up.
    if (!ads || !ads->AreAdsEnabled() || !_bannerAd || !bannerAdBackground)
        return HideInternalAndDismissMonetizedBannerAd(/*resetHeight*/ true, /*keepActive*/ false);

    ads->ShowBannerAd(KVNAdManager::BannerAdPosition::TopCenter);
    // Empty space holds the place until the ad is ready; VYKHeaderController then hides the
    // internal banner without resetting its height.
    _bannerAd->ShowEmptyBannerSpace();
    _bannerAd->object().SetActive(true);
    bannerAdBackground->SetWidth(ui.GetCanvasSize().x);
    // Reaches from the screen's upper edge past the safe area to the banner's lower edge: an
    // offset of 40 and a banner of 50 give 90.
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
    // With no UI manager to ask, nobody else can lay claim to the banner, and it is dismissed.
    if (const auto ads = KVNAdManager::instance(); ads && !(ui && ui->ShouldBannerAdBeShowing()))
        ads->DismissBannerAd();
}

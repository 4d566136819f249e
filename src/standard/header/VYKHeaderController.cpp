/*
 * Passes changes on to the header's layout variants, so that those out of sight keep up with the
 * one on show. Button changes go through ChangeButton, which passes over variants without that
 * button. The floating buttons' position and the banner concern only the displayed variant.
 * Whether the header is showing is kept here and handed to that variant whenever the visibility,
 * the layout, the screens above or the ad parameters change.
 */
#include "standard/header/VYKHeaderController.h"

#include "ads/KVNAdManager.h"
#include "engine/controls/Button.h"
#include "presentation/widgets/KVNBadge.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(VYKHeaderController);

void VYKHeaderController::SetButtonVisible(HeaderButton button, bool visible)
{
    ForEachLayout([&](VYKHeaderElementsBase& elements) { elements.SetButtonVisible(button, visible); });
}

void VYKHeaderController::SetButtonCallback(HeaderButton button, const std::function<void()>& action)
{
    ChangeButton(button, [&](Button& found) { found.SetClickAction(action); });
}

void VYKHeaderController::SetButtonSprite(HeaderButton button, const SpritePtr& sprite)
{
    ChangeButton(button, [&](Button& found) { found.Need<Image>().SetSprite(sprite); });
}

void VYKHeaderController::AttachButtonBadge(HeaderButton button, const Template& badgeTemplate)
{
    ChangeButton(button, [&](Button& found) { KVNBadge::Attach(badgeTemplate, found.object()); });
}

void VYKHeaderController::RemoveButtonBadge(HeaderButton button)
{
    ChangeButton(button, [](Button& found) { KVNBadge::Remove(found.object()); });
}

void VYKHeaderController::SetAllButtonsInteractable(bool allow)
{
    using enum HeaderButton;
    // Only the buttons listed here are reached, so a further kind of button has to be added to the
    // list.
    for (const HeaderButton button : {Left, Right, MidLeft, MidRight})
        ChangeButton(button, [&](Button& found) { found.SetInteractable(allow); });
}

void VYKHeaderController::SwapPortraitButtonPositions()
{
    // Landscape variants keep their order. A second call puts the portrait ones back, because in
    // VYKHeaderElements the swap is a mirroring.
    for (const Ref<VYKHeaderElementsBase>& elements : GetInstancedLayouts())
        if (elements->layoutType().orientation == LayoutOrientations::Portrait)
            elements->SwapHeaderButtonLocations();
}

void VYKHeaderController::SetFloatingButtonPosition(Vector3 worldPoint, PivotPreset pivot)
{
    // Variants out of sight keep their old position, so the point has to be given again for them
    // once they are displayed. The event follows the move, so listeners find the buttons in their
    // new place.
    currentlyDisplayedElement()->SetFloatingButtonPosition(worldPoint, pivot);
    onFloatingButtonRepositioned.Trigger();
}

void VYKHeaderController::AddField(int id, const Phrase& name, const Phrase& value)
{
    ForEachLayout([&](VYKHeaderElementsBase& elements) { elements.AddField(id, name, value); });
}

void VYKHeaderController::SetFieldValue(int id, const Phrase& value)
{
    ForEachLayout([&](VYKHeaderElementsBase& elements) { elements.SetFieldValue(id, value); });
}

void VYKHeaderController::SetFieldVisibility(int id, bool visible)
{
    ForEachLayout([&](VYKHeaderElementsBase& elements) { elements.SetFieldVisibility(id, visible); });
}

void VYKHeaderController::SetStatsContainerVisiblity(bool show, bool animate)
{
    ForEachLayout([&](VYKHeaderElementsBase& elements) { elements.SetStatsVisible(show, animate); });
}

void VYKHeaderController::SetHeaderContentMode(HeaderContentMode mode)
{
    _currentHeaderContentMode = mode;
    ForEachLayout([&](VYKHeaderElementsBase& elements) { elements.SetHeaderContentMode(mode); });
}

void VYKHeaderController::SetVisibility(bool show, bool animated, const std::function<void()>& onComplete)
{
    ForEachLayout([&](VYKHeaderElementsBase& elements) { elements.SetVisibility(show, animated, onComplete); });
    // Must be set before the banner update, which reads it: a hidden header shows no banner.
    isShowing = show;
    UpdateBannerAdVisibility();
}

void VYKHeaderController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    KVNMultiLayoutUI::Init(currentLayout, supportedLayouts);
    ForEachLayout(&VYKHeaderElementsBase::CheckLabelLayout);
    // Stats start out hidden and without animation, until someone asks for them.
    SetStatsContainerVisiblity(/*show*/ false, /*animate*/ false);
}

void VYKHeaderController::DoFirstUpdate()
{
    const auto ui = VYKStandardUIManager::vykInstance();
    const auto ads = KVNAdManager::instance();
    // Without either manager nothing is subscribed, and this class then updates the banner only on
    // visibility and layout changes.
    if (!ui || !ads)
        return;
    ads->RegisterOnAdParamsReadyCB(this, &VYKHeaderController::UpdateBannerAdVisibility);
    ui->onViewBlocked.Subscribe(this, &VYKHeaderController::UpdateBannerAdVisibility);
    ui->onLastViewPopped.Subscribe(this, &VYKHeaderController::UpdateBannerAdVisibility);
    // Once the real ad is ready the internal banner is hidden, but its height is not reset.
    ads->onBannerAdReady.Subscribe(this, &VYKHeaderController::HideInternalBannerAd);
}

void VYKHeaderController::HandleLayoutChanged(const KVNLayout& layout)
{
    KVNMultiLayoutUI::HandleLayoutChanged(layout);
    ForEachLayout([&](VYKHeaderElementsBase& elements) { elements.HandleLayoutChanged(layout); });
    // Decided last, when the variants have taken in the new layout, because the layout also
    // settles whether a header banner is allowed.
    UpdateBannerAdVisibility();
}

void VYKHeaderController::HandleHandednessChanged(KVNHandedness handedness)
{
    ForEachLayout([&](VYKHeaderElementsBase& elements) { elements.HandleHandednessChanged(handedness); });
}

void VYKHeaderController::ChangeButton(HeaderButton button, const std::function<void(Button&)>& change)
{
    // The change runs once for each variant that has the button, which may be not at all, so it
    // must not count on a single call.
    for (const Ref<VYKHeaderElementsBase>& elements : GetInstancedLayouts())
        if (Button* found = elements->GetButton(button))
            change(*found);
}

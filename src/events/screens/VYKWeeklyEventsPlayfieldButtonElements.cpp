/*
 * Keeps the weekly event's button at the right height for the toolbar in one layout. UpdateLayout
 * sets the group container's position at once, while OnToolbarToggled glides it there. Both take
 * the height from GetTargetHeightWithToolbar, so they agree on where the container rests. A
 * running glide is held in toggleAnimation until it ends or a further toggle replaces it.
 */
#include "events/screens/VYKWeeklyEventsPlayfieldButtonElements.h"

#include "events/weekly/VYKWeeklyEventsManager.h"
#include "presentation/tweens/KVNTransformTweeners.h"
#include "standard/toolbar/VYKToolbarController.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(VYKWeeklyEventsPlayfieldButtonElements);

void VYKWeeklyEventsPlayfieldButtonElements::DeclareFields(FieldList& fields)
{
    using Self = VYKWeeklyEventsPlayfieldButtonElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("buttonRoot", &Self::buttonRoot);
    fields.Need("groupContainer", &Self::_groupContainer);
    fields.Need("heightReference", &Self::heightReference);
    fields.Need("leftButtonContainer", &Self::_leftButtonContainer);
    fields.Need("rightButtonContainer", &Self::_rightButtonContainer);
    fields.Need("badgeWidget", &Self::badgeWidget);
    fields.Need("playfieldButton", &Self::playfieldButton);
}

void VYKWeeklyEventsPlayfieldButtonElements::UpdateLayout(KVNHandedness handedness)
{
    // Landscape layouts are not lifted here, and without a UI manager the container stays where it
    // is.
    const auto ui = VYKStandardUIManager::vykInstance();
    if (isUpright() && ui)
        _groupContainer->SetAnchoredPosition({0, GetTargetHeightWithToolbar(ui->GetToolbar()->IsToolbarShowing())});

    const bool isOnRight = VYKWeeklyEventsManager::instance()->ShouldShowPlayfieldButtonOnRight(
        layoutType(), handedness == KVNHandedness::Right);
    buttonRoot->object().SetParent((isOnRight ? _leftButtonContainer : _rightButtonContainer)->object());
    buttonRoot->SetAnchoredPosition(Vector2(0));
}

void VYKWeeklyEventsPlayfieldButtonElements::SetBadgeTimerText(const std::string& text)
{
    badgeWidget->SetTimerText(text);
    badgeWidget->DisplayTimerContainer(!text.empty());
}

void VYKWeeklyEventsPlayfieldButtonElements::SetOnEventButtonPressedCallback(std::function<void()> action)
{
    playfieldButton->waitsForLongPress = false;
    playfieldButton->SetClickAction(std::move(action));
}

void VYKWeeklyEventsPlayfieldButtonElements::OnToolbarToggled(bool isToolbarShowing)
{
    if (!VYKWeeklyEventsManager::instance()->ShouldPlayfieldButtonMatchToolbarHeight(layoutType()))
        return;
    // The old tween is dropped where it stands, without its completion callback. The new one
    // starts from the present position, so a toggle back halfway turns round there instead of
    // jumping.
    if (toggleAnimation)
        toggleAnimation->Remove(/*tweenValueToEnd*/ false, /*callOnComplete*/ false);
    // The tween comes from a pool, so the reference is cleared on completion; otherwise a later
    // toggle would call Remove on a tween that is already finished.
    toggleAnimation = KVNAnchoredPositionTweener::GetPooledTween(_groupContainer->anchoredPosition(),
        {0, GetTargetHeightWithToolbar(isToolbarShowing)}, _groupContainer,
        {.duration = 0.25f,
            .easing = TweenEasing::IOSEaseInOut,
            .onComplete = WhileAlive(this, [this] { toggleAnimation = nullptr; })});
    toggleAnimation->Start();
}

float VYKWeeklyEventsPlayfieldButtonElements::GetTargetHeightWithToolbar(bool isToolbarShowing) const
{
    const auto ui = VYKStandardUIManager::vykInstance();
    if (!isToolbarShowing || !ui)
        return 0;
    // With the toolbar's top at 180 and a bottom safe area of 34, the target is 146.
    return ui->GetToolbar()->GetTopPositionForLayout(layoutType()) - KVNUIManager::safeAreaBottomOffset();
}

float VYKWeeklyEventsPlayfieldButtonElements::GetHeightAboveToolbar() const
{
    // The size leaves out the scale: 120 units at a local scale of 0.5 count as 60.
    return isUpright() ? heightReference->size().y * heightReference->object().localScale().y : 0;
}

/*
 * Prepares the buttons at each opening, plays a scroll from the middle of the row to its start and
 * counts which buttons were seen. Impressions wait for hasAutoScrolled, which is set when that
 * scroll has ended, when the player has scrolled, or when everything fits. OnTrayWillOpen sets up
 * buttons and pips before the tray moves, and OnTrayOpen starts the scroll afterwards.
 */
#include "promotion/trays/VYKCrossPromoTrayScrollingElement.h"

#include <algorithm>

#include "engine/data/Fields.h"
#include "presentation/tweens/KVNTransformTweeners.h"
#include "promotion/VYKCrossPromoManager.h"
#include "promotion/trays/VYKCrossPromoButton.h"

REGISTER_COMPONENT(VYKCrossPromoTrayScrollingElement);

namespace
{
/// Games that the player has already only fill the tray up to this.
constexpr int MIN_BUTTON_CAP = 5;
constexpr float AUTO_SCROLL_DURATION = 1;
}  // namespace

void VYKCrossPromoTrayScrollingElement::OnTrayWillOpen()
{
    seenCrossPromoButtons.clear();
    // InitializePips sets this flag below, so surplus buttons are excluded at the first opening
    // only.
    if (!hasSetUpPips)
        ExcludeSurplusButtons();
    CollectActiveButtons();  // a later configuration may have taken a game away
    InitializePips();
}

void VYKCrossPromoTrayScrollingElement::ExcludeSurplusButtons()
{
    const Ref<VYKCrossPromoManager> manager = VYKCrossPromoManager::instance();
    int placesLeft = std::max(MIN_BUTTON_CAP, manager ? manager->GetNumberOfHighPriorityPromos() : 0);
    // Places go by position in the list, and a button without a game uses one up too: with 5
    // places the sixth button is excluded even when the second is not ready.
    for (const Ref<VYKCrossPromoButton>& button : crossPromoButtons)
        if (placesLeft-- <= 0 || !button->IsCrossPromoButtonReady())
            button->Exclude();
}

void VYKCrossPromoTrayScrollingElement::UpdatePipAmount()
{
    VYKCrossPromoTrayScrollingBase::UpdatePipAmount();
    // Without pips there is nothing to scroll to, so impressions may count at once.
    if (!activeCrossPromoButtons.empty() && !HasPips())
        hasAutoScrolled = true;
}

void VYKCrossPromoTrayScrollingElement::OnTrayOpen()
{
    VYKCrossPromoTrayScrollingBase::OnTrayOpen();
    StartAutoScroll();
}

void VYKCrossPromoTrayScrollingElement::StartAutoScroll()
{
    // A tray counts as open until it was closed for the first time, but has no buttons yet.
    if (hasAutoScrolled || autoscrollTweener || activeCrossPromoButtons.empty())
        return;
    autoscrollTweener = KVNAnchoredPositionTweener::GetPooledTween(Vector2(0),
        Vector2(scrollingContent().sizeDelta().x / 2, 0), scrollingContent(),
        {.duration = AUTO_SCROLL_DURATION,
            .easing = TweenEasing::QuadOut,
            .onComplete = WhileAlive(this, &VYKCrossPromoTrayScrollingElement::OnAutoScrollEnded)});
    autoscrollTweener->Start();
}

void VYKCrossPromoTrayScrollingElement::OnAutoScrollEnded()
{
    // Set first, because the next call returns early while it is false.
    hasAutoScrolled = true;
    TriggerImpressionOnVisibleButtons();
}

void VYKCrossPromoTrayScrollingElement::KillAutoScroll()
{
    // The member is emptied before Remove, so that if the jump to the end leads back here, nothing
    // is removed twice.
    if (const auto tweener = std::exchange(autoscrollTweener, nullptr); tweener && !tweener->tweenCompleted())
        tweener->Remove(/*tweenValueToEnd*/ true, /*callOnComplete*/ true);
}

void VYKCrossPromoTrayScrollingElement::OnScrolledByPlayer()
{
    KillAutoScroll();
    hasAutoScrolled = true;  // the player was faster
}

void VYKCrossPromoTrayScrollingElement::TriggerImpressionOnVisibleButtons()
{
    if (!hasAutoScrolled || !trayContentContainer->object().isActive())
        return;
    // With a sizeDelta of 600, an anchored x of 300 puts the window at the start of the content, 0
    // puts it at 300, and -300 at 600.
    const float windowLeft = scrollingContent().sizeDelta().x / 2 - scrollingContent().anchoredPosition().x;
    for (std::size_t index = 0; index < activeCrossPromoButtons.size(); ++index)
    {
        const Ref<VYKCrossPromoButton>& button = activeCrossPromoButtons[index];
        const bool isSeen = std::find(seenCrossPromoButtons.begin(), seenCrossPromoButtons.end(), button) !=
                            seenCrossPromoButtons.end();
        // This runs on every scroll event, so the list limits each button to one impression an
        // opening.
        if (isSeen || !IsButtonInWindow(index, windowLeft))
            continue;
        seenCrossPromoButtons.push_back(button);
        button->ImpressionAction();
    }
}

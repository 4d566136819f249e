/*
 * Slides and fades one row of promotion buttons between two anchored positions and reports when it
 * is ready or closed. ToggleCrossPromoTray starts a position tween and an alpha tween; when the
 * position tween ends, TweenFinished flips the open state and runs the hooks for subclasses. Init
 * has to run before other toggles, since the state starts as open and Init performs the first
 * closing.
 */
#include "promotion/trays/VYKCrossPromoTrayElements.h"

#include <algorithm>

#include "engine/data/Fields.h"
#include "engine/interface/LayoutGroup.h"
#include "presentation/tweens/KVNColorTweeners.h"
#include "presentation/tweens/KVNTransformTweeners.h"
#include "promotion/VYKCrossPromoManager.h"
#include "promotion/trays/VYKCrossPromoButton.h"

REGISTER_COMPONENT(VYKCrossPromoTrayElements);

void VYKCrossPromoTrayElements::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutElementBase::DeclareFields(fields);
    using Self = VYKCrossPromoTrayElements;
    fields.Need("crossPromoButtons", &Self::crossPromoButtons);
    fields.Add("closedPosition", &Self::closedPosition);
    fields.Add("openedPosition", &Self::openedPosition);
    fields.Need("trayRootContainer", &Self::trayRootContainer);
    fields.Need("trayContentContainer", &Self::trayContentContainer);
    fields.Need("trayContentRect", &Self::trayContentRect);
    fields.Need("trayButtonsLayoutGroup", &Self::trayButtonsLayoutGroup);
}

void VYKCrossPromoTrayElements::Init(Action trayReadyCallback, Action trayClosedCallback)
{
    onTrayReady = std::move(trayReadyCallback);
    onTrayClosed = std::move(trayClosedCallback);
    // The callbacks are stored first, and the closing one also hears the end of this initial
    // closing.
    ToggleCrossPromoTray(0);
    for (const Ref<VYKCrossPromoButton>& button : crossPromoButtons)
    {
        button->buttonReady.Subscribe(this, &VYKCrossPromoTrayElements::HandleButtonReady);
        button->Init();
    }
    trayContentContainer->object().SetActive(false);
}

void VYKCrossPromoTrayElements::HandleButtonReady(VYKCrossPromoButton& button)
{
    // Runs for each button that reports, so where one ready button is enough for
    // IsCrossPromoTrayReady, the callback can come several times.
    if (onTrayReady && IsCrossPromoTrayReady())
        onTrayReady();
    button.buttonReady.Unsubscribe(this, &VYKCrossPromoTrayElements::HandleButtonReady);
}

bool VYKCrossPromoTrayElements::IsCrossPromoTrayReady() const
{
    return std::ranges::all_of(crossPromoButtons, &VYKCrossPromoButton::IsCrossPromoButtonReady);
}

void VYKCrossPromoTrayElements::ToggleCrossPromoTray(float tweenSpeed)
{
    if (tweening)
    {
        // The completion must not run here, or TweenFinished would flip the state as well.
        for (const auto& tweener : {trayTweener, alphaTweener})
            tweener->Remove(/*tweenValueToEnd*/ false, /*callOnComplete*/ false);
        // Treats the interrupted movement as finished, so that the new one heads back. A tray
        // caught while opening goes from false to true, gets closedPosition as its target and ends
        // as false.
        opened = !opened;
    }
    // Also when the very first closing is turned round, during which the content is hidden already.
    if (!opened && !trayContentContainer->object().isActiveSelf())
    {
        trayContentContainer->object().SetActive(true);
        OnTrayWillOpen();
    }

    tweening = true;
    // Starts from the present position, so a reversal has no jump, and it alone carries the
    // completion callback.
    trayTweener = KVNAnchoredPositionTweener::GetPooledTween(rect().anchoredPosition(),
        opened ? closedPosition : openedPosition, rect(),
        {.duration = tweenSpeed,
            .easing = TweenEasing::QuadOut,
            .onComplete = WhileAlive(this, &VYKCrossPromoTrayElements::TweenFinished)});
    CanvasGroup& group = Need<CanvasGroup>();
    alphaTweener = KVNCanvasGroupAlphaTweener::GetPooledTween(
        group.alpha(), opened ? 0.0f : 1.0f, group, {.duration = tweenSpeed, .easing = TweenEasing::IOSEaseInOut});
    alphaTweener->Start();
    trayTweener->Start();
}

void VYKCrossPromoTrayElements::ForceCrossPromoTrayClosed()
{
    // IsTrayClosed compares two flags: both false means closed, both true means closing. So only
    // an open or opening tray is toggled, and a closing one is not turned round.
    if (!IsTrayClosed())
        ToggleCrossPromoTray(MOVEMENT_DURATION);
}

void VYKCrossPromoTrayElements::TweenFinished()
{
    tweening = false;
    opened = !opened;
    if (!opened)
    {
        trayContentContainer->object().SetActive(false);
        OnTrayClose();
        if (onTrayClosed)
            onTrayClosed();
    }
    else if (object().isActive())
    {
        // A variant that is inactive in the scene opens too, but reports no impressions and skips
        // the hook.
        TriggerImpressionsForTrayButtons();
        OnTrayOpen();
    }
}

void VYKCrossPromoTrayElements::TriggerImpressionsForTrayButtons()
{
    const Ref<VYKCrossPromoManager> manager = VYKCrossPromoManager::instance();
    if (!manager)
        return;
    trayIsForResultsScreen ? manager->ResultsTrayOpenImpression() : manager->TrayOpenImpression();
    TriggerImpressionOnVisibleButtons();
}

void VYKCrossPromoTrayElements::TriggerImpressionOnVisibleButtons()
{
    for (const Ref<VYKCrossPromoButton>& button : crossPromoButtons)
        button->ImpressionAction();
}

bool VYKCrossPromoTrayElements::IsScreenPointOnTray(Vector2 screenPoint) const
{
    return IsTrayOpen() && trayContentRect->ContainsScreenPoint(screenPoint);
}

float VYKCrossPromoTrayElements::GetHeightOfTray() const
{
    return HeightOnCanvas(*trayRootContainer);
}

float VYKCrossPromoTrayElements::HeightOnCanvas(const UIRect& part) const
{
    // A part 200 high in a tray scaled to 0.5 takes up 100.
    return part.size().y * object().localScale().y;
}

void VYKCrossPromoTrayElements::SetTrayOpenPosition(Vector2 position)
{
    openedPosition = position;
    // A closed tray only keeps the value for its next opening.
    if (IsTrayOpen())
        rect().SetAnchoredPosition(position);
}

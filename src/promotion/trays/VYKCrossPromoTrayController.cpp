/*
 * Drives all layout variants of the tray as one: toggling, closing and moving the open position go
 * to every variant, while touches are judged against the displayed one. Init hands each variant
 * two callbacks, one for readiness and one for closing, and their reports are passed on to the
 * registered listeners. DoUpdate watches the first touch and closes the tray after a tap outside
 * it.
 */
#include "promotion/trays/VYKCrossPromoTrayController.h"

#include <algorithm>

#include "engine/Engine.h"
#include "promotion/trays/VYKCrossPromoTrayScrollingElement.h"

REGISTER_COMPONENT(VYKCrossPromoTrayController);

using Elements = VYKCrossPromoTrayElements;

void VYKCrossPromoTrayController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    KVNMultiLayoutUI::Init(currentLayout, supportedLayouts);
    for (const Ref<Elements>& elements : GetInstancedLayouts())
        elements->Init(WhileAlive(this, &VYKCrossPromoTrayController::HandleTrayElementReady),
            WhileAlive(this, &VYKCrossPromoTrayController::HandleTrayElementClosed));
}

void VYKCrossPromoTrayController::HandleLayoutChanged(const KVNLayout& currentLayout)
{
    // The switch comes first, because the displayed element read next depends on it. A variant
    // that opened while inactive skipped OnTrayOpen, so its automatic scroll is started here.
    ShowLayout(currentLayout);
    auto* scrolling = dynamic_cast<VYKCrossPromoTrayScrollingElement*>(currentlyDisplayedElement().get());
    if (!scrolling)
        return;
    scrolling->UpdatePipAmount();
    if (scrolling->IsTrayInteractable())
        scrolling->StartAutoScroll();
}

void VYKCrossPromoTrayController::HandleTrayElementReady()
{
    if (!std::ranges::all_of(GetInstancedLayouts(), &Elements::IsCrossPromoTrayReady))
        return;
    // Set before the trigger, so that a callback registered by a listener runs at once instead of
    // joining a list about to be cleared. Clearing keeps the listeners from running again when a
    // further button reports.
    isTrayReady = true;
    trayReady.Trigger();
    trayReady.ClearAll();
}

void VYKCrossPromoTrayController::RegisterCallbackForWhenTrayIsReady(Action callback)
{
    if (callback)
        isTrayReady ? callback() : trayReady.AddListener(std::move(callback));
}

void VYKCrossPromoTrayController::RegisterCallbackForWhenTrayIsClosed(Action callback)
{
    if (callback)
        onTrayClosed.AddListener(std::move(callback));
}

void VYKCrossPromoTrayController::ToggleTrayVisible()
{
    // Read before the toggle, because a variant counts as open as soon as it moves.
    const bool wasOpen = currentlyDisplayedElement()->IsTrayOpen();
    currentlyDisplayedElement()->object().SetActive(true);
    ForEachLayout([](Elements& elements) { elements.ToggleCrossPromoTray(Elements::MOVEMENT_DURATION); });
    onCrossPromoTrayToggled.Trigger(wasOpen);
}

void VYKCrossPromoTrayController::ForceCloseTray()
{
    ForEachLayout(&Elements::ForceCrossPromoTrayClosed);
}

bool VYKCrossPromoTrayController::IsTrayVisible() const
{
    return std::ranges::any_of(GetInstancedLayouts(), &Elements::IsTrayOpen);
}

bool VYKCrossPromoTrayController::IsTrayBlockingInput(Vector2 screenPixelPos) const
{
    const Elements& shown = *currentlyDisplayedElement();
    return shown.IsTrayInteractable() && shown.IsScreenPointOnTray(screenPixelPos);
}

float VYKCrossPromoTrayController::GetHeightOfCurrentTrayElement() const
{
    return GetMatchingLayout(KVNUIManager::currentLayout()).GetHeightOfTray();
}

Vector2 VYKCrossPromoTrayController::GetOpenedPositionOfCurrentTrayElement() const
{
    return GetMatchingLayout(KVNUIManager::currentLayout()).GetOpenedPosition();
}

void VYKCrossPromoTrayController::SetTrayOpenPosition(Vector2 position)
{
    ForEachLayout([&](Elements& elements) { elements.SetTrayOpenPosition(position); });
}

void VYKCrossPromoTrayController::DoUpdate(KVNTimeVals)
{
    const std::vector<Touch>& touches = Engine::instance().input().touches();
    const Elements& shown = *currentlyDisplayedElement();
    if (touches.empty() || !shown.IsTrayOpen())
        return;

    const Touch& touch = touches.front();
    const bool isOnTray = shown.IsScreenPointOnTray(touch.position);
    // Only a touch that both began and ended outside closes the tray: one pressed on it and
    // released beside it finds the flag true. The exchange clears the flag at such a release,
    // whatever the later conditions say.
    if (touch.phase == TouchPhase::Began)
        startedTouchInTray = isOnTray;
    else if (touch.phase == TouchPhase::Ended && !std::exchange(startedTouchInTray, false) && !isOnTray &&
             shown.IsTrayInteractable() && closeIfTouchedOutsideTray)
    {
        ForceCloseTray();
        onCrossPromoTrayToggled.Trigger(/*wasOpen*/ true);
    }
}

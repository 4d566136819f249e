/*
 * Runs the popup at the end of a game and ties it to the promotion tray below. Texts, table, icon
 * and flashing go through ForEachLayout to the variants, while the two button actions are kept
 * here, so a variant only reports the press. Init must choose the templates before the base class
 * sets up the layouts. After that the tray follows the view: attached before it shows, opened once
 * it is shown, detached before it leaves. The tray is looked up anew at each of these steps and
 * not stored.
 */
#include "standard/results/VYKResultsController.h"

#include "core/app/KVNAppManager.h"
#include "core/phone/KVNScreenMetrics.h"
#include "engine/Engine.h"
#include "standard/results/VYKIResultsScreenTray.h"

REGISTER_COMPONENT(VYKResultsController);

namespace
{
/// Null when there is none, or nothing in it.
VYKIResultsScreenTray* FindReadyTray()
{
    // Inactive objects count too, so a tray that is switched off at the moment is still found.
    // Only the first one is asked whether it is ready; a later one is not tried.
    const auto trays = KVNUIManager::instance()->GetUiRoot().object().GetComponentsInChildren<VYKIResultsScreenTray>(
        /*includeInactive*/ true);
    return !trays.empty() && trays.front()->IsResultScreenTrayReady() ? trays.front() : nullptr;
}

const KVNLayout& LayoutOf(const TemplatePtr& variant)
{
    return variant->root().Need<VYKResultsElements>().layoutType();
}

/// A copy: the action may set the next one.
void Call(std::function<void()> action)
{
    // An action that was never set is skipped, since calling an empty std::function throws.
    if (action)
        action();
}
}  // namespace

void VYKResultsController::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutPopup::DeclareFields(fields);
    fields.Add("alternativeLayoutTemplates", &VYKResultsController::alternativeLayoutTemplates);
}

void VYKResultsController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    // Comes before the base Init, because it replaces entries of layoutTemplates and the swap has
    // to be in place when the variants are made.
    ChooseTemplates(currentLayout);
    KVNMultiLayoutPopup::Init(currentLayout, supportedLayouts);
    // The buttons get the methods and not the actions themselves, so an action set later by
    // SetupButtonOne or SetupButtonTwo works without wiring the buttons again.
    for (const Ref<VYKResultsElements>& elements : GetInstancedLayouts())
        elements->Init(WhileAlive(this, &VYKResultsController::OnButtonOnePressed),
            WhileAlive(this, &VYKResultsController::OnButtonTwoPressed));
    currentlyDisplayedElement()->PlaceLeaderboard();
}

void VYKResultsController::ChooseTemplates(const KVNLayout& currentLayout)
{
    const VYKIResultsScreenTray* tray = FindReadyTray();
    // Decided once, at Init; IsTraySupported relies on the result later. Phones must also reach
    // the cutoff: a ratio of 1.78 passes 1.75, while 1.5 keeps the usual variants. Other devices
    // skip that test.
    isUsingAlternativeTemplates = !alternativeLayoutTemplates.empty() && tray && tray->WantsAlternativeResults() &&
                                  (currentLayout.device != LayoutDevices::Phone ||
                                      GetScreenAspectRatio() >= GAME_RESULTS_TRAY_SMALL_PHONE_CUTOFF);
    if (!isUsingAlternativeTemplates)
        return;
    // Replaces in place, matching both device and orientation. A variant without a counterpart
    // stays, an alternative without one is ignored, and if several alternatives match, the last
    // wins.
    for (TemplatePtr& variant : layoutTemplates)
        for (const TemplatePtr& alternative : alternativeLayoutTemplates)
            if (LayoutOf(variant).device == LayoutOf(alternative).device &&
                LayoutOf(variant).orientation == LayoutOf(alternative).orientation)
                variant = alternative;
}

void VYKResultsController::SetupButtonOne(const Phrase& text, std::function<void()> action)
{
    // The empty phrase passed for the other button leaves its label alone, so the two setups can
    // come in either order.
    delOnButtonOnePressed = std::move(action);
    ForEachLayout([&](VYKResultsElements& elements) { elements.SetButtonTexts(text, {}); });
}

void VYKResultsController::SetupButtonTwo(const Phrase& text, std::function<void()> action)
{
    delOnButtonTwoPressed = std::move(action);
    ForEachLayout([&](VYKResultsElements& elements) { elements.SetButtonTexts({}, text); });
}

void VYKResultsController::SetHeaderText(const Phrase& text)
{
    ForEachLayout([&](VYKResultsElements& elements) { elements.SetHeaderText(text); });
}

void VYKResultsController::SetSubHeaderText(const Phrase& text, bool isNewHighScore)
{
    ForEachLayout([&](VYKResultsElements& elements) { elements.SetSubHeaderText(text, isNewHighScore); });
}

void VYKResultsController::SetInfoText(const Phrase& text)
{
    ForEachLayout([&](VYKResultsElements& elements) { elements.SetInfoText(text); });
}

void VYKResultsController::InsertTableEntries(const VYKResultsData& data)
{
    ForEachLayout([&](VYKResultsElements& elements) { elements.InsertTableEntries(data); });
}

void VYKResultsController::SetResultIcon(VYKResultIcons icon)
{
    ForEachLayout([&](VYKResultsElements& elements) { elements.SetResultIcon(icon); });
}

void VYKResultsController::SetNextDealButtonFlashing(bool isFlashing)
{
    ForEachLayout([&](VYKResultsElements& elements) { elements.SetNextDealButtonFlashing(isFlashing); });
}

void VYKResultsController::OnButtonOnePressed()
{
    Call(delOnButtonOnePressed);
}

void VYKResultsController::OnButtonTwoPressed()
{
    Call(delOnButtonTwoPressed);
}

bool VYKResultsController::HandleBackButtonPressed()
{
    // The return value is true even when no action is set.
    OnButtonOnePressed();
    return true;
}

void VYKResultsController::ViewWillBeShown()
{
    // The condition holds only while the screen's object exists; the regular end comes in
    // ViewWasDismissed, after the view has left.
    frameRateBlocker = KVNAppManager::instance()->frameRateLimiter().AddFrameRateLimiterBlocker(
        [screen = Ref(object())] { return static_cast<bool>(screen); });
    // A ready tray is attached even if the current layout has no room for it, as the layout may
    // change while the screen is open. The contents move only where the tray is supported.
    VYKIResultsScreenTray* tray = FindReadyTray();
    if (tray)
        tray->AttachCrossPromoTray();
    MakeRoomForTray(IsTraySupported(KVNUIManager::currentLayout()) ? tray : nullptr);
}

void VYKResultsController::ViewWasShown()
{
    SetNextDealButtonFlashing(true);
    VYKIResultsScreenTray* tray = FindReadyTray();
    if (!tray || !IsTraySupported(KVNUIManager::currentLayout()))
        return;
    // The position is set before the tray opens, so that it opens towards the right place.
    tray->UpdateTrayOpenedPosition(/*trayAboveToolbar*/ false);
    tray->OpenCrossPromoTray();
}

void VYKResultsController::ViewWillBeDismissed()
{
    SetNextDealButtonFlashing(false);
    if (VYKIResultsScreenTray* tray = FindReadyTray())
        tray->DetachCrossPromoTray();
}

void VYKResultsController::ViewWasDismissed()
{
    frameRateBlocker.End();
}

void VYKResultsController::HandleLayoutChanged(const KVNLayout& currentLayout)
{
    // The base class goes first, so that currentlyDisplayedElement below is the variant for the
    // new layout. The leaderboard is placed even while the screen is inactive; the tray is touched
    // only when it is active.
    KVNMultiLayoutPopup::HandleLayoutChanged(currentLayout);
    currentlyDisplayedElement()->PlaceLeaderboard();
    if (!object().isActive())
        return;
    VYKIResultsScreenTray* tray = FindReadyTray();
    const bool isSupported = tray && IsTraySupported(currentLayout);
    if (isSupported)
    {
        tray->HandleTrayLayoutChanged();
        tray->UpdateTrayOpenedPosition(/*trayAboveToolbar*/ false);
    }
    // The tray has been told of the new layout by now, so the height read here belongs to it.
    // Without support the contents return to rest and the tray is hidden.
    MakeRoomForTray(isSupported ? tray : nullptr);
    if (tray)
        tray->UpdateCrossPromoTrayVisibility(isSupported);
}

// Tablets qualify in both orientations, and a phone in landscape only with the alternative
// variants. An upright phone is measured: 1920 by 1080 gives 1.78 and qualifies, 960 by 640 gives
// 1.5 and does not.
bool VYKResultsController::IsTraySupported(const KVNLayout& layout) const
{
    if (layout.device == LayoutDevices::Tablet)
        return true;
    if (layout.orientation == LayoutOrientations::Landscape)
        return isUsingAlternativeTemplates;
    const Screen& screen = Engine::instance().screen();
    return static_cast<float>(screen.height()) / static_cast<float>(screen.width()) >=
           GAME_RESULTS_TRAY_SMALL_PHONE_CUTOFF;
}

void VYKResultsController::MakeRoomForTray(const VYKIResultsScreenTray* tray)
{
    currentlyDisplayedElement()->AdjustResultsScreenPositionForCrossPromoTray(
        tray ? tray->GetResultsTrayHeight(/*includeOffset*/ true) : 0);
}

/*
 * Keeps the event button on the board up to date in all layouts: its badge, countdown, visibility
 * and place. Init wires the clicks and sets the first badge, and DoUpdate then refreshes the
 * countdown. Layout changes and the promotion tray both lead to SetButtonVisible, which asks the
 * events manager anew whether the button is due. A press closes the play menu and opens the event
 * popup.
 */
#include "events/screens/VYKWeeklyEventsPlayfieldButtonController.h"

#include "events/data/VYKWeeklyEventsAnalyticsEvents.h"
#include "events/screens/VYKWeeklyEventsUIManager.h"
#include "events/weekly/VYKWeeklyEventsManager.h"
#include "promotion/trays/VYKCrossPromoTrayController.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(VYKWeeklyEventsPlayfieldButtonController);

void VYKWeeklyEventsPlayfieldButtonController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    KVNMultiLayoutUI::Init(currentLayout, supportedLayouts);
    ForEachLayout([this](VYKWeeklyEventsPlayfieldButtonElements& elements)
        { elements.SetOnEventButtonPressedCallback(WhileAlive(this, [this] { OnEventButtonPressed(); })); });
    UpdateEventBadge(VYKWeeklyEventsManager::instance()->GetCurrentOrComingSoonEventDefinition());
    // The standard UI and its tray are both optional. When there is a tray, each toggle makes the
    // button work out its visibility again.
    if (const auto ui = VYKStandardUIManager::vykInstance())
        if (VYKCrossPromoTrayController* tray = ui->GetCrossPromoTray())
            tray->onCrossPromoTrayToggled.Subscribe(this, &VYKWeeklyEventsPlayfieldButtonController::HandleTrayToggled);
}

void VYKWeeklyEventsPlayfieldButtonController::UpdateEventBadge(const VYKWeeklyEventDefinition* definition)
{
    // Null leaves the badge's old look in place, while visibility and countdown are still
    // refreshed below.
    if (definition)
        ForEachLayout([&](VYKWeeklyEventsPlayfieldButtonElements& elements) { elements.SetEvent(*definition); });
    SetButtonVisible(true);
    // Forgets the last value so that the text is written again even if the new event happens to
    // have the same number of seconds left.
    prevTimeLeftSeconds.reset();
    UpdateBadgeTimerText();
}

void VYKWeeklyEventsPlayfieldButtonController::UpdateBadgeTimerText()
{
    const VYKWeeklyEventsManager& events = *VYKWeeklyEventsManager::instance();
    const int secondsLeft = events.GetWholeSecondsToRefreshTime();
    // DoUpdate may come many times a second, but the layouts are touched only when the whole
    // number changes, say from 60 to 59.
    if (std::exchange(prevTimeLeftSeconds, secondsLeft) == secondsLeft)
        return;
    // A negative time gives an empty text; zero still gets a time string.
    const std::string text =
        secondsLeft < 0 ? "" : events.GetTimeLeftString(/*addLabel*/ false, /*eventButtonTimer*/ true);
    ForEachLayout([&](VYKWeeklyEventsPlayfieldButtonElements& elements) { elements.SetBadgeTimerText(text); });
}

void VYKWeeklyEventsPlayfieldButtonController::SetButtonVisible(bool visible)
{
    // True is only a request, which the manager can turn down; false always hides. That is why
    // callers pass true just to have the state checked again.
    const bool isShown = visible && VYKWeeklyEventsManager::instance()->ShouldShowPlayfieldButton();
    ForEachLayout(
        [&](VYKWeeklyEventsPlayfieldButtonElements& elements)
        {
            elements.SetButtonVisible(isShown);
            // The layout is updated only for a shown button, with the handedness stored last.
            if (isShown)
                elements.UpdateLayout(handedness);
        });
}

void VYKWeeklyEventsPlayfieldButtonController::SetButtonInteractable(bool interactable)
{
    ForEachLayout(
        [&](VYKWeeklyEventsPlayfieldButtonElements& elements) { elements.SetButtonInteractable(interactable); });
}

void VYKWeeklyEventsPlayfieldButtonController::OnToolbarToggled(bool isToolbarShowing)
{
    ForEachLayout(
        [&](VYKWeeklyEventsPlayfieldButtonElements& elements) { elements.OnToolbarToggled(isToolbarShowing); });
}

float VYKWeeklyEventsPlayfieldButtonController::GetHeightAboveToolbar() const
{
    const auto events = VYKWeeklyEventsManager::instance();
    // Zero means that the button takes up no room, either because there is no manager or because
    // the button isn't due.
    return events && events->ShouldShowPlayfieldButton() ? currentlyDisplayedElement()->GetHeightAboveToolbar() : 0;
}

void VYKWeeklyEventsPlayfieldButtonController::HandleLayoutChanged(const KVNLayout& layout)
{
    KVNMultiLayoutUI::HandleLayoutChanged(layout);
    // The base has switched layouts by now, so visibility and handedness are applied afresh.
    SetButtonVisible(true);
}

void VYKWeeklyEventsPlayfieldButtonController::HandleHandednessChanged(KVNHandedness newHandedness)
{
    // Stored as well as applied, because SetButtonVisible uses it again when it next shows the
    // button.
    handedness = newHandedness;
    ForEachLayout([this](VYKWeeklyEventsPlayfieldButtonElements& elements) { elements.UpdateLayout(handedness); });
}

void VYKWeeklyEventsPlayfieldButtonController::DoUpdate(KVNTimeVals timeVals)
{
    KVNMultiLayoutUI::DoUpdate(timeVals);
    // The countdown needs the events manager, so it is left alone while the feature is
    // unavailable.
    if (VYKWeeklyEventsManager::IsFeatureAvailable())
        UpdateBadgeTimerText();
}

void VYKWeeklyEventsPlayfieldButtonController::OnEventButtonPressed()
{
    const auto screens = VYKWeeklyEventsUIManager::instance();
    // While the saga map is enabled a press does nothing: the play menu stays and nothing is
    // logged.
    if (!screens || screens->IsSagaMapEnabled())
        return;
    // The play menu is dismissed before the popup opens, so that the two don't stand on the screen
    // together.
    if (const auto ui = VYKStandardUIManager::vykInstance())
        ui->DismissPlayMenu();
    screens->ShowWeeklyEventsPopup();
    LogAnalytics<VYKWeeklyEventsAnalyticsEvents::VYKWeeklyEventsPlayfieldButtonPressed>();
}

/*
 * Shows a prompt for the current weekly event, with a play and a close button and a running
 * countdown. Each layout's elements turn clicks into events of their own, which the controller
 * subscribes to whenever the prompt is about to be shown. Play runs the opener's action and leaves
 * the prompt open, while close dismisses it; both are logged. DoUpdate rewrites the countdown when
 * the whole seconds change.
 */
#include "events/screens/VYKWeeklyEventsNewEventPromptController.h"

#include "content/LocKey.h"
#include "events/data/VYKWeeklyEventsAnalyticsEvents.h"
#include "events/weekly/VYKWeeklyEventsManager.h"

REGISTER_COMPONENT(VYKWeeklyEventsNewEventPromptElements);
REGISTER_COMPONENT(VYKWeeklyEventsNewEventPromptController);

using namespace VYKWeeklyEventsAnalyticsEvents;

void VYKWeeklyEventsNewEventPromptElements::SetupPlayButton()
{
    // The qualified name picks the base class's overload, which takes the action; here that action
    // only raises the event.
    VYKWeeklyEventsPromptElements::SetupPlayButton(WhileAlive(this, [this] { onButtonPlayClicked.Trigger(); }));
}

void VYKWeeklyEventsNewEventPromptElements::SetupCloseButton()
{
    VYKWeeklyEventsPromptElements::SetupCloseButton(WhileAlive(this, [this] { onButtonCloseClicked.Trigger(); }));
}

void VYKWeeklyEventsNewEventPromptController::SetOnPlayButtonPressed(std::function<void()> action)
{
    // Clearing first makes this a setter: a second call replaces the earlier action instead of
    // adding to it.
    onPlayButtonPressedCallback.ClearAll();
    onPlayButtonPressedCallback.AddListener(std::move(action));
}

void VYKWeeklyEventsNewEventPromptController::ViewWillBeShown()
{
    using Self = VYKWeeklyEventsNewEventPromptController;
    const VYKWeeklyEventDefinition* definition = VYKWeeklyEventsManager::instance()->GetCurrentEventDefinition();
    // Without a current event the location is an empty phrase, and the texts and buttons are still
    // set up.
    const Phrase location = definition ? definition->GetEventLocationName() : Phrase();
    ForEachLayout(
        [&](VYKWeeklyEventsNewEventPromptElements& elements)
        {
            elements.SetTitleText(Localized(LocKey::VYK_SPECIAL_EVENTS_POP_UP_ACTIVE_EVENT_TITLE, location));
            elements.SetMainText(Localized(LocKey::VYK_NEW_EVENT_PROMPT_BODY, location));
            elements.SetPlayButtonText(LocKey::VYK_PLAY_NOW);
            elements.SetCloseButtonText(LocKey::VYK_TRY_LATER);
            elements.SetupPlayButton();
            elements.SetupCloseButton();
            // This runs at each showing. Without the clearing, the second showing would subscribe
            // again, and one click would be handled twice.
            elements.onButtonPlayClicked.ClearAll();
            elements.onButtonPlayClicked.Subscribe(this, &Self::OnPlayButtonPressed);
            elements.onButtonCloseClicked.ClearAll();
            elements.onButtonCloseClicked.Subscribe(this, &Self::OnCloseButtonPressed);
        });
}

void VYKWeeklyEventsNewEventPromptController::ViewWasShown()
{
    LogAnalytics<VYKWeeklyEventsPopupShown>(WEEKLY_EVENT_FIRST_PROMPT);
}

void VYKWeeklyEventsNewEventPromptController::OnPlayButtonPressed()
{
    // The opener's action runs before the click is logged. With no action set, the click is only
    // logged.
    onPlayButtonPressedCallback.Trigger();
    LogAnalytics<VYKWeeklyEventsPopupClicked>(WEEKLY_EVENT_FIRST_PROMPT, WEEKLY_EVENT_PROMPT_PLAY_NOW);
}

void VYKWeeklyEventsNewEventPromptController::OnCloseButtonPressed()
{
    Close();
    LogAnalytics<VYKWeeklyEventsPopupClicked>(WEEKLY_EVENT_FIRST_PROMPT, WEEKLY_EVENT_PROMPT_TRY_LATER);
}

void VYKWeeklyEventsNewEventPromptController::DoUpdate(KVNTimeVals timeVals)
{
    KVNMultiLayoutPopup::DoUpdate(timeVals);
    const auto events = VYKWeeklyEventsManager::instance();
    // The exchange stores the new value and yields the old one. At 90 seconds the first update
    // writes the text, further updates within that second return here, and 89 writes again. The
    // first always gets through, because an empty optional equals no number.
    if (!events || std::exchange(prevTimeLeftSeconds, events->GetWholeSecondsToRefreshTime()) ==
                       events->GetWholeSecondsToRefreshTime())
        return;
    // The phrase gets a function rather than a finished string, so the function checks the manager
    // for itself and gives an empty text without one.
    const Phrase text(
        [events] { return events ? events->GetTimeLeftString(/*addLabel*/ true, /*eventButtonTimer*/ false) : ""; });
    ForEachLayout([&](VYKWeeklyEventsNewEventPromptElements& elements) { elements.SetTimeLeftString(text); });
}

/*
 * Fills every layout of a prompt from one config and keeps it current while it is open. Configure
 * has to run before the view is shown, because ViewWillBeShown reads followsCurrentEvent to decide
 * whether to subscribe to event refreshes. From then on a refresh rewrites badge and texts, and
 * DoUpdate renews the countdown. Dismissal ends the subscription.
 */
#include "events/screens/VYKWeeklyEventsPromptController.h"

#include "content/LocKey.h"
#include "events/weekly/VYKWeeklyEventsManager.h"

REGISTER_COMPONENT(VYKWeeklyEventsPromptController);

namespace
{
/// Of the event that has that day.
void ShowBadge(VYKWeeklyEventsPromptElements& elements, KVNDateTime day)
{
    // The badge carries the year in which the event started, so an event running from 29 December
    // into January keeps the old year. Without a definition or its resources, the badge is left as
    // it was.
    const VYKWeeklyEventsManager& events = *VYKWeeklyEventsManager::instance();
    const VYKWeeklyEventDefinition* definition = events.GetEventDefinitionByDate(day);
    if (definition && definition->eventResources)
        elements.SetBadgeEvent(
            definition->eventResources->badgeTexture(), std::to_string(events.GetStartOfEvent(day).year()));
}
}  // namespace

void VYKWeeklyEventsPromptController::Configure(const VYKWeeklyEventsPromptConfig& config)
{
    const KVNDateTime eventDay = config.eventDay.value_or(VYKWeeklyEventsManager::instance()->currentEventStartDate());
    ForEachLayout(
        [&](VYKWeeklyEventsPromptElements& elements)
        {
            if (config.image.empty())
                ShowBadge(elements, eventDay);
            else
                elements.SetImage(config.image);
            elements.SetTitleText(config.titleText);
            elements.SetMainText(config.mainText);
            elements.SetPlayButtonText(config.playButtonText);
            elements.SetupPlayButton(config.onPlayButtonPressed);
            elements.SetPlayButtonDecorationVisible(config.showPlayButtonDecoration);
            elements.SetCloseButtonText(config.closeButtonText);
            elements.SetupCloseButton(config.onCloseButtonPressed);
            // The timer is only ever switched off here, never on again, which is enough because
            // each prompt is configured for a single use.
            if (!config.showTimer)
                elements.DisableTimer();
        });
    viewWasShown = config.viewWasShown;
    showTimer = config.showTimer;
    followsCurrentEvent = config.followsCurrentEvent;
}

void VYKWeeklyEventsPromptController::ViewWillBeShown()
{
    if (followsCurrentEvent)
        VYKWeeklyEventsManager::instance()->OnEventRefreshed.Subscribe(
            this, &VYKWeeklyEventsPromptController::UpdateWeeklyEventPromptInfo);
}

void VYKWeeklyEventsPromptController::ViewWasShown()
{
    if (viewWasShown)
        viewWasShown();
}

void VYKWeeklyEventsPromptController::ViewWillBeDismissed()
{
    // The manager may already be gone when the prompt closes, for instance as a scene is torn
    // down, hence the check.
    if (const auto events = VYKWeeklyEventsManager::instance())
        events->OnEventRefreshed.Unsubscribe(this, &VYKWeeklyEventsPromptController::UpdateWeeklyEventPromptInfo);
}

void VYKWeeklyEventsPromptController::UpdateWeeklyEventPromptInfo()
{
    const VYKWeeklyEventsManager& events = *VYKWeeklyEventsManager::instance();
    const VYKWeeklyEventDefinition* definition = events.GetCurrentEventDefinition();
    // With no current event the prompt keeps its earlier texts. Buttons and their actions are not
    // touched by a refresh in either case.
    if (!definition)
        return;
    const Phrase location = definition->GetEventLocationName();
    ForEachLayout(
        [&](VYKWeeklyEventsPromptElements& elements)
        {
            ShowBadge(elements, events.currentEventStartDate());
            elements.SetTitleText(Localized(LocKey::VYK_SPECIAL_EVENTS_POP_UP_ACTIVE_EVENT_TITLE, location));
            elements.SetMainText(Localized(LocKey::VYK_NEW_EVENT_PROMPT_BODY, location));
        });
}

void VYKWeeklyEventsPromptController::DoUpdate(KVNTimeVals timeVals)
{
    KVNMultiLayoutPopup::DoUpdate(timeVals);
    const auto events = VYKWeeklyEventsManager::instance();
    if (!showTimer || !events)
        return;
    const int secondsLeft = events->GetWholeSecondsToRefreshTime();
    // Labels are rewritten only when the whole second changes: at 60 updates a second, about 59 of
    // them stop here. The previous value starts out empty, so the first update gets through
    // whatever the time left.
    if (std::exchange(prevTimeLeftSeconds, secondsLeft) == secondsLeft)
        return;
    const Phrase text(
        [events] { return events ? events->GetTimeLeftString(/*addLabel*/ true, /*eventButtonTimer*/ false) : ""; });
    ForEachLayout([&](VYKWeeklyEventsPromptElements& elements) { elements.SetTimeLeftString(text); });
}

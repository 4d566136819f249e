/*
 * Opens the weekly events' prompts, map and badge screen, and puts the event's button beside the
 * board. All prompts but the two message boxes go through ShowPrompt, which adds analytics and
 * closing to their buttons. Playing from a prompt leads through ShowWeeklyEventsPopup to the map,
 * or to the coming-soon prompt while events are delayed. After a won deal the map runs a chain
 * instead: PlayUnlockStep blocks input, the badge animation follows, then the move to the next
 * level, and OnWeeklyEventSagaMapLevelTransitionCompleted gives input back. Each link must call
 * the next, or the player stays locked out.
 */
#include "events/screens/VYKWeeklyEventsUIManager.h"

#include "content/LocKey.h"
#include "content/audio/Sounds.h"
#include "content/texts/KVNLocalization.h"
#include "engine/controls/EventSystem.h"
#include "engine/data/Fields.h"
#include "events/data/VYKWeeklyEventsAnalyticsEvents.h"
#include "events/map/VYKSagaMapScreenController.h"
#include "events/screens/VYKPlayMenuEventButton.h"
#include "events/screens/VYKWeeklyEventsBadgesScreenController.h"
#include "events/screens/VYKWeeklyEventsPlayfieldButtonController.h"
#include "events/weekly/VYKWeeklyEventsManager.h"
#include "standard/boxes/VYKMessageBoxController.h"
#include "standard/playmenu/VYKPlayMenuController.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(VYKWeeklyEventsUIManager);

using namespace VYKWeeklyEventsAnalyticsEvents;

namespace
{
/// Right above the board, below the bars.
constexpr int PLAYFIELD_BUTTON_INDEX = 1;

// Dereferences without a check, so callers need a living manager. Code that may run without one
// asks instance() or IsFeatureAvailable() first.
VYKWeeklyEventsManager& Events()
{
    return *VYKWeeklyEventsManager::instance();
}

// Gives an empty phrase for a missing event, so a prompt can still be built when there is no
// definition.
Phrase LocationOf(const VYKWeeklyEventDefinition* definition)
{
    return definition ? definition->GetEventLocationName() : Phrase();
}
}  // namespace

void VYKWeeklyEventsUIManager::DeclareFields(FieldList& fields)
{
    using Self = VYKWeeklyEventsUIManager;
    fields.Need("weeklyEventNewEventPromptPath", &Self::weeklyEventNewEventPromptPath);
    fields.Need("eventsSagaMapPath", &Self::eventsSagaMapPath);
    fields.Need("weeklyEventsBadgeScreenPath", &Self::weeklyEventsBadgeScreenPath);
    fields.Need("weeklyEventPlayfieldButtonPath", &Self::weeklyEventPlayfieldButtonPath);
}

// Prompts

void VYKWeeklyEventsUIManager::ShowPrompt(
    const char* name, VYKWeeklyEventsPromptConfig config, const char* playOption, const char* closeOption)
{
    auto& prompt =
        StandardUI().InstantiateMultiLayoutUI<VYKWeeklyEventsPromptController>(weeklyEventNewEventPromptPath);
    // Wraps a button's action: log the choice, run the action if there is one, then close the
    // prompt. The inner lambda copies all it uses, because it outlives this call. The prompt is
    // held as a Ref and tested after the action, which may itself have removed it. The names are
    // kept as bare pointers and must therefore be constants that last.
    const auto choose = [name, prompt = Ref(prompt)](const char* option, const Callback& action)
    {
        return [=]
        {
            LogAnalytics<VYKWeeklyEventsPopupClicked>(name, option);
            if (action)
                action();
            if (prompt)
                prompt->Close();
        };
    };
    // The wrappers replace the config's own actions, and a viewWasShown given by the caller is
    // overwritten below. Callers should not rely on setting it.
    config.onPlayButtonPressed = choose(playOption, config.onPlayButtonPressed);
    config.onCloseButtonPressed = choose(closeOption, config.onCloseButtonPressed);
    config.viewWasShown = [name] { LogAnalytics<VYKWeeklyEventsPopupShown>(name); };
    prompt.Configure(config);
    StandardUI().ShowView(prompt);
}

void VYKWeeklyEventsUIManager::ShowWeeklyEventsNewEventPrompt()
{
    const VYKWeeklyEventDefinition* event = Events().GetCurrentEventDefinition();
    const auto play = [this]
    {
        // The event may have changed state while the prompt stood open, so this is asked at the
        // click and not when the prompt is made. On this early return ShowPrompt's wrapper still
        // closes the prompt.
        if (!VYKWeeklyEventsManager::instance() || Events().IsWeeklyEventsDealInProgress())
            return;
        StandardUI().DismissPlayMenu();
        // When the event is already completed, the button only clears away the play menu and opens
        // no map.
        if (!Events().eventCompleted())
            OnWeeklyEventsNewEventPromptTryNowPressed();
    };
    ShowPrompt(WEEKLY_EVENT_FIRST_PROMPT,
        {.titleText = Localized(LocKey::VYK_SPECIAL_EVENTS_POP_UP_ACTIVE_EVENT_TITLE, LocationOf(event)),
            .mainText = Localized(LocKey::VYK_WEEKLY_EVENTS_BEGIN_POPUP_BODY, LocationOf(event)),
            .playButtonText = LocKey::VYK_PLAY_NOW,
            .closeButtonText = LocKey::VYK_TRY_LATER,
            .showTimer = true,
            .followsCurrentEvent = true,
            .onPlayButtonPressed = WhileAlive(this, play)},
        WEEKLY_EVENT_PROMPT_PLAY_NOW, WEEKLY_EVENT_PROMPT_TRY_LATER);
}

void VYKWeeklyEventsUIManager::ShowWeeklyEventsComingSoonPopup()
{
    const KVNDateTime start = Events().delayedStartDate();
    const VYKWeeklyEventDefinition* event = Events().GetEventDefinitionByDate(start);
    // Unlike the other prompts, this one does not appear at all without a loaded event; the error
    // is logged instead.
    if (!event || !event->eventResources)
        return KVNLogger::LogError("eventResources is not loaded for this week");
    PlaySound("windowInSound");
    // No play text is given, so the play button is hidden and closing is the one choice. The start
    // time is captured by value and formatted inside the phrase, so the prompt needs no further
    // access to the manager for it.
    ShowPrompt(WEEKLY_EVENT_COMING_SOON_PROMPT,
        {.titleText = LocKey::VYK_DEAL_OBJECTIVE_COMING_SOON_POPUP_HEADER,
            .mainText = Localized(LocKey::VYK_DEAL_OBJECTIVE_COMING_SOON_POPUP_BODY, LocationOf(event),
                Phrase([start] { return KVNLocalization::FormatDayAndTime(start); })),
            .closeButtonText = LocKey::VYK_WEEKLY_EVENTS_COMING_SOON_BUTTON,
            .eventDay = start},
        "", WEEKLY_EVENT_PROMPT_AWESOME);
}

void VYKWeeklyEventsUIManager::ShowEndEventPopup()
{
    const VYKWeeklyEventDefinition* event = Events().GetPreviousEventDefinition();
    PlaySound("windowInSound");
    // This speaks of the previous event, so eventDay picks that event's badge. followsCurrentEvent
    // stays false, or a refresh would overwrite the farewell with the new event's texts. Playing,
    // however, leads to whatever event is current.
    ShowPrompt(WEEKLY_EVENT_ENDED_PROMPT,
        {.titleText = Localized(LocKey::VYK_WEEKLY_EVENTS_ENDED_POPUP_HEADER, LocationOf(event)),
            .mainText = Localized(LocKey::VYK_WEEKLY_EVENTS_ENDED_POPUP_BODY, LocationOf(event)),
            .playButtonText = LocKey::VYK_PLAY_NOW,
            .closeButtonText = LocKey::VYK_WEEKLY_EVENTS_NOT_NOW_BUTTON,
            .eventDay = Events().previousEventStartDate(),
            .onPlayButtonPressed =
                WhileAlive(this, &VYKWeeklyEventsUIManager::OnWeeklyEventsNewEventPromptTryNowPressed)},
        WEEKLY_EVENT_PROMPT_PLAY_NOW, WEEKLY_EVENT_PROMPT_NOT_NOW);
}

void VYKWeeklyEventsUIManager::ShowWeeklyEventsEndingSoonPopup()
{
    const VYKWeeklyEventDefinition* event = Events().GetCurrentEventDefinition();
    ShowPrompt(WEEKLY_EVENT_ENDING_SOON_PROMPT,
        {.titleText = LocKey::VYK_WEEKLY_EVENTS_ENDING_SOON_POPUP_HEADER,
            .mainText = Localized(LocKey::VYK_WEEKLY_EVENTS_ENDING_SOON_POPUP_BODY, LocationOf(event)),
            .playButtonText = LocKey::VYK_PLAY_NOW,
            .closeButtonText = LocKey::VYK_GENERIC_NOT_NOW,
            .showTimer = true,
            .followsCurrentEvent = true,
            .onPlayButtonPressed =
                WhileAlive(this, &VYKWeeklyEventsUIManager::OnWeeklyEventsNewEventPromptTryNowPressed)},
        WEEKLY_EVENT_PROMPT_PLAY_NOW, WEEKLY_EVENT_PROMPT_NOT_NOW);
}

void VYKWeeklyEventsUIManager::ShowWeeklyEventSagaMapBlockerPopup(int level)
{
    // One click logs twice: ShowPrompt's wrapper records the prompt's choice, then this records
    // the unlock as a click on the map. The virtual handler after it decides what unlocking means.
    const auto unlock = [this]
    {
        LogAnalytics<VYKWeeklyEventsSagaMapButtonClicked>(WEEKLY_EVENT_MAP_UNLOCK_EVENTS_CLICK);
        OnWeeklyEventSagaMapBlockerPopupPlayButtonPressed();
    };
    ShowPrompt(WEEKLY_EVENT_BLOCKER_PROMPT,
        {.titleText = Localized(LocKey::VYK_GENERAL_LEVEL_X, level),
            .mainText = LocKey::VYK_WEEKLY_EVENTS_COME_BACK_TOMORROW_OR_WATCH_RV,
            .playButtonText = LocKey::VYK_WEEKLY_EVENTS_POPUP_BLOCKER_WATCH_RV_BUTTON,
            .closeButtonText = LocKey::VYK_CLOSE,
            .image = Events().GetBlockerMessageBoxImagePath(),
            .onPlayButtonPressed = WhileAlive(this, unlock),
            .showPlayButtonDecoration = true},
        WEEKLY_EVENT_PROMPT_UNLOCK_LEVELS, WEEKLY_EVENT_PROMPT_CLOSE);
}

void VYKWeeklyEventsUIManager::ShowWeeklyEventSoftFailPopup()
{
    // The base class makes no box and returns null, so nothing is played or shown unless a derived
    // class overrides the factory.
    VYKMessageBoxController* box = CreateWeeklyEventSoftFailPopup(WEEKLY_EVENT_TRY_AGAIN_NO_MOVES);
    if (!box)
        return;
    PlaySound("windowInSound");
    StandardUI().ShowView(*box);
}

VYKMessageBoxController& VYKWeeklyEventsUIManager::ShowWeeklyEventDealObjectiveFailedPopup()
{
    // Asked once and captured, so that the advice, the button's label and the logged option all
    // tell the same story. Asking again after ReplayOrEaseDealObjective could give the answer for
    // the deal after that.
    const bool willEase = Events().WillNextDealEase();
    const Phrase objective = Events().GetDealObjectiveText();
    const LocKey advice = willEase ? LocKey::VYK_DEAL_OBJECTIVE_DIFFERENT_DEAL : LocKey::VYK_DEAL_OBJECTIVE_TRY_AGAIN;
    // The sentence is put together inside the phrase rather than here, so its parts are looked up
    // whenever the phrase is evaluated.
    const auto text = [=]
    { return objective.Say() + "\n" + Get(LocKey::VYK_DEAL_OBJECTIVE_FAIL_POPUP_BODY) + " " + Get(advice); };
    const auto tryAgain = [willEase]
    {
        Events().ReplayOrEaseDealObjective();
        LogAnalytics<VYKWeeklyEventsPopupClicked>(
            WEEKLY_EVENT_FAILED, willEase ? WEEKLY_EVENT_OBJECTIVE_NEW_DEAL : WEEKLY_EVENT_OBJECTIVE_RETRY);
    };

    VYKMessageBoxController& box = StandardUI().CreateMessageBox();
    box.SetTitle(LocKey::VYK_DEAL_OBJECTIVE_FAIL_POPUP_HEADER)
        .SetImage("img_messagebox_cry")
        .SetMainText(Phrase(text))
        .SetButton1(
            willEase ? LocKey::VYK_NEW_DEAL : LocKey::VYK_RETRY, tryAgain, VYKMessageBoxController::ButtonColor::Green);
    // With the second button off, trying again is the only button offered. The box is returned so
    // that the caller can go on working with it.
    box.SetButton2Active(false);
    LogAnalytics<VYKWeeklyEventsPopupShown>(WEEKLY_EVENT_FAILED);
    StandardUI().ShowView(box);
    return box;
}

void VYKWeeklyEventsUIManager::OnWeeklyEventSagaMapBlockerPopupPlayButtonPressed()
{
    VYKWeeklyEventsManager::LogFeatureEnabledError("OnWeeklyEventSagaMapBlockerPopupPlayButtonPressed");
}

VYKMessageBoxController* VYKWeeklyEventsUIManager::CreateWeeklyEventSoftFailPopup(const std::string&)
{
    VYKWeeklyEventsManager::LogFeatureEnabledError("CreateWeeklyEventSoftFailPopup");
    return nullptr;
}

// The map

void VYKWeeklyEventsUIManager::ShowWeeklyEventsPopup()
{
    if (Events().ShouldWeeklyEventsBeDelayed())
        return ShowWeeklyEventsComingSoonPopup();
    PlaySound("sagaMapPlayfieldButton");
    ShowWeeklyEventSagaMap(/*unlockNextLevel*/ false);
}

void VYKWeeklyEventsUIManager::OnWeeklyEventsNewEventPromptTryNowPressed()
{
    StandardUI().DismissPlayMenu();
    FinishCurrOutTweener();
    ShowWeeklyEventsPopup();
}

void VYKWeeklyEventsUIManager::FinishCurrOutTweener()
{
    // A view that is animating but no longer counts as displayed is on its way out. Those are
    // removed at once, while views that are still coming in or at rest are left alone.
    for (auto* view : StandardUI().GetUiRoot().object().GetComponentsInChildren<KVNIPresentableUIView>())
        if (StandardUI().IsViewAnimating(*view) && !StandardUI().IsViewDisplayed(*view))
            StandardUI().DismissViewImmediately(*view);
}

// The callbacks are ignored here. A derived class that uses them has to override this method.
void VYKWeeklyEventsUIManager::ShowWeeklyEventsGameWonPopup(Callback, Callback)
{
    ShowWeeklyEventSagaMap(/*unlockNextLevel*/ true);
}

VYKSagaMapWorldSpaceController* VYKWeeklyEventsUIManager::GetWeeklyEventSagaMapWorldSpaceController() const
{
    const auto events = VYKWeeklyEventsManager::instance();
    return events ? events->sagaMapWorldSpaceController().get() : nullptr;
}

void VYKWeeklyEventsUIManager::ShowWeeklyEventSagaMap(bool unlockNextLevel)
{
    VYKSagaMapWorldSpaceController* map = GetWeeklyEventSagaMapWorldSpaceController();
    const VYKWeeklyEventDefinition* event = Events().GetCurrentEventDefinition();
    // This leaves before anything is changed or input is blocked, so a scene without a map or a
    // week without an event needs no cleaning up.
    if (!map || !event)
        return;
    if (_sagaMapController)  // one that still leaves
        StandardUI().DismissViewImmediately(*_sagaMapController);

    // Set before the screen is built and shown, so the map already knows whether an unlock is
    // about to play.
    map->SetUnlockNextLevelTransitionInProgress(unlockNextLevel);
    _sagaMapController = StandardUI().InstantiateMultiLayoutUI<VYKSagaMapScreenController>(eventsSagaMapPath);
    _sagaMapController->Configure(*map, /*onViewDismiss*/ {});
    if (event->eventResources)
        map->UpdateMarkerSprite(event->eventResources->markerSprite());
    PlaySound("sagaMapOpen");
    // The default sound is off because the map's own opening sound was played just above.
    StandardUI().ShowView(*_sagaMapController, /*tweener*/ nullptr, /*onShown*/ {}, /*addTweenIfMissing*/ true,
        /*playDefaultSound*/ false);
    Events().OnSagaMapBlockerLevelUpdated();

    const int highestLevel = Events().highestUnlockedLevel(), numDeals = Events().dealsInCurrentEvent();
    if (unlockNextLevel)
        return PlayUnlockStep(highestLevel, numDeals);
    // Winning the last deal puts the highest level one past the end: with 7 deals it becomes 8,
    // and the map is held at 7.
    const int level = std::min(highestLevel, numDeals);
    _sagaMapController->SetSagaMapToLevel(level, /*updateElementPositions*/ true, /*sagaMapShown*/ true);
    _sagaMapController->SetSagaMapLevelMarkerToLevel(level);
}

// Needs a fresh map screen and a current event, both of which ShowWeeklyEventSagaMap has made sure
// of. It starts the chain that ends in OnWeeklyEventSagaMapLevelTransitionCompleted.
void VYKWeeklyEventsUIManager::PlayUnlockStep(int highestLevel, int numDeals)
{
    const VYKWeeklyEventsManager& events = Events();
    DisableInput();
    _sagaMapController->SetPlayButtonEnabled(false, /*shouldGleam*/ !events.eventCompleted());
    // The unlock has already been counted, so the level just won is one below the highest. With 7
    // deals and a highest level of 5, the marker starts at 4, and the view too, unless 5 is a
    // decoration level; then the view goes to 5. With a highest level of 8, both are capped at 7.
    const int wonLevel = highestLevel - 1;
    const int levelInView = events.IsDecorationLevel(highestLevel) ? highestLevel : wonLevel;
    _sagaMapController->SetSagaMapToLevel(
        std::min(levelInView, numDeals), /*updateElementPositions*/ true, /*sagaMapShown*/ true);
    _sagaMapController->SetSagaMapLevelMarkerToLevel(std::min(wonLevel, numDeals));
    GetWeeklyEventSagaMapWorldSpaceController()->ShowPathToHighestLevelLocked();
    if (events.eventCompleted())
        LogAnalytics<VYKWeeklyEventsComplete>();
    else
        LogAnalytics<VYKWeeklyEventsProgress>();

    // The chain continues from this callback, whose result is ignored: the next step follows
    // whatever value it is given.
    _sagaMapController->AttemptShowBadgeEarnedAnimation(wonLevel, *events.GetCurrentEventDefinition(),
        events.GetWeeklyEventsData(), events.GetBadgeStatusForLevel(wonLevel), events.eventCompleted(),
        std::to_string(events.currentEventStartDate().year()),
        WhileAlive(this, [this](bool) { OnWeeklyEventSagaMapEarnBadgeAnimationCompleted(); }));
}

void VYKWeeklyEventsUIManager::OnWeeklyEventSagaMapEarnBadgeAnimationCompleted()
{
    const auto finish = WhileAlive(this, &VYKWeeklyEventsUIManager::OnWeeklyEventSagaMapLevelTransitionCompleted);
    // There is still a level to move to: with 7 deals, highest levels up to 7 take this path and
    // finish runs as the transition's callback. At 8 there is no transition, so the flag is
    // cleared and finish is called by hand below.
    if (Events().highestUnlockedLevel() <= Events().dealsInCurrentEvent())
        return Events().TransitionSagaMapFromLastLevelToCurrentLevel(finish);
    GetWeeklyEventSagaMapWorldSpaceController()->SetUnlockNextLevelTransitionInProgress(false);
    finish();
    // The badge screen crowns a completed event, but only if the map is still running by now.
    if (IsSagaMapEnabled())
        ShowWeeklyEventsBadgeScreen();
}

void VYKWeeklyEventsUIManager::OnWeeklyEventSagaMapLevelTransitionCompleted()
{
    // The screen may have gone during the animation. Input is given back regardless, since the
    // block does not belong to the screen.
    if (_sagaMapController)
        _sagaMapController->SetPlayButtonEnabled(true, /*shouldGleam*/ !Events().eventCompleted());
    EnableInput();
}

void VYKWeeklyEventsUIManager::OnWeeklyEventSagaMapPlayButtonClicked()
{
    const VYKSagaMapWorldSpaceController* map = GetWeeklyEventSagaMapWorldSpaceController();
    // Without a map the level counts as not blocked. The answer only steers the logging;
    // PlayNextLevelOnSagaMap is called either way.
    const bool isBlocked = map && map->IsLevelBlocked(Events().highestUnlockedLevel());
    LogAnalytics<VYKWeeklyEventsSagaMapPlayButtonClicked>(WEEKLY_EVENT_MAP_PLAY_CLICK, isBlocked);
    if (isBlocked)
        LogAnalytics<VYKWeeklyEventsSagaMapButtonClicked>(WEEKLY_EVENT_MAP_UNLOCK_EVENTS_CLICK);
    Events().PlayNextLevelOnSagaMap(/*playFromBlockerPrompt*/ false);
}

bool VYKWeeklyEventsUIManager::IsSagaMapEnabled() const
{
    return _sagaMapController && _sagaMapController->isRunning();
}

void VYKWeeklyEventsUIManager::DismissSagaMap()
{
    // A map that is already leaving no longer counts as displayed and is not dismissed a second
    // time.
    if (_sagaMapController && StandardUI().IsViewDisplayed(*_sagaMapController))
        StandardUI().DismissView(*_sagaMapController);
}

void VYKWeeklyEventsUIManager::ShowWeeklyEventsBadgeScreen()
{
    // Made and configured on first use, then shown again as it is for as long as the reference
    // holds.
    if (!weeklyEventsBadgesScreenController)
        StandardUI().GetOrInstantiate(weeklyEventsBadgesScreenController, weeklyEventsBadgeScreenPath).Configure();
    StandardUI().ShowView(*weeklyEventsBadgesScreenController);
}

// Around the board

void VYKWeeklyEventsUIManager::CreateWeeklyEventsPlayfieldButton()
{
    // A repeated call does nothing while the button exists, so it is entered only once among the
    // persistent views.
    if (!VYKWeeklyEventsManager::IsFeatureAvailable() || playfieldButton)
        return;
    playfieldButton =
        StandardUI().InstantiateMultiLayoutUI<VYKWeeklyEventsPlayfieldButtonController>(weeklyEventPlayfieldButtonPath);
    playfieldButton->object().SetSiblingIndex(PLAYFIELD_BUTTON_INDEX);
    StandardUI().persistentViews.emplace_back(*playfieldButton);
    StandardUI().playfieldButton = *playfieldButton;
}

void VYKWeeklyEventsUIManager::ShowEventOnPlayfieldButton(const VYKWeeklyEventDefinition* event)
{
    if (playfieldButton)
        playfieldButton->UpdateEventBadge(event);
}

void VYKWeeklyEventsUIManager::SetupWeeklyEventsBadgeForId(VYKPlayMenuController& playMenu, int id) const
{
    // The feature check comes first and short-circuits, so the manager is not touched when the
    // feature is unavailable. The badge can still be null while the event is offered, if its
    // resources are missing.
    const bool isOffered = VYKWeeklyEventsManager::IsFeatureAvailable() && !Events().eventCompleted();
    const VYKWeeklyEventDefinition* event = isOffered ? Events().GetCurrentOrComingSoonEventDefinition() : nullptr;
    const TexturePtr badge = event && event->eventResources ? event->eventResources->badgeTexture() : nullptr;
    playMenu.ForEachLayout(
        [&](const VYKPlayMenuElements& elements)
        {
            // The id may belong to an ordinary entry in some layout; the cast then gives null and
            // the entry is left alone.
            if (auto* button = dynamic_cast<VYKPlayMenuEventButton*>(elements.GetButton(id)))
                button->SetWeeklyEventsBadge(isOffered, badge, /*yearText*/ "");
        });
}

void VYKWeeklyEventsUIManager::DisableInput()
{
    // The block lasts as long as this handle is held, and EnableInput lets go of it. Calls are not
    // counted: after two DisableInput calls, one EnableInput is enough.
    fingerBlock = EventSystem::Block();
}

void VYKWeeklyEventsUIManager::HandleGoalsButtonPressed()
{
    StandardUI().HandleGoalsButtonPressed();
}

void VYKWeeklyEventsUIManager::ReloadGameBackground()
{
    StandardUI().ReloadGameBackground();
}

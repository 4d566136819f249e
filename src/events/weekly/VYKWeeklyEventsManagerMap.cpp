/*
 * Connects the weekly event to what is on screen: prompts, the objective header, the toolbar, the
 * button beside the board and the map. Screens() and _sagaMapController are separate and either
 * may be null, so they are tested before use or relied on only in calls that come from the map.
 * SetUpScreens() configures the map once, and later events only update its data. A click on the
 * map leads either to a new deal or, on a blocked level, through a rewarded ad that unblocks it
 * first.
 */
#include "ads/KVNAdManager.h"
#include "ads/rewarded/KVNRewardedAdEventParams.h"
#include "content/LocKey.h"
#include "content/audio/Sounds.h"
#include "events/data/VYKWeeklyEventsAnalyticsEvents.h"
#include "events/map/VYKSagaMapScreenController.h"
#include "events/map/VYKSagaMapWorldSpaceController.h"
#include "events/objectives/VYKObjectiveHeader.h"
#include "events/weekly/VYKIWeeklyEventsScreens.h"
#include "events/weekly/VYKWeeklyEventsManager.h"
#include "promotion/trays/VYKCrossPromoTrayController.h"
#include "standard/ui/VYKIPlayfieldButton.h"
#include "standard/ui/VYKStandardUIManager.h"

// What the player sees of an event. A scene may lack any of it.

using namespace VYKWeeklyEventsAnalyticsEvents;

// The cast gives null both when there is no instance and when the instance doesn't offer weekly
// event screens, so one null test covers both cases.
VYKIWeeklyEventsScreens* VYKWeeklyEventsManager::Screens()
{
    return dynamic_cast<VYKIWeeklyEventsScreens*>(VYKISagaMapScreens::instance());
}

// Looking at the map counts as playing, even while the deal on the board belongs to something
// else.
bool VYKWeeklyEventsManager::IsPlayingEvent() const
{
    return CurrentDealIsWeeklyEventsDeal() || (Screens() && Screens()->IsSagaMapEnabled());
}

// Prompts

bool VYKWeeklyEventsManager::AttemptToShowStartupPrompt()
{
    // The exchange must stay last in this condition. It clears the flag only when the prompt will
    // really be shown, so an attempt made without screens or during a delay leaves it set for a
    // later one.
    if (!Screens() || ShouldWeeklyEventsBeDelayed() || !std::exchange(shouldShowNewEventPopupForCurrEvent, false))
        return false;
    Screens()->ShowWeeklyEventsNewEventPrompt();
    return true;
}

bool VYKWeeklyEventsManager::AttemptToShowEndEventPrompt()
{
    // Unlike the startup prompt, this one isn't held back by ShouldWeeklyEventsBeDelayed(). The
    // flag is again used up only if there are screens to show it on.
    if (!Screens() || !std::exchange(shouldShowEndEventPopupForCurrEvent, false))
        return false;
    Screens()->ShowEndEventPopup();
    return true;
}

bool VYKWeeklyEventsManager::AttemptToShowWeeklyEventsEndingSoonPopup()
{
    // Must come first, since the test below compares the approximate time that this call updates.
    UpdateApproxSecondsToRefreshTime();
    // The time left must be strictly below the limit: with a limit of 3600 seconds, 3600 is still
    // too early and 3599 shows the popup. The flag then allows it once for the event.
    if (!Screens() || ShouldWeeklyEventsBeDelayed() || eventCompleted() || hasShownEndingSoonPopupForCurrentEvent ||
        _approxSecondsToRefreshTime >= endingSoonPopupSecondsLeft)
        return false;
    hasShownEndingSoonPopupForCurrentEvent = true;
    Screens()->ShowWeeklyEventsEndingSoonPopup();
    return true;
}

// The objective in the header

void VYKWeeklyEventsManager::InitializeUIForCurrentDealObjective()
{
    // May be null. The header then falls back to the default theme, and the button is told of a
    // null definition.
    const VYKWeeklyEventDefinition* definition = GetCurrentEventDefinition();
    if (!currentDealObjective())
        return;
    if (const auto header = VYKObjectiveHeader::instance(); header && currentGoal())
    {
        // One that the header can't show is played all the same.
        Guarded("Objective header",
            [&] { header->ConfigureObjectiveDisplay(*currentGoal(), HasCompletedDealObjective()); });
        header->UpdateObjectiveProgressDisplay(*currentGoal());
        const auto theme =
            definition && definition->GetHeaderTheme() ? definition->GetHeaderTheme() : defaultHeaderTheme;
        // A missing theme is only reported. The call below still runs with null images, so the
        // header doesn't depend on a theme being assigned.
        if (!theme)
            KVNLogger::LogError("No header theme assigned for active event. One can be assigned on the corresponding "
                                "weekly event definition, or a theme can be applied on the weekly events manager.");
        header->SetObjectiveDecorationImages(
            theme ? theme->headerDecorationLeft() : nullptr, theme ? theme->headerDecorationRight() : nullptr);
    }
    if (Screens())
        Screens()->ShowEventOnPlayfieldButton(definition);
}

/// The map and the end of a game put all bars away by themselves.
void VYKWeeklyEventsManager::UpdateToolbar() const
{
    const auto ui = VYKStandardUIManager::vykInstance();
    if (!ui || !ui->GetToolbar() || !ShouldHideToolbarToShowHeaderObjective())
        return;
    const bool isMapThere = Screens() && Screens()->sagaMapController();
    // On a weekly deal the toolbar gives way to the objective in the header, and on another deal
    // it is shown again. So this has to run after the kind of deal has changed.
    if (!isMapThere && !IsDoingWinningSequence())
        ui->SetToolbarShowing(!CurrentDealIsWeeklyEventsDeal());
}

void VYKWeeklyEventsManager::ShowObjectiveProgress() const
{
    if (const auto header = VYKObjectiveHeader::instance(); header && currentGoal())
        header->UpdateObjectiveProgressDisplay(*currentGoal());
}

void VYKWeeklyEventsManager::OfferToTryAgain() const
{
    // EvaluateDealObjective() can ask for this on one evaluation after another while the goal
    // stays out of reach. Testing for a topmost view keeps the popup from being put on top of
    // something already open.
    if (Screens() && !KVNUIManager::instance()->GetTopmostUI())
        Screens()->ShowWeeklyEventSoftFailPopup();
}

// The button beside the board

bool VYKWeeklyEventsManager::ShouldShowPlayfieldButton() const
{
    if (!IsFeatureAvailable() || eventCompleted() || (Screens() && Screens()->IsSagaMapEnabled()))
        return false;
    const auto ui = VYKStandardUIManager::vykInstance();
    const VYKCrossPromoTrayController* tray = ui ? ui->GetCrossPromoTray() : nullptr;
    // An open promo tray competes with the button for room, so the layout then decides, and only
    // landscape allows both. Without a tray, or with a closed one, the button may show in either
    // orientation.
    return !tray || tray->IsTrayClosed() || ShouldShowPlayfieldButtonWithCrossPromo(KVNUIManager::currentLayout());
}

bool VYKWeeklyEventsManager::ShouldShowPlayfieldButtonWithCrossPromo(const KVNLayout& layout) const
{
    return layout.orientation == LayoutOrientations::Landscape;
}

bool VYKWeeklyEventsManager::ShouldPlayfieldButtonMatchToolbarHeight(const KVNLayout& layout) const
{
    return layout.orientation != LayoutOrientations::Landscape;
}

// The map

/// Once, as soon as the game wants events: its remote configuration may switch them on later.
void VYKWeeklyEventsManager::SetUpScreens()
{
    // The flag is touched only once the feature is available. Swapping the two tests would mark
    // the screens as set up too early, and a feature switched on later would never get them.
    if (!IsFeatureAvailable() || std::exchange(areScreensSetUp, true))
        return;
    // A game starts also when one of them can't be built.
    if (Screens())
        Guarded("Event button", [] { Screens()->CreateWeeklyEventsPlayfieldButton(); });
    // After a failed configuration the pointer is dropped, so the null tests elsewhere treat the
    // map as absent and don't use one that is half configured.
    if (_sagaMapController && !Guarded("Event map", [this] { ConfigureMap(); }))
        _sagaMapController = nullptr;
}

// Gives the map its data and both ways back to the manager: a clicked node arrives in
// OnSagaMapNodeClicked(), and a change of the blocker updates the play button's text.
void VYKWeeklyEventsManager::ConfigureMap()
{
    _sagaMapController->Configure(highestUnlockedLevel(), CreateSagaMapConfigData(),
        WhileAlive(this, [this](int level) { OnSagaMapNodeClicked(level); }));
    _sagaMapController->onLevelBlockerStateUpdated.Subscribe(
        this, &VYKWeeklyEventsManager::OnSagaMapBlockerLevelUpdated);
}

std::shared_ptr<const VYKSagaMapWeeklyEventsConfigData> VYKWeeklyEventsManager::CreateSagaMapConfigData() const
{
    // Static, so a reference to it stays valid after this call. It stands in when no event is
    // defined, which lets the map be configured even then.
    static const VYKWeeklyEventDefinition noDefinition;
    const VYKWeeklyEventDefinition* current = GetCurrentEventDefinition();
    const VYKWeeklyEventDefinition& definition = current ? *current : noDefinition;
    return std::make_shared<VYKSagaMapWeeklyEventsConfigData>(_dealsInCurrentEvent, dealsToBadgeStatus,
        dealsToDecorationNodeStatus, sagaMapDefinitions, definition, definition.eventResources);
}

void VYKWeeklyEventsManager::ShowNewEventOnMap()
{
    // Before its first configuration the map has nothing to show.
    if (!_sagaMapController || !_sagaMapController->sagaMapConfigData())
        return;
    _sagaMapController->UpdateSagaMapConfigData(CreateSagaMapConfigData());
    _sagaMapController->UpdateSagaMapCurrentLevel(highestUnlockedLevel());
    _sagaMapController->sagaMapWorldSpaceScrollView().RefreshScrollerThemedVisuals();
}

void VYKWeeklyEventsManager::UpdateMap(KVNTimeVals timeVals)
{
    if (Screens() && Screens()->sagaMapController())
    {
        // The phrase can be said after this call has returned, so the function holds a reference
        // it can test and gives empty text once the manager is gone.
        const auto timeLeft = [events = Ref(this)]
        { return events ? events->GetTimeLeftString(/*addLabel*/ true, /*eventButtonTimer*/ false) : ""; };
        Screens()->sagaMapController()->UpdateTimeLeftLabel(GetWholeSecondsToRefreshTime(), Phrase(timeLeft));
    }
    if (_sagaMapController)
        _sagaMapController->DoUpdate(timeVals);
}

/// The map shows an event that is over, so it goes. Whatever else the player looks at may stay until they close it.
void VYKWeeklyEventsManager::RefreshEventWhenNothingIsShown()
{
    // The map is dismissed before asking whether a view is displayed. If another view is still
    // there, nothing is refreshed now, and a later call has to do it.
    if (Screens())
        Screens()->DismissSagaMap();
    if (KVNUIManager::instance() && KVNUIManager::instance()->IsViewDisplayed())
        return;
    // The refresh comes before the prompt, so the prompt's flag is read as the refresh left it.
    RefreshEventIfNeeded(/*forceRefreshEvent*/ false);
    AttemptToShowEndEventPrompt();
}

// Called at the end of OnDealComplete(), when the count and the archive are already up to date.
// The map is also given the day after the latest date seen.
void VYKWeeklyEventsManager::TellScreensOfCompletedDeal()
{
    if (const auto ui = VYKStandardUIManager::vykInstance(); ui && ui->playfieldButton)
        ui->playfieldButton->SetButtonVisible(true);
    if (_sagaMapController)
        _sagaMapController->OnDealCompleted(highestUnlockedLevel(), _latestDateTimeEver.Date() + std::chrono::days(1));
}

void VYKWeeklyEventsManager::OnSagaMapNodeClicked(int levelClicked)
{
    // Only the highest unlocked level reacts. Clicks on completed levels or on ones further ahead
    // are dropped before anything is logged.
    if (levelClicked != highestUnlockedLevel())
        return;
    const bool isBlocked = _sagaMapController->IsLevelBlocked(levelClicked);
    LogAnalytics<VYKWeeklyEventsSagaMapPlayButtonClicked>(WEEKLY_EVENT_MAP_NODE_CLICK, isBlocked);
    if (!isBlocked)
        PlayNextLevelOnSagaMap(/*playFromBlockerPrompt*/ false);
    else if (Screens())
        Screens()->ShowWeeklyEventSagaMapBlockerPopup(levelClicked);
}

void VYKWeeklyEventsManager::OnSagaMapBlockerLevelUpdated()
{
    if (!Screens() || !Screens()->sagaMapController())
        return;
    VYKSagaMapScreenController& screen = *Screens()->sagaMapController();
    // Completion is tested before the blocker, so a finished event doesn't offer an ad to unlock a
    // further level.
    if (eventCompleted())
        screen.UpdatePlayButtonText(LocKey::VYK_WEEKLY_EVENTS_COMPLETED_SAGAMAP_BUTTON, /*isLevelBlocked*/ false);
    else if (_sagaMapController->IsLevelBlocked(highestUnlockedLevel()))
        screen.UpdatePlayButtonText(LocKey::VYK_WEEKLY_EVENTS_PLAY_BUTTON_WATCH_AD_TO_UNLOCK, /*isLevelBlocked*/ true);
    else
        screen.UpdatePlayButtonText(
            Localized(LocKey::VYK_WEEKLY_EVENTS_PLAY_LEVEL_X, highestUnlockedLevel()), /*isLevelBlocked*/ false);
}

// Ends in one of three ways. A completed event goes back home, an open level is dealt at once, and
// a blocked level asks for a rewarded ad, after which OnAdRewardedPlayLevel() carries on. The
// argument changes only the location reported with the ad.
void VYKWeeklyEventsManager::PlayNextLevelOnSagaMap(bool playFromBlockerPrompt)
{
    PlaySound("sagaMapPlayButton");
    if (eventCompleted())
    {
        if (Screens() && Screens()->sagaMapController())
            Screens()->sagaMapController()->HomeButtonPressed();
        return;
    }
    // Without a map there is nothing to block a level, so the deal starts directly.
    if (!_sagaMapController || !_sagaMapController->IsLevelBlocked(highestUnlockedLevel()))
        return DealNextWeeklyEventsGame();
    // The callbacks for a skipped ad and for no ad are empty, so in both cases the level stays
    // blocked and the player stays where they are.
    if (const auto ads = KVNAdManager::instance())
        ads->DisplayRewardedVideo(/*onAdShowStarted*/ {},
            WhileAlive(this, &VYKWeeklyEventsManager::OnAdRewardedPlayLevel), /*onAdSkipped*/ {}, /*onNoAdShown*/ {},
            std::make_shared<KVNRewardedAdEventParams>(playFromBlockerPrompt
                                                           ? GameLocation::WEEKLY_EVENT_MORE_DEALS_PROMPT
                                                           : GameLocation::WEEKLY_EVENT_OBJECT_EVENT_LEVEL_START,
                RVRewardType::WEEKLY_EVENT_FREE_DEALS, sagaMapDefinitions->GetBlockerLevelsDistance()));
}

void VYKWeeklyEventsManager::DealNextWeeklyEventsGame()
{
    if (Screens())
        Screens()->DismissSagaMap();
    // With a weekly deal still in progress, closing the map is enough to return to it. A new one
    // is dealt only if none is running and the event isn't completed.
    if (!IsWeeklyEventsDealInProgress() && !eventCompleted())
        DealWeeklyEventGame();
}

// Locks input and the play button while the level is unblocked, then releases both and deals. Each
// path must reach onUnblocked, or input would stay disabled.
void VYKWeeklyEventsManager::OnAdRewardedPlayLevel()
{
    KVNAdManager::instance()->SetDontShowNextInterstitial();
    // Asks again on each call whether the map is shown, because the player may have left it since.
    // The result tells the caller whether the button was there to be set.
    const auto setPlayButtonEnabled = [this](bool isEnabled)
    {
        const bool isMapShown = Screens() && Screens()->IsSagaMapEnabled();
        if (isMapShown)
            Screens()->sagaMapController()->SetPlayButtonEnabled(isEnabled, /*shouldGleam*/ !eventCompleted());
        return isMapShown;
    };
    // Captures the helper by value, since it may run after this method has returned and its locals
    // are gone.
    const auto onUnblocked = [=, this](bool /*isCancelled*/)
    {
        if (Screens())
            Screens()->EnableInput();
        // The game is dealt only if the map is still open, so a player who has gone elsewhere
        // isn't pulled into a new deal.
        if (setPlayButtonEnabled(true))
            DealNextWeeklyEventsGame();
    };

    if (Screens())
        Screens()->DisableInput();
    setPlayButtonEnabled(false);
    // The blocker may no longer stand at this level by the time the reward arrives. There is
    // nothing to wait for then, and the same ending runs at once.
    if (_sagaMapController->GetBlockerLevel() == highestUnlockedLevel())
        _sagaMapController->UnblockLevel(WhileAlive(this, onUnblocked));
    else
        onUnblocked(/*isCancelled*/ false);
}

// The callback may be empty. It also runs when the transition is cancelled, so the caller can rely
// on it to continue.
void VYKWeeklyEventsManager::TransitionSagaMapFromLastLevelToCurrentLevel(std::function<void()> onComplete)
{
    _sagaMapController->TransitionFromLastLevelToCurrentLevel(
        [onComplete = std::move(onComplete)](bool /*isCancelled*/)
        {
            if (onComplete)
                onComplete();
        });
}

// Levels that reveal a picture

bool VYKWeeklyEventsManager::IsDecorationLevel(int level) const
{
    return std::find(dealsToDecorationNodeStatus.begin(), dealsToDecorationNodeStatus.end(), level) !=
           dealsToDecorationNodeStatus.end();
}

TexturePtr VYKWeeklyEventsManager::GetDecorationTextureByLevel(int level) const
{
    const VYKWeeklyEventDefinition* definition = GetCurrentEventDefinition();
    if (!definition || !definition->eventResources)
        return nullptr;
    // Searches from the end, so a level listed twice gives its last position: in 3, 7, 7 level 7
    // has index 2. The position in the list is also the index of the picture. The signed index
    // lets an empty list start at -1 and skip the loop.
    for (auto index = std::ssize(dealsToDecorationNodeStatus) - 1; index >= 0; --index)
        if (dealsToDecorationNodeStatus[static_cast<std::size_t>(index)] == level)
            return definition->eventResources->GetRevealedDecorationByIndex(static_cast<int>(index));
    return nullptr;
}

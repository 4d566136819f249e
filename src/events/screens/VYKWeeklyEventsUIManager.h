#pragma once

#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNSingletonBehaviour.h"
#include "engine/data/Template.h"
#include "events/map/VYKISagaMapScreens.h"
#include "events/screens/VYKWeeklyEventsPromptController.h"

class VYKMessageBoxController;
class VYKPlayMenuController;
class VYKSagaMapScreenController;
class VYKSagaMapWorldSpaceController;
class VYKWeeklyEventsBadgesScreenController;
class VYKWeeklyEventsPlayfieldButtonController;

/// The weekly events' part of the interface: their prompts, the map, the badges, and the button beside the board.
///
/// It lies beside the UI manager. A game with events may derive from it for what only a game can do.
class VYKWeeklyEventsUIManager : public KVNSingletonBehaviour<VYKWeeklyEventsUIManager>, public VYKISagaMapScreens
{
public:
    using Callback = std::function<void()>;
    using KVNSingletonBehaviour::instance;

    static void DeclareFields(FieldList& fields);

    // Prompts
    void ShowWeeklyEventsNewEventPrompt();
    void ShowWeeklyEventsComingSoonPopup();
    void ShowEndEventPopup();
    void ShowWeeklyEventsEndingSoonPopup();
    void ShowWeeklyEventSagaMapBlockerPopup(int level) override;
    /// The objective can't be achieved any more.
    void ShowWeeklyEventSoftFailPopup();
    VYKMessageBoxController& ShowWeeklyEventDealObjectiveFailedPopup();

    // The map
    /// The event itself, or how long a new player has to wait for the first one.
    void ShowWeeklyEventsPopup();
    void OnWeeklyEventsNewEventPromptTryNowPressed();
    void ShowWeeklyEventSagaMap(bool unlockNextLevel);
    /// After an event's deal: shows the step to the next level. The callbacks are for games that have more to show.
    void ShowWeeklyEventsGameWonPopup(Callback onShown = {}, Callback onClosed = {});
    void OnWeeklyEventSagaMapPlayButtonClicked() override;
    bool IsSagaMapEnabled() const;
    void DismissSagaMap();
    /// Empty when it isn't there.
    const Ref<VYKSagaMapScreenController>& sagaMapController() const { return _sagaMapController; }
    /// Null in a scene without a map.
    VYKSagaMapWorldSpaceController* GetWeeklyEventSagaMapWorldSpaceController() const;

    void ShowWeeklyEventsBadgeScreen() override;

    // Around the board
    void CreateWeeklyEventsPlayfieldButton();
    const Ref<VYKWeeklyEventsPlayfieldButtonController>& weeklyEventsPlayfieldButton() const { return playfieldButton; }
    /// Shows the event's badge on an entry of the play menu, a `VYKPlayMenuEventButton`, for as long as the event has
    /// something to offer.
    void SetupWeeklyEventsBadgeForId(VYKPlayMenuController& playMenu, int id) const;

    /// Nobody feels a finger until `EnableInput`, or until the map has gone.
    void DisableInput();
    void EnableInput() { fingerBlock = nullptr; }

    void HandleGoalsButtonPressed() override;
    void ReloadGameBackground() override;

protected:
    /// Wants to open the blocked level. Without a game that does something, it is logged.
    virtual void OnWeeklyEventSagaMapBlockerPopupPlayButtonPressed();
    /// Null, which is logged, without a game that makes one.
    virtual VYKMessageBoxController* CreateWeeklyEventSoftFailPopup(const std::string& popupName);

private:
    /// Shows it, and tells analytics.
    void ShowPrompt(
        const char* name, VYKWeeklyEventsPromptConfig config, const char* playOption, const char* closeOption);
    /// What is leaving makes way at once.
    static void FinishCurrOutTweener();
    void PlayUnlockStep(int highestLevel, int numDeals);
    void OnWeeklyEventSagaMapEarnBadgeAnimationCompleted();
    void OnWeeklyEventSagaMapLevelTransitionCompleted();

    // Set by the scene
    TemplatePath weeklyEventNewEventPromptPath, eventsSagaMapPath, weeklyEventsBadgeScreenPath,
        weeklyEventPlayfieldButtonPath;

    Ref<VYKSagaMapScreenController> _sagaMapController;
    Ref<VYKWeeklyEventsBadgesScreenController> weeklyEventsBadgesScreenController;
    Ref<VYKWeeklyEventsPlayfieldButtonController> playfieldButton;
    std::shared_ptr<void> fingerBlock;
};

#pragma once

#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNSingletonBehaviour.h"
#include "engine/data/Template.h"
#include "events/screens/VYKWeeklyEventsPromptController.h"
#include "events/weekly/VYKIWeeklyEventsScreens.h"

class VYKMessageBoxController;
class VYKPlayMenuController;
class VYKSagaMapWorldSpaceController;
class VYKWeeklyEventsBadgesScreenController;
class VYKWeeklyEventsPlayfieldButtonController;

/// The weekly events' part of the interface: their prompts, the map, the badges, and the button beside the board.
///
/// It lies beside the UI manager. A game with events may derive from it for what only a game can do.
class VYKWeeklyEventsUIManager : public KVNSingletonBehaviour<VYKWeeklyEventsUIManager>, public VYKIWeeklyEventsScreens
{
public:
    using Callback = std::function<void()>;
    using KVNSingletonBehaviour::instance;

    static void DeclareFields(FieldList& fields);

    // Prompts
    void ShowWeeklyEventsNewEventPrompt() override;
    void ShowWeeklyEventsComingSoonPopup();
    void ShowEndEventPopup() override;
    void ShowWeeklyEventsEndingSoonPopup() override;
    void ShowWeeklyEventSagaMapBlockerPopup(int level) override;
    void ShowWeeklyEventSoftFailPopup() override;
    VYKMessageBoxController& ShowWeeklyEventDealObjectiveFailedPopup();

    // The map
    /// The event itself, or how long a new player has to wait for the first one.
    void ShowWeeklyEventsPopup();
    void OnWeeklyEventsNewEventPromptTryNowPressed();
    void ShowWeeklyEventSagaMap(bool unlockNextLevel);
    /// After an event's deal: shows the step to the next level. The callbacks are for games that have more to show.
    void ShowWeeklyEventsGameWonPopup(Callback onShown = {}, Callback onClosed = {});
    void OnWeeklyEventSagaMapPlayButtonClicked() override;
    bool IsSagaMapEnabled() const override;
    void DismissSagaMap() override;
    const Ref<VYKSagaMapScreenController>& sagaMapController() const override { return _sagaMapController; }
    /// Null in a scene without a map.
    VYKSagaMapWorldSpaceController* GetWeeklyEventSagaMapWorldSpaceController() const;

    void ShowWeeklyEventsBadgeScreen() override;

    // Around the board
    void CreateWeeklyEventsPlayfieldButton() override;
    void ShowEventOnPlayfieldButton(const VYKWeeklyEventDefinition* event) override;
    const Ref<VYKWeeklyEventsPlayfieldButtonController>& weeklyEventsPlayfieldButton() const { return playfieldButton; }
    /// Shows the event's badge on an entry of the play menu, a `VYKPlayMenuEventButton`, for as long as the event has
    /// something to offer.
    void SetupWeeklyEventsBadgeForId(VYKPlayMenuController& playMenu, int id) const;

    void DisableInput() override;
    void EnableInput() override { fingerBlock = nullptr; }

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

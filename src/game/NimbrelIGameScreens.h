#pragma once

#include <functional>
#include <memory>

#include "engine/basics/Values.h"
#include "engine/text/Phrase.h"
#include "game/NimbrelToolbarButton.h"
#include "promotion/trays/ResultsTrayOpenAnimType.h"

class KVNAppRater;
class KVNDateTime;
class KVNISequence;
class KVNSurveyPrompter;
class NimbrelGameModel;

/// What the game asks of the screens around the board. The interface's manager is one; message boxes and the stack of
/// views are reached through `KVNUIManager`.
class NimbrelIGameScreens
{
public:
    /// Throws when the scene's interface manager is none.
    static NimbrelIGameScreens& Current();

    virtual ~NimbrelIGameScreens() = default;

    // Header and toolbar
    virtual void SetHUDVisible(bool visible) = 0;
    virtual void SetHUDButtonsInteractable(bool allow) = 0;
    /// Visible, and with buttons that can be pressed.
    void ShowHUD();
    virtual void SetToolbarButtonInteractable(NimbrelToolbarButton button, bool allow) = 0;
    virtual void SetToolbarButtonFlashing(NimbrelToolbarButton button, bool flashing) = 0;
    virtual void SetCalendarButtonVisible(bool visible) = 0;
    /// The point is in pixels.
    virtual bool IsScreenPointBlockedByUI(Vector2 point) const = 0;

    // Menus and popups
    virtual void ShowPlayMenu() = 0;
    virtual void DismissPlayMenu() = 0;
    /// The how-to-play popup from its first page on. Calls back once, however the player closes it.
    virtual void ShowHowToPlay(std::function<void()> onClosed) = 0;
    /// Cats or blocks? Calls back once, when the player has chosen; the game then dismisses the popup.
    virtual void ShowFTUESkinSelectionPopup(std::function<void()> onChosen) = 0;
    /// What is new since the version that the player had, if that is still to be told.
    virtual bool AttemptToShowNewFeaturesPrompt(std::function<void()> onClosed) = 0;

    // Daily challenges
    /// Offers a random board in place of one that could not be fetched. The back key declines.
    virtual void ShowDailyChallengeNetworkNotAvailableMessageBox(
        std::function<void()> onNoDeal, std::function<void()> onDealRandom) = 0;
    virtual void ShowDailyChallengeToast(const NimbrelGameModel* model, bool isResuming) = 0;
    virtual std::shared_ptr<KVNISequence> CreateDailyChallengeCrownVictorySequence(KVNDateTime completedDate) = 0;
    virtual std::shared_ptr<KVNISequence> CreateDailyChallengeTrophyVictorySequence(KVNDateTime completedDate) = 0;

    // What the application keeps for the time after a game. Either may be null.
    virtual KVNAppRater* appRater() = 0;
    virtual KVNSurveyPrompter* surveyPrompter() = 0;
    virtual void RefreshComeBackNotifications() = 0;

    // A won board
    virtual std::shared_ptr<KVNISequence> CreateNimbrelVictorySequence(
        Phrase headerText, Phrase subheaderText, bool gotNewRecord) = 0;
    /// The game dismisses the screen when a button calls back.
    virtual void ShowResults(bool showQuip, bool isPerfectGame, bool showConfetti, std::function<void()> onMenu,
        std::function<void()> onNextPuzzle) = 0;
    virtual void SetTrayOpenAnimTypeSelector(const ResultsTrayOpenAnimTypeSelector& selector) = 0;
};

#pragma once

#include "board/playfield/NimbrelIPlayfieldPanels.h"
#include "game/NimbrelIGameScreens.h"
#include "progression/NimbrelIProgressionScreens.h"
#include "shell/ui/NimbrelLazyLoadingDefinitions.h"
#include "standard/header/VYKHeaderElementsBase.h"
#include "standard/toolbar/VYKToolbarIconSet.h"
#include "standard/ui/VYKStandardUIManager.h"

class NimbrelResultsScreenController;
class VYKDailyChallengeController;
class VYKDailyChallengeVictoryAnimation;
class VYKFTUEHelpController;

/// Fills the standard screens with what this game has to offer, and opens its own ones.
///
/// The modules below know it by the interfaces that it implements. Each subject has a source file of its own.
class NimbrelUIManager : public VYKStandardUIManager,
                         public NimbrelIPlayfieldPanels,
                         public NimbrelIGameScreens,
                         public NimbrelIProgressionScreens
{
public:
    static void DeclareFields(FieldList& fields);
    static Ref<NimbrelUIManager> gameInstance();

    const NimbrelLazyLoadingDefinitions& lazyLoadingDefinitions() const override { return _lazyLoadingDefinitions; }

    // The bars around the board
    /// Either way the More Games tray closes.
    void SetHUDVisible(bool visible) override;
    void SetHUDButtonsInteractable(bool allow) override { VYKStandardUIManager::SetHUDButtonsInteractable(allow); }
    bool IsScreenPointBlockedByUI(Vector2 point) const override;
    void SetToolbarButtonInteractable(NimbrelToolbarButton button, bool allow) override;
    void SetToolbarButtonFlashing(NimbrelToolbarButton button, bool flashing) override;
    void SetCalendarButtonVisible(bool visible) override;
    void SetToolbarButtonBadged(NimbrelToolbarButton button, bool show);
    void SetHeaderButtonBadged(VYKHeaderElementsBase::HeaderButton button, bool show);
    /// The middle one for a button that doesn't exist.
    static VYKToolbarButtonSlot GetToolbarSlotForButton(NimbrelToolbarButton button);
    float GetTopPanelSize() const override;
    float GetBottomPanelSize() const override;
    float GetLeftPanelSize() const override;
    float GetRightPanelSize() const override;
    /// The board is not drawn under a screen that covers it.
    bool CheckForUIVisibility(int startingIndex) override;
    using KVNUIManager::CheckForUIVisibility;

    // The play menu
    /// Nothing happens while a board is being dealt.
    void ShowPlayMenu() override { ShowPlayMenu(Callback()); }
    void ShowPlayMenu(Callback onShown);
    void DismissPlayMenu() override;
    /// No callback runs when the menu is not there, or leaves already.
    void DismissPlayMenu(Callback onGone);
    /// The XP bar goes with the play menu.
    void DismissAllViewsImmediately() override;

    // Daily challenges
    /// As soon as the server's time is known; without it the player is told that the game is offline.
    void ShowDailyChallengeCalendar();
    void OnDailyChallengePlayButtonPressed(KVNDateTime date);
    /// Pages count from 0.
    void ShowDailyChallengeFtue(int page);
    /// Nothing happens when it is there already.
    void ShowTrophyRoom();
    void ShowDailyChallengeNetworkNotAvailableMessageBox(Callback onNoDeal, Callback onDealRandom) override;
    void ShowDailyChallengeToast(const NimbrelGameModel* model, bool isResuming) override;
    std::shared_ptr<KVNISequence> CreateDailyChallengeCrownVictorySequence(KVNDateTime completedDate) override;
    std::shared_ptr<KVNISequence> CreateDailyChallengeTrophyVictorySequence(KVNDateTime completedDate) override;

    // What the game asks for
    void ShowHowToPlay(Callback onClosed) override;
    void ShowFTUESkinSelectionPopup(Callback onChosen) override;
    bool AttemptToShowNewFeaturesPrompt(Callback onClosed) override;
    KVNAppRater* appRater() override;
    KVNSurveyPrompter* surveyPrompter() override;
    void RefreshComeBackNotifications() override;
    std::shared_ptr<KVNISequence> CreateNimbrelVictorySequence(
        Phrase headerText, Phrase subheaderText, bool gotNewRecord) override;
    void ShowResults(
        bool showQuip, bool isPerfectGame, bool showConfetti, Callback onMenu, Callback onNextPuzzle) override;

    // Settings, statistics and message boxes
    /// Leads to a reply from support, if one waits.
    void ShowSettingsMenu(Callback onShown = {}) override;
    /// The gear and the support row; the row alone.
    void UpdateCustomerServiceBadging(bool show);
    void UpdateSettingsMenuBadging(bool show);
    /// What was changed is saved at once.
    void DismissSettingsMenu() override;
    /// After a yes it also asks whether levels and looks shall go.
    void ShowResetStatisticsPrompt() override;
    void ShowResetProgressionDataPrompt();
    void ShowMoreGamesMessageBox();
    void ShowNewFeaturePopup(Callback onClosed);
    std::string GetMessageBoxAppIcon() const override { return "img_cats_app_icon"; }

    // How to play
    /// The callback hears which page was reached, counted from 1, just before the popup leaves.
    VYKFTUEHelpController& ShowTutorialPopup(
        int startPage, bool keepOpenUntilEnd, std::function<void(int page)> onClosed);

    // After a win
    NimbrelResultsScreenController& ShowNimbrelResultsMenu(
        bool showQuip, bool isPurrfect, bool showConfetti, Callback onShown = {});
    void DismissNimbrelResultsMenu(Callback onDismissed = {});

    // The maker's other games
    /// Opens or closes the More Games tray; false when it has nothing to show.
    bool ShowCrossPromoTrayIfAble();
    void SetTrayOpenAnimTypeSelector(const ResultsTrayOpenAnimTypeSelector& selector) override;

    // Levels and skins
    /// This game's titles have one form each.
    VYKProgressionController& GetProgressionBar() override;
    /// Offers the skin that is pending, if there is one.
    VYKLevelUpController& ShowLevelUpDialog(
        unsigned newLevel, KVNAssetPtr<Texture> rewardPicture, const Phrase& rewardText, Callback onDone) override;
    void ShowSkinCustomizationMenu();
    NimbrelSkinSelectionController& ShowSkinPickerMenu() override;
    Callback WaitForSkins() override;

    /// Also closes the More Games tray, which is no view.
    bool OnAndroidBackButtonPressed() override;
    void DoFirstUpdate() override;
    void DoDestroy() override;

private:
    // The bars around the board
    void SetUpToolbar() override;
    void SetUpHeader() override;
    void SetUpPlayMenu() override;
    void HandleMoreGamesButtonPressed();
    void HandleThemesButtonPressed();
    void HandlePlayButtonPressed();

    // Daily challenges
    void OnPlayMenuDailyChallengeClicked();
    void OpenDailyChallengeCalendar();
    void CreateDailyChallengeCalendar();
    void OnDailyChallengeCalendarDone();

    Ref<VYKDailyChallengeController> dcCalendarController;
    Ref<VYKDailyChallengeVictoryAnimation> dailyChallengeVictoryUI;

    // Settings, statistics and message boxes
    void AskForSupportReplies();
    VYKListViewEntries GetSettingsMenuEntries() override;
    VYKListViewEntries GetStatisticsMenuEntries() override;
    void HandleResetStatistics() override;
    void HandleResetProgression();
    void AskBeforeReset(const Phrase& question, void (NimbrelUIManager::*reset)());
    void SetupToastSystem() override;

    // After a win
    Ref<NimbrelResultsScreenController> nimbrelResultsScreen;

    // The maker's other games
    void CreateCrossPromoTray();
    void CreateResultsScreenCrossPromoTray();
    void HandleCrossPromoTrayReady();
    Ref<VYKCrossPromoTrayController> crossPromoTray;

    // Set by the scene
    NimbrelLazyLoadingDefinitions _lazyLoadingDefinitions;
    VYKToolbarIconSet toolbarIcons;
    SpritePtr dailyChallengeHeaderSprite;
    /// For developers; hidden when the game begins.
    Ref<Label> debugFPSLabel;
};

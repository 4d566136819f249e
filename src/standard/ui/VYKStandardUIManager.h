#pragma once

#include "progression/VYKIProgressionScreens.h"
#include "progression/levels/VYKProgressionDelta.h"
#include "progression/steps/VYKExperienceAnimation.h"
#include "standard/lists/VYKListViewEntryModels.h"
#include "standard/toasts/VYKIGameToastBehavior.h"
#include "standard/ui/VYKStandardLazyLoadingDefinitions.h"

class KVNISequence;
class KVNLoadingIndicator;
class VYKCrossPromoResultScreenTray;
class VYKCrossPromoTrayController;
class VYKHeaderController;
class VYKHintsBannerController;
class VYKIPlayfieldButton;
class VYKIUserDataRightsFlows;
class VYKListViewController;
class VYKMessageBoxController;
class VYKPlayMenuController;
class VYKProgressionController;
class VYKResultsController;
class VYKToastSystem;
class VYKToolbarController;
class VYKVictoryAnimation;
enum class VYKToolbarButtonSlot;

/// The screens that every game of the framework has, and how they are opened and closed.
///
/// Only the bars are built at the start; every other screen when it is first asked for. Each subject has a source file
/// of its own.
class VYKStandardUIManager : public KVNUIManager, public VYKIGameToastBehavior, public VYKIProgressionScreens
{
public:
    /// In which layouts the header has a banner ad.
    struct PlayfieldBannerAdsLayoutConfig
    {
        static void DeclareFields(FieldList& fields);
        bool BannerAdEnabledForLayout(const KVNLayout& layout) const;

        bool showBannerForPhonePortrait = false, showBannerForPhoneLandscape = false;
        bool showBannerForTabletPortrait = false, showBannerForTabletLandscape = false;
    };

    static void DeclareFields(FieldList& fields);
    /// Empty when the scene's manager is of another kind.
    static Ref<VYKStandardUIManager> vykInstance();

    virtual const VYKStandardLazyLoadingDefinitions& lazyLoadingDefinitions() const = 0;

    // The bars around the board
    /// Header and toolbar slide in or out together.
    virtual void SetHUDVisible(bool visible);
    /// Nothing happens, and no callback runs, when it is that way already.
    void SetToolbarShowing(bool show, Callback onComplete = {});
    void ToggleToolbar(Callback onComplete = {});
    /// The upper edge of what lies along the lower edge of the screen, in canvas units.
    float GetToolbarTop() const;
    /// Of a feature that a game may have; else empty.
    Ref<VYKIPlayfieldButton> playfieldButton;
    virtual void SetHUDButtonsInteractable(bool allow);
    void SetHeaderButtonsInteractable(bool allow);
    void SetToolbarButtonsInteractable(bool allow);
    void SetToolbarButtonInteractable(VYKToolbarButtonSlot slot, bool allow);
    /// Whether a touch on that pixel is meant for the bars or the loading screen, not for the board.
    virtual bool IsScreenPointBlockedByUI(Vector2 screenPoint) const;
    /// Empty in a scene without bars.
    const Ref<VYKToolbarController>& GetToolbar() const { return toolbar; }

    // What features ask of a game that has such things
    virtual void DismissPlayMenu() {}
    virtual void HandleGoalsButtonPressed() {}
    /// A screen that had its own world has gone.
    virtual void ReloadGameBackground() {}

    // The results of a game. A game with a screen of its own has no use for them.
    VYKResultsController& ShowResultsScreen(Callback onShown = {});
    void DismissResultsScreen(Callback onDismissed = {});

    /// For games that tell their hints in words.
    VYKHintsBannerController& GetHintBanner();

    // The trays of the maker's other games. A game makes them; this class only knows where they are.
    /// For screens that make way for the More Games tray; null in a game that doesn't want them to.
    virtual VYKCrossPromoTrayController* GetCrossPromoTray() const { return nullptr; }
    Ref<VYKCrossPromoResultScreenTray> resultsScreenCrossPromoTray;

    // Banner ads
    virtual bool DoesGameSupportBannerAdsForDevicePlatform() const { return true; }
    virtual bool ShouldCurrentLayoutEnableHeaderBannerAds() const;
    /// Whether the screen on top wants one.
    bool ShouldBannerAdBeShowing() const;
    /// Shows the banner if that view, which may be null, wants one, and dismisses it otherwise.
    void CheckIfNeedToShowBannerAd(KVNIPresentableUIView* view);
    /// The same for the screen on top, if there is one.
    void CheckIfNeedToShowBannerAd();
    void UpdateHeaderBannerAd();

    // Waiting
    /// Fingers are kept off at once, the indicator comes after the delay. The answer names the operation; the callback
    /// runs when that ends, be it dismissed or cancelled.
    unsigned ShowLoadingIndicator(Callback onEnded, float visualDelay, bool canCancel);
    void DismissLoadingIndicator(unsigned operationId);
    /// While it waits unseen, the indicator gets the key before any view; so does an open list of titles.
    bool OnAndroidBackButtonPressed() override;

    // Message boxes
    /// For the texts of boxes; it follows the language.
    static Phrase AppTitle();
    /// To be filled, and then shown with `ShowView`.
    VYKMessageBoxController& CreateMessageBox();
    /// The name of the picture for boxes that speak of the game itself.
    virtual std::string GetMessageBoxAppIcon() const = 0;
    void ShowMessageBox(const KVNMessageBoxConfig& config) override;
    void ShowInternetConnectionRequired(Callback onDismissed = {}) override;
    void ShowAdNotAvailableMessage(Callback onConfirm = {}) override;
    void ShowNoSkippingAdMessage(Callback onConfirm = {}) override;
    void ShowDisableDontKeepActivitiesPrompt(Callback onDismissed = {});
    virtual void ShowResetStatisticsPrompt();

    // List menus. A phone lays one over the other; a tablet shows one at a time, and goes back the way it came.
    virtual void ShowSettingsMenu(Callback onShown = {});
    virtual void DismissSettingsMenu();
    void RefreshSettingsMenu();
    void ShowStatisticsMenu();
    void DismissStatisticsMenu();
    void ShowLegalSettings();
    void DismissLegalSettings();
    void ShowUserDataRightsSettings();
    void DismissUserDataRightsSettings();
    /// Handed in by the application manager. Without it the legal list doesn't offer the player's data.
    Ref<VYKIUserDataRightsFlows> userDataRightsFlows;
    VYKListViewController& CreateListViewController();
    /// Not shown yet. Without a text of its own the button says "Done".
    VYKListViewController& CreateASettingsMenu(const Phrase& title, const VYKListViewEntries& rows, Callback onDone,
        const Phrase& buttonText = {}, bool destroyOnDismiss = false);
    VYKListViewController& CreateAndShowListView(const Phrase& title, const VYKListViewEntries& rows, Callback onDone,
        const Phrase& buttonText = {}, bool destroyOnDismiss = false);

    // Toasts
    VYKToastSystem& GetToastSystem();
    /// The oldest one that waits is forgotten.
    void DequeueNextToast();
    bool CanEnqueueToast(const VYKToastBaseConfig&) const override { return false; }
    bool CanDisplayToast() const override;
    bool PerUpdateCanDismissToast() const override;

    // Experience and levels
    /// In a game without levels they only call back.
    void ShowProgressionUI(bool isInteractable, Callback onShown = {});
    void HideProgressionUI(Callback onHidden = {});
    /// The level may have changed behind the screens that tell it.
    void RefreshProgressionUI();
    /// Whether a tap on the bar opens the list of titles. It also comes to the front.
    void SetProgressUIInteractable(bool isInteractable);
    /// The player's title may have advanced by itself.
    void ShowProgressionAutomaticTitle();
    /// The bar fills with sparks from the origin. Not while it is filling.
    void StartProgressionAnimation(Ref<SceneObject> origin, unsigned xpAwarded, Callback onDone = {});
    void CancelProgressionAnimations(bool runCallbacks);
    /// The step that tells a grant. The bar goes with its end unless a new level follows.
    std::shared_ptr<KVNISequence> CreateExperienceAnimationSequence(const VYKProgressionDelta& grant,
        VYKExperienceAnimation::ClipType clipType, bool shouldHideProgressionUIAtEnd,
        const VYKGameWonExpResult& result);
    VYKLevelUpController& ShowLevelUpDialog(
        unsigned newLevel, KVNAssetPtr<Texture> rewardPicture, const Phrase& rewardText, Callback onDone) override;
    /// Asks in which of their two forms the player wants the titles.
    void ShowGenderPickerDialog(Callback onDone = {});
    VYKProgressionController& GetProgressionBar() override;
    VYKExperienceAnimation& GetExperienceBanner();

    /// When a screen has left and no other one stays.
    KVNEvent<> onLastViewPopped;

    void DoFirstUpdate() override;
    void DoUpdate(KVNTimeVals timeVals) override;

protected:
    void HandleViewPushAnimationStarted(bool playDefaultSound) override;
    void HandleViewPopAnimationStarted(bool playDefaultSound) override;
    void HandlePushedView(KVNIPresentableUIView& view) override;
    /// It comes where none was.
    virtual void HandleFirstViewPushed() {}
    void HandleViewThatWillBeDismissed(KVNIPresentableUIView& view) override;
    void UpdateDisplayedUILayout(const KVNLayout& layout) override;
    void HandlePoppedView(KVNIPresentableUIView& view) override;

    // The bars around the board
    void CreateToolbar();
    virtual void SetUpToolbar();
    void CreateHeader();
    virtual void SetUpHeader();
    VYKPlayMenuController& GetPlayMenu();
    virtual void SetUpPlayMenu() = 0;

    Ref<VYKToolbarController> toolbar;
    Ref<VYKHeaderController> header;
    Ref<VYKPlayMenuController> playMenu;

    // Message boxes, list menus and toasts
    virtual VYKListViewEntries GetSettingsMenuEntries() = 0;
    virtual VYKListViewEntries GetStatisticsMenuEntries() = 0;
    virtual void HandleResetStatistics() = 0;
    void RefreshStatisticsMenu();
    /// The game names its kinds of toast here.
    virtual void SetupToastSystem() {}

    Ref<VYKListViewController> settingsMenu, statisticsMenu, legalSettings, userDataRightsSettings;
    Ref<VYKToastSystem> toastSystem;
    Ref<VYKHintsBannerController> hintBanner;

    // The end of a game
    Ref<VYKResultsController> resultsScreen;
    Ref<VYKVictoryAnimation> youWinAnimUI;

    // Experience and levels
    Ref<VYKProgressionController> progressionBarController;
    Ref<VYKExperienceAnimation> experienceAnimUI;
    /// The last one that was shown.
    Ref<VYKLevelUpController> levelUpController;

private:
    void SetBarPresent(KVNIPersistentUI& bar, bool present);
    void CreateLoadingIndicator();
    void SetLoadingIndicatorVisibility(bool visible);

    PlayfieldBannerAdsLayoutConfig headerBannerAdConfig;
    bool isHUDWanted = true;
    Ref<KVNLoadingIndicator> loadingIndicator;
};

/// For what exists only where there are screens.
inline VYKStandardUIManager& StandardUI()
{
    return *VYKStandardUIManager::vykInstance();
}

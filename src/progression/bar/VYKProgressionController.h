#pragma once

#include "presentation/layouts/KVNMultiLayoutUI.h"
#include "progression/bar/VYKIProgressionElementsDataSource.h"
#include "progression/bar/VYKProgressionElements.h"
#include "progression/levels/KVNGender.h"

/// The XP bar: it slides in at the top of the screen, over all views, and tells title, level and XP. While it is
/// interactable, a tap on it opens the list of titles.
class VYKProgressionController : public KVNMultiLayoutUI<VYKProgressionElements>,
                                 public virtual KVNIPresentableUIView,
                                 public VYKIProgressionElementsDataSource
{
public:
    static void DeclareFields(FieldList& fields);

    using Callback = std::function<void()>;

    // Every callback comes once: when it is done, at once when there is nothing to do, or when it is cut short.
    /// With what the player had before the grants that wait to be shown.
    void ShowProgressionUI(bool isInteractable, Callback onShown = {});
    void HideProgressionUI(Callback onHidden = {});
    /// Sparks fly from the origin, and the bar fills by that much. Not while it is filling.
    void StartProgressionAnimation(Ref<SceneObject> origin, unsigned amount, Callback onDone = {});
    void CancelAnimation(bool useOnCompleteCallback);
    /// Ends the filling, and reads level, XP and title anew.
    void ReloadView();
    /// How much of the screen it takes.
    float GetHeight() const { return currentlyDisplayedElement()->GetHeight(); }
    /// Over all screens.
    void BringToFront() { object().SetAsLastSibling(); }
    /// Whether a tap on it opens the list of titles.
    void SetInteractable(bool isInteractable);
    /// The player's title may have advanced by itself.
    void ShowTitlesUnlocked();
    /// Whether tabs above the list of titles choose between their two forms. Only where the files have some.
    void SetGenderSelectionAvailable(bool available);

    KVNEvent<> onTitleListShown;
    /// As the player does, so the list's place is forgotten. False when it wasn't open.
    bool HideTitlesView();

    // What it tells: the standing before the grants that wait to be shown, and a stranger's before there is one.
    Phrase GetCurrentTitle() const override;
    unsigned GetXpSinceLevel() const override;
    unsigned GetXpToNextLevel() const override { return GetXpForLevel(GetCurrentLevel() + 1); }
    unsigned GetCurrentLevel() const override;
    unsigned GetXpForLevel(unsigned playerLevel) const override;
    bool IsTitlePopupVisible() const override { return titles.isWanted; }
    bool CanTitleBeChanged() const override { return isInteractable; }
    void SetTitlePopupVisible(bool visible) override;
    void SetTitlesScrollPercent(float percent) override;
    float GetTitlesScrollPercent() const override { return titlePopupScroll; }

    // For those who treat it as a view.
    void ViewWillBeShown() override {}
    void ViewWasShown() override {}
    void ViewWillBeDismissed() override {}
    void ViewWasDismissed() override {}
    bool HandleBackButtonPressed() override { return false; }
    const KVNPresentationParams* GetPresentationParams() override { return nullptr; }
    SceneObject* GetPresentationTarget() override { return currentlyDisplayedElement()->GetPresentationTarget(); }

    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KVNLayout& currentLayout) override;
    void DoUpdate(KVNTimeVals timeVals) override;

private:
    /// Something that comes and goes, and may turn round half way.
    struct Presence
    {
        bool isWanted = false;
        float amount = 0;
        std::shared_ptr<KVNTweenerBase> tweener;
        std::vector<Callback> waiting;
    };

    void Move(Presence& presence, bool isWanted, float seconds, TweenEasing easing, Callback onArrived = {});
    static void TellWaiting(Presence& presence);
    void ShowPresences();
    void ShowTitlesView();
    void CloseTitlesView();
    void HandleTitleViewItemSelected(int titleId);
    void HandleTitleGenderSelected(KVNGender gender);

    float showHideDuration = 1, titlesShowHideDuration = 0.2f;
    TweenEasing showEasing = TweenEasing::Linear, hideEasing = TweenEasing::Linear;

    Presence bar, titles;
    /// Negative when the list shall open at the player's title.
    float titlePopupScroll = -1;
    bool isInteractable = false;
    Callback onFillDone;
    Subscription frameRateBlocker;
};

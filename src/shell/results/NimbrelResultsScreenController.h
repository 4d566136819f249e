#pragma once

#include <functional>

#include "presentation/layouts/KVNMultiLayoutView.h"
#include "shell/results/NimbrelResultsScreenElements.h"

class VYKCrossPromoResultScreenTray;

/// The page after a win: a cat that tells a fact or a paw that gives five, how far it is to the next reward, and two
/// ways on. It never closes by itself; whoever answers its buttons does that.
class NimbrelResultsScreenController : public KVNMultiLayoutView<NimbrelResultsScreenElements>, public KVNIMenu
{
public:
    static void DeclareFields(FieldList& fields);

    std::function<void()> onMenuPressed, onNextPuzzlePressed;
    void OnMenuButtonPressed();
    void OnNextPuzzleButtonPressed();

    /// Before each showing. A cat that has nothing to tell leaves the page to the paw.
    void SetUpWithGameWonResults(bool showQuip, bool isPurrfect, bool showConfetti);

    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KVNLayout& currentLayout) override;
    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override { return true; }

private:
    using Elements = NimbrelResultsScreenElements;

    void PlaySounds() const;
    void ShowTeaser();

    // The maker's other games, below the page's content
    static Ref<VYKCrossPromoResultScreenTray> crossPromoResultsTray();
    static bool ShouldUseCrossPromoTray();
    void UpdateRectsBasedOnSafeArea();
    /// In place of the paw that the file shows; may be missing.
    SpritePtr rewardPawSprite;
    /// Canvas units between the tray and the content.
    float offsetFromTray = 10;

    bool isShowingQuip = false, isShowingConfetti = false;
};

#pragma once

#include "content/loading/KVNAsset.h"
#include "presentation/layouts/KVNMultiLayoutPopup.h"
#include "progression/steps/VYKLevelUpElements.h"

class KVNBackgroundDimmer;
class KVNCountdownTimer;

/// Tells a new level and what it brings. Only its button and the back key answer it; who opened it then dismisses it,
/// and it destroys itself.
class VYKLevelUpController : public KVNMultiLayoutPopup<VYKLevelUpElements>, public KVNIPopup
{
public:
    static void DeclareFields(FieldList& fields);

    /// The picture may be null, and the text empty, for a level that brings nothing.
    void SetData(unsigned levelEarned, KVNAssetPtr<Texture> rewardPicture, const Phrase& rewardText,
        std::function<void()> onDone);
    void OverrideLevelText(unsigned levelEarned, LocKey levelUpText);
    /// Whoever looks at the list of titles has seen the celebration.
    void TitleListShown();

    void Close() override;
    bool clickingDimmerDismissesView() const override { return false; }
    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override { object().Destroy(); }

protected:
    /// Full frame rate for as long as it is there.
    virtual bool LevelUpFrameRateBlocker() const { return true; }

    std::function<void()> handleDismissedCallback;

private:
    void HandleDialogCloseClicked();
    void RefreshProgression() const;

    /// Makes it darker than behind other popups. May be missing.
    Ref<KVNBackgroundDimmer> bgDim;
    /// From its arrival to the moment in which the reward is unwrapped.
    float delayBeforeAutoProgressionRefresh = 0;

    bool isSignificant = false;
    KVNAssetPtr<Texture> rewardTexture;
    std::shared_ptr<KVNCountdownTimer> countdownNewTitle;
    Subscription titleListShown, frameRateBlocker;
};

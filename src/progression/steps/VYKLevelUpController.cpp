/*
 * Leads the level-up popup from its data to its dismissal. SetData fills every layout and has to
 * come before the popup is shown, because isSignificant decides there about the celebration.
 * Showing it dims the background and starts the unwrapping; once it has arrived, a countdown leads
 * to RefreshProgression, which shows the unlocked titles and plays the sounds. The button and the
 * back key meet in HandleDialogCloseClicked, and the dismissal stops what is still running.
 */
#include "progression/steps/VYKLevelUpController.h"

#include "content/audio/Sounds.h"
#include "core/app/KVNAppManager.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/screens/KVNBackgroundDimmer.h"
#include "presentation/timers/KVNTimers.h"
#include "progression/VYKIProgressionScreens.h"
#include "progression/bar/VYKProgressionController.h"
#include "progression/levels/VYKProgressionManager.h"

REGISTER_COMPONENT(VYKLevelUpController);

void VYKLevelUpController::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutPopup::DeclareFields(fields);
    fields.Add("delayBeforeAutoProgressionRefresh", &VYKLevelUpController::delayBeforeAutoProgressionRefresh);
    fields.Add("bgDim", &VYKLevelUpController::bgDim);
}

void VYKLevelUpController::SetData(
    unsigned levelEarned, KVNAssetPtr<Texture> rewardPicture, const Phrase& rewardText, std::function<void()> onDone)
{
    isSignificant = VYKProgressionManager::instance()->GetIsOnSignificantLevel(levelEarned);
    // The popup holds the asset itself, since the layouts are given only the texture in it.
    rewardTexture = std::move(rewardPicture);
    handleDismissedCallback = std::move(onDone);
    ForEachLayout(
        [&](VYKLevelUpElements& elements)
        {
            elements.LoadData(levelEarned, isSignificant, rewardTexture ? rewardTexture->asset() : nullptr, rewardText);
            // The callback is looked up at the click, so one that is set after SetData, as
            // SetAnswers does, still takes effect.
            elements.SetCloseCallback([this] { HandleDialogCloseClicked(); });
        });
}

void VYKLevelUpController::OverrideLevelText(unsigned levelEarned, LocKey levelUpText)
{
    ForEachLayout([&](VYKLevelUpElements& elements) { elements.OverrideLevelText(levelEarned, levelUpText); });
}

void VYKLevelUpController::HandleDialogCloseClicked()
{
    // It may destroy what the callback holds.
    if (const std::function<void()> onDone = handleDismissedCallback)
        onDone();
}

void VYKLevelUpController::Close()
{
    // The button comes last, so that no hasty key misses the reward.
    if (currentlyDisplayedElement()->primaryButton->object().isActive())
        HandleDialogCloseClicked();
}

// Runs when the list of titles opens and again at the dismissal; hiding the celebration twice
// changes nothing.
void VYKLevelUpController::TitleListShown()
{
    ForEachLayout(&VYKLevelUpElements::StopSignificantLevelCelebration);
}

void VYKLevelUpController::ViewWillBeShown()
{
    if (bgDim)
        bgDim->Dim();
    ForEachLayout(&VYKLevelUpElements::Reveal);
    KVNFrameRateLimiter& frameRate = KVNAppManager::instance()->frameRateLimiter();
    // The limiter asks through the virtual method, so a derived popup can decline the full frame
    // rate.
    frameRateBlocker = frameRate.AddFrameRateLimiterBlocker([this] { return LevelUpFrameRateBlocker(); });
    // Nothing below concerns an ordinary level: it has no celebration to play or to end.
    if (!isSignificant)
        return;
    PreloadSound("progressionLevelUpPopupCelebration");
    // Each layout has its own length, so the one on display is asked.
    frameRate.ResetTimer(currentlyDisplayedElement()->significantLevelAnimationLength);
    titleListShown =
        VYKIProgressionScreens::Current().GetProgressionBar().onTitleListShown.Subscribe([this] { TitleListShown(); });
}

void VYKLevelUpController::ViewWasShown()
{
    // WhileAlive ties the call to the popup, which may be gone before the delay is over.
    countdownNewTitle = std::make_shared<KVNCountdownTimer>(
        delayBeforeAutoProgressionRefresh, WhileAlive(this, &VYKLevelUpController::RefreshProgression));
    countdownNewTitle->Start();
}

void VYKLevelUpController::RefreshProgression() const
{
    VYKIProgressionScreens::Current().GetProgressionBar().ShowTitlesUnlocked();
    PlaySound("progressionLevelUpPopup");
    if (isSignificant)
        PlaySound("progressionLevelUpPopupCelebration");
}

void VYKLevelUpController::ViewWillBeDismissed()
{
    if (bgDim)
        bgDim->Clear();
    // It is still null when the popup is dismissed before ViewWasShown. Stopping it keeps the
    // titles and sounds from coming after an early answer.
    if (countdownNewTitle)
        countdownNewTitle->Stop();
    TitleListShown();
}

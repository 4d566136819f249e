// VYKStandardUIManager's chapter on experience and levels.

#include "content/audio/Sounds.h"
#include "progression/bar/VYKProgressionController.h"
#include "progression/levels/VYKProgressionManager.h"
#include "progression/steps/VYKLevelUpController.h"
#include "standard/titles/VYKGenderPickerController.h"
#include "standard/ui/VYKStandardUIManager.h"
#include "standard/victory/VYKExperienceAnimationSequence.h"

// Creates the bar if need be. Methods that only make sense for a bar already there test
// progressionBarController instead, so that hiding or refreshing never builds one.
VYKProgressionController& VYKStandardUIManager::GetProgressionBar()
{
    return GetOrInstantiate(progressionBarController, lazyLoadingDefinitions().progressionBarPath);
}

VYKExperienceAnimation& VYKStandardUIManager::GetExperienceBanner()
{
    // The banner arrives through the callback, and the return below uses it at once, so the
    // callback must have run by the time InstantiateScreen returns.
    if (!experienceAnimUI)
        InstantiateScreen(*lazyLoadingDefinitions().experienceVictoryAnim.Load(),
            [this](SceneObject& made) { experienceAnimUI = made.Need<VYKExperienceAnimation>(); });
    return *experienceAnimUI;
}

// With progression switched off no bar is made, but onShown still runs, at once, so that a
// sequence waiting for it can go on.
void VYKStandardUIManager::ShowProgressionUI(bool isInteractable, Callback onShown)
{
    if (VYKProgressionManager::IsProgressionEnabled())
        GetProgressionBar().ShowProgressionUI(isInteractable, std::move(onShown));
    else if (onShown)
        onShown();
}

// Goes by whether the bar exists, not by whether progression is enabled. Without a bar the wait is
// over immediately and onHidden runs here.
void VYKStandardUIManager::HideProgressionUI(Callback onHidden)
{
    if (progressionBarController)
        progressionBarController->HideProgressionUI(std::move(onHidden));
    else if (onHidden)
        onHidden();
}

void VYKStandardUIManager::RefreshProgressionUI()
{
    if (progressionBarController)
        progressionBarController->ReloadView();
    // Stands outside the test because the statistics menu may be open even when no bar was ever
    // made.
    RefreshStatisticsMenu();
}

void VYKStandardUIManager::SetProgressUIInteractable(bool isInteractable)
{
    if (!progressionBarController)
        return;
    progressionBarController->SetInteractable(isInteractable);
    // The level-up step calls this method right after showing its popup, and a view that is shown
    // goes over what was there before. Without this line the popup would lie over the bar.
    progressionBarController->BringToFront();
}

void VYKStandardUIManager::ShowProgressionAutomaticTitle()
{
    if (progressionBarController)
        progressionBarController->ShowTitlesUnlocked();
}

// Keeps the same promise as ShowProgressionUI: without progression there is no flight, and onDone
// runs at once.
void VYKStandardUIManager::StartProgressionAnimation(Ref<SceneObject> origin, unsigned xpAwarded, Callback onDone)
{
    if (VYKProgressionManager::IsProgressionEnabled())
        GetProgressionBar().StartProgressionAnimation(origin, xpAwarded, std::move(onDone));
    else if (onDone)
        onDone();
}

void VYKStandardUIManager::CancelProgressionAnimations(bool runCallbacks)
{
    if (progressionBarController)
        progressionBarController->CancelAnimation(runCallbacks);
}

std::shared_ptr<KVNISequence> VYKStandardUIManager::CreateExperienceAnimationSequence(const VYKProgressionDelta& grant,
    VYKExperienceAnimation::ClipType clipType, bool shouldHideProgressionUIAtEnd, const VYKGameWonExpResult& result)
{
    return std::make_shared<VYKExperienceAnimationSequence>(grant, clipType, shouldHideProgressionUIAtEnd, result);
}

VYKLevelUpController& VYKStandardUIManager::ShowLevelUpDialog(
    unsigned newLevel, KVNAssetPtr<Texture> rewardPicture, const Phrase& rewardText, Callback onDone)
{
    auto& popup = InstantiateMultiLayoutUI<VYKLevelUpController>(lazyLoadingDefinitions().levelUpPath);
    // The popup is captured by reference, which outlasts this method because the reference names
    // the controller itself and not a local variable.
    popup.SetData(newLevel, std::move(rewardPicture), rewardText,
        [this, &popup, onDone = std::move(onDone)]
        {
            // onDone depends on what DismissView returns, so a press that dismisses nothing does
            // not move the sequence on a second time.
            if (DismissView(popup) && onDone)
                onDone();
        });
    levelUpController = popup;
    ShowView(popup);
    return popup;
}

void VYKStandardUIManager::ShowGenderPickerDialog(Callback onDone)
{
    auto& picker = InstantiateMultiLayoutUI<VYKGenderPickerController>(lazyLoadingDefinitions().genderPickerPath);
    picker.SetGenderPickedCallback(
        [onDone = std::move(onDone)](KVNGender gender)
        {
            PlaySound(gender == KVNGender::Male ? "progressionGenderMalePicked" : "progressionGenderFemalePicked");
            // The progression manager may be missing. The choice is then not stored, but onDone
            // still runs and nobody is left waiting.
            if (const Ref<VYKProgressionManager> progression = VYKProgressionManager::instance())
                progression->SetTitleGender(gender);
            if (onDone)
                onDone();
        });
    ShowView(picker);
}

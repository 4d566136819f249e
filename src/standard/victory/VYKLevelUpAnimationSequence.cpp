/*
 * Shows the popup for a new level and holds the sequence until the player is through with it.
 * StartSequence keeps the callback, and the popup's button leads to HandleLevelUpDonePressed,
 * which reaches OnAnimationComplete directly or by way of the gender picker.
 */
#include "standard/victory/VYKLevelUpAnimationSequence.h"

#include <limits>

#include "progression/levels/VYKProgressionManager.h"
#include "standard/ui/VYKStandardUIManager.h"

void VYKLevelUpAnimationSequence::StartSequence(std::function<void()> onComplete)
{
    onSequenceComplete = std::move(onComplete);
    const VYKProgressionManager& progression = *VYKProgressionManager::instance();
    VYKStandardUIManager& screens = *VYKStandardUIManager::vykInstance();
    screens.ShowLevelUpDialog(newLevel, progression.GetRewardImageForPlayerLevel(newLevel),
        progression.GetRewardTextForPlayerLevel(newLevel),
        WhileAlive(this, &VYKLevelUpAnimationSequence::HandleLevelUpDonePressed));
    // Has to follow the popup, because it also brings the bar to the front, above the views shown
    // so far.
    screens.SetProgressUIInteractable(true);
}

void VYKLevelUpAnimationSequence::HandleLevelUpDonePressed()
{
    const VYKProgressionManager& progression = *VYKProgressionManager::instance();
    VYKStandardUIManager& screens = *VYKStandardUIManager::vykInstance();
    screens.HideProgressionUI();
    // The picker is skipped when the gender is known already.
    if (progression.titleGender() == KVNGender::Unknown &&
        progression.TitlesForLevelAreGenderNeutral(newLevel) == false)
        screens.ShowGenderPickerDialog(WhileAlive(this, &VYKLevelUpAnimationSequence::OnAnimationComplete));
    else
        OnAnimationComplete();
}

void VYKLevelUpAnimationSequence::OnAnimationComplete()
{
    // The callback is emptied before it is called, so a second arrival here finds nothing to run.
    if (const auto onComplete = std::exchange(onSequenceComplete, nullptr))
        onComplete();
}

float VYKLevelUpAnimationSequence::GetDuration() const
{
    return std::numeric_limits<float>::max();
}

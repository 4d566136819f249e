/*
 * Opens the popup for the new level and shows the progression bar along with it. The sequence ends
 * through the popup's callback, which hides the bar and then reports completion.
 */
#include "game/win/NimbrelLevelUpAnimationSequence.h"

#include <limits>

#include "content/LocKey.h"
#include "progression/VYKIProgressionScreens.h"
#include "progression/bar/VYKProgressionController.h"
#include "progression/levels/VYKProgressionManager.h"
#include "progression/steps/VYKLevelUpController.h"

void NimbrelLevelUpAnimationSequence::StartSequence(std::function<void()> onComplete)
{
    VYKIProgressionScreens& screens = VYKIProgressionScreens::Current();
    const Ref<VYKProgressionController> bar = screens.GetProgressionBar();
    const Phrase reward = VYKProgressionManager::instance()->GetRewardTextForPlayerLevel(newLevel);
    // The game's popup shows a skin itself, and needs no picture of it.
    VYKLevelUpController& popup = screens.ShowLevelUpDialog(newLevel, /*rewardPicture*/ nullptr, reward,
        [bar, onComplete = std::move(onComplete)]
        {
            // The bar goes first, so whatever onComplete starts finds it already hidden.
            bar->HideProgressionUI();
            onComplete();
        });
    // The text about a new title fits only a level that brings a reward; with an empty reward the
    // popup keeps its own text.
    if (!reward.empty())
        popup.OverrideLevelText(newLevel, LocKey::CAT_YOUVE_REACHED_LEVEL_X_WITH_NEW_TITLE);
    bar->ShowProgressionUI(/*isInteractable*/ true);
}

float NimbrelLevelUpAnimationSequence::GetDuration() const
{
    return std::numeric_limits<float>::max();
}

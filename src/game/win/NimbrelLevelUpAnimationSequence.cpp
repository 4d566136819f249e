#include "game/win/NimbrelLevelUpAnimationSequence.h"

#include <limits>

#include "progression/NimbrelIProgressionScreens.h"
#include "progression/bar/VYKProgressionController.h"

void NimbrelLevelUpAnimationSequence::StartSequence(std::function<void()> onComplete)
{
    NimbrelIProgressionScreens& screens = NimbrelIProgressionScreens::Current();
    const Ref<VYKProgressionController> bar = screens.GetProgressionBar();
    screens.ShowLevelUpDialog(newLevel,
        [bar, onComplete = std::move(onComplete)]
        {
            bar->HideProgressionUI();
            onComplete();
        });
    bar->ShowProgressionUI(/*isInteractable*/ true);
}

float NimbrelLevelUpAnimationSequence::GetDuration() const
{
    return std::numeric_limits<float>::max();
}

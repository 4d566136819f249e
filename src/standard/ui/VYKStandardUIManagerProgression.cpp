// VYKStandardUIManager's chapter on experience and levels.

#include "progression/bar/VYKProgressionController.h"
#include "progression/levels/VYKProgressionManager.h"
#include "progression/steps/VYKExperienceAnimation.h"
#include "standard/ui/VYKStandardUIManager.h"

VYKProgressionController& VYKStandardUIManager::GetProgressionBar()
{
    return GetOrInstantiate(progressionBarController, lazyLoadingDefinitions().progressionBarPath);
}

VYKExperienceAnimation& VYKStandardUIManager::GetExperienceBanner()
{
    if (!experienceAnimUI)
        InstantiateScreen(*lazyLoadingDefinitions().experienceVictoryAnim.Load(),
            [this](SceneObject& made) { experienceAnimUI = made.Need<VYKExperienceAnimation>(); });
    return *experienceAnimUI;
}

void VYKStandardUIManager::ShowProgressionUI(bool isInteractable, Callback onShown)
{
    if (VYKProgressionManager::IsProgressionEnabled())
        GetProgressionBar().ShowProgressionUI(isInteractable, std::move(onShown));
    else if (onShown)
        onShown();
}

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
    RefreshStatisticsMenu();
}

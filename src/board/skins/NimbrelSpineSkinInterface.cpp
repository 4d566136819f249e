/*
 * Shows a cat's moods as skeleton animations named after the state, through the first animation
 * controller found in the model. Without a controller, stopping does nothing and playing gives 0
 * seconds.
 */
#include "board/skins/NimbrelSpineSkinInterface.h"

#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(NimbrelSpineSkinInterface);

void NimbrelSpineSkinInterface::Initialize()
{
    const auto controllers =
        object().GetComponentsInChildren<VYKSpineSkeletonAnimationController>(/*includeInactive*/ true);
    if (!controllers.empty())
    {
        spineController = controllers.front();
        spineController->Initialize();
    }
    NimbrelSkinInterface::Initialize();
}

void NimbrelSpineSkinInterface::StopAllAnimations()
{
    if (spineController)
        spineController->StopAllAnimations();
}

float NimbrelSpineSkinInterface::PlayAnimationForState(CatAnimationState state, bool loop, AnimationCallback onComplete)
{
    if (!spineController)
        return 0;
    // None has no animation of its own here: it asks for "Cat_Neutral", just as Neutral does.
    const auto shown = state == CatAnimationState::None ? CatAnimationState::Neutral : state;
    const auto entry =
        spineController->PlayAnimationImmediately("Cat_" + std::string(NameOf(shown)), /*track*/ 0, loop);
    // The callback is dropped here, so a caller can't rely on it alone to go on.
    if (!entry)
        return 0;
    if (onComplete)
        entry->SetOnCompletedCallback(
            [onComplete = std::move(onComplete)](int, const std::string& name) { onComplete(name); });
    return entry->AnimationDuration();
}

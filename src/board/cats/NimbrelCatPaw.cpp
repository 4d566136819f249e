/*
 * Turns a paw state into a call on a Spine controller: the state's number picks an animation name,
 * and the empty slot of `None` stops what plays. The four play operations all go through
 * `PlayAnimationForState`, which does nothing while no controller is known.
 */
#include "board/cats/NimbrelCatPaw.h"

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(NimbrelCatPaw);

namespace
{
/// By state.
constexpr auto ANIMATIONS =
    std::to_array<const char*>({nullptr, "CatPaw_Spin", "CatPaw_Swipe", "CatPaw_Tap", "CatPaw_TapDrag"});
}  // namespace

void NimbrelCatPaw::DeclareFields(FieldList& fields)
{
    fields.Add("spineController", &NimbrelCatPaw::spineController);
    fields.AddOperation("PlaySpinAnimation", &NimbrelCatPaw::PlaySpinAnimation);
    fields.AddOperation("PlaySwipeAnimation", &NimbrelCatPaw::PlaySwipeAnimation);
    fields.AddOperation("PlayTapAnimation", &NimbrelCatPaw::PlayTapAnimation);
    fields.AddOperation("PlayTapAndDragAnimation", &NimbrelCatPaw::PlayTapAndDragAnimation);
}

void NimbrelCatPaw::DoCreate()
{
    // Inactive children count too, so an arm that starts hidden is still found.
    const auto controllers =
        object().GetComponentsInChildren<VYKSpineSkeletonAnimationController>(/*includeInactive*/ true);
    if (!spineController && !controllers.empty())
        spineController = controllers.front();
}

void NimbrelCatPaw::PlayAnimationForState(CatPawAnimationState state)
{
    if (!spineController)
        return;
    // The table follows the order of the enum: `Tap` is 3 and gives "CatPaw_Tap". `at` throws for
    // a number beyond it.
    if (const char* animation = ANIMATIONS.at(static_cast<std::size_t>(state)))
        spineController->PlayAnimationImmediately(animation);
    else
        spineController->StopAllAnimations();
}

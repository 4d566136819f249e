#pragma once

#include "engine/data/EnumNames.h"
#include "engine/scene/ComponentClass.h"
#include "presentation/widgets/VYKSpineSkeletonAnimationController.h"

/// A cat's arm that shows what a finger does: `cats/paw/paw.xml`. No screen of this game shows it.
class NimbrelCatPaw : public Component
{
public:
    enum class CatPawAnimationState
    {
        None,
        Spin,
        Swipe,
        Tap,
        TapAndDrag
    };

    static void DeclareFields(FieldList& fields);

    /// Once; `None` lets the arm rest.
    void PlayAnimationForState(CatPawAnimationState state);
    void PlaySpinAnimation() { PlayAnimationForState(CatPawAnimationState::Spin); }
    void PlaySwipeAnimation() { PlayAnimationForState(CatPawAnimationState::Swipe); }
    void PlayTapAnimation() { PlayAnimationForState(CatPawAnimationState::Tap); }
    void PlayTapAndDragAnimation() { PlayAnimationForState(CatPawAnimationState::TapAndDrag); }

    void DoCreate() override;

private:
    /// The one below this object unless the scene names another.
    Ref<VYKSpineSkeletonAnimationController> spineController;
};

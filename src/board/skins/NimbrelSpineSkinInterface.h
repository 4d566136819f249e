#pragma once

#include "board/skins/NimbrelSkinInterface.h"
#include "presentation/widgets/VYKSpineSkeletonAnimationController.h"

/// A cat with a face and a tail, which shows its mood with its whole body.
class NimbrelSpineSkinInterface : public NimbrelSkinInterface
{
public:
    void Initialize() override;
    void StopAllAnimations() override;
    float PlayAnimationForState(CatAnimationState state, bool loop, AnimationCallback onComplete) override;

private:
    Ref<VYKSpineSkeletonAnimationController> spineController;
};

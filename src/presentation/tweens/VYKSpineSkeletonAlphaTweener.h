/*
 * Each step of the tween gives the spine controller an alpha mixed from the two ends.
 */
#pragma once

#include "presentation/tweens/KVNTweenerBase.h"
#include "presentation/widgets/VYKISpineController.h"

/// Fades a figure that moves by itself.
class VYKSpineSkeletonAlphaTweener : public KVNTweenerBase
{
public:
    VYKSpineSkeletonAlphaTweener(
        Ref<VYKISpineController> spineController, float from, float to, TweenSettings settings = {})
        : KVNTweenerBase(std::move(settings)), spineController(spineController), from(from), to(to)
    {
    }

private:
    void PerformTween(float factor, bool /*isFinished*/) override
    {
        // Without a controller the step does nothing. The clamp keeps the alpha between the two
        // ends even when an easing such as BackOut takes the factor past 1.
        if (spineController)
            spineController->SetAlpha(glm::mix(from, to, glm::clamp(factor, 0.0f, 1.0f)));
    }

    Ref<VYKISpineController> spineController;
    float from, to;
};

#pragma once

#include "board/skins/NimbrelSkinInterface.h"
#include "presentation/tweens/KVNValueTweeners.h"

/// A plain block. It knows one mood: it shakes when it lies wrong.
class NimbrelBlockSkinInterface : public NimbrelSkinInterface
{
public:
    void StopAllAnimations() override;
    float PlayAnimationForState(CatAnimationState state, bool loop, AnimationCallback onComplete) override;

    /// It shakes no more.
    void OnTweenerCompleted() { stateTween.reset(); }

private:
    std::shared_ptr<KVNVessaAnimationTweener> stateTween;
};

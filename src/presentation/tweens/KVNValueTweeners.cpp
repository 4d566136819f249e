#include "presentation/tweens/KVNValueTweeners.h"

#include "core/flow/KVNLogger.h"

KVNVessaAnimationTweener::KVNVessaAnimationTweener(
    Ref<AnimationPlayer> target, AnimationClipPtr clip, TweenSettings settings)
    : KVNTweenerBase(settings), target(target), animationClip(clip || !target ? clip : target->defaultClip)
{
    if (!animationClip)  // it still completes, at once, for whoever waits for it
        KVNLogger::LogError("KVNVessaAnimationTweener - The clip is missing!");
    if (!settings.duration)
        duration = animationClip ? animationClip->length : 0;
}

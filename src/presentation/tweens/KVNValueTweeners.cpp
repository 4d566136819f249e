#include "presentation/tweens/KVNValueTweeners.h"

#include "core/flow/KVNLogger.h"

std::shared_ptr<KVNVessaAnimationTweener> KVNVessaAnimationTweener::GetPooledTween(
    Ref<AnimationPlayer> target, AnimationClipPtr clip, TweenSettings settings)
{
    if (!clip && target)
        clip = target->defaultClip;
    if (!clip)  // it still completes, at once, for whoever waits for it
        KVNLogger::LogError("KVNVessaAnimationTweener - The clip is missing!");
    if (!settings.duration)
        settings.duration = clip ? clip->length : 0;
    return std::make_shared<KVNVessaAnimationTweener>(target, std::move(clip), std::move(settings));
}

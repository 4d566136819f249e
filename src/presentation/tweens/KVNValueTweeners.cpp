/*
 * Holds the longer parts of two tweeners: one counts in whole numbers, the other follows an
 * animation clip whose length is the duration unless one is given.
 */
#include "presentation/tweens/KVNValueTweeners.h"

#include <cmath>

#include "core/flow/KVNLogger.h"

void KVNStepTweener::PerformTween(float factor, bool)
{
    const auto tell = onValueChanged;  // a copy, since it may end the tweener
    if (!tell)
        return;
    const double place = glm::mix<double>(from, to, factor);
    // Rounds back towards `from`, so a number counts only once it is reached: halfway, 0 to 3
    // tells 1 and 3 to 0 tells 2. Of several passed in one update only the last is told.
    const int reached = static_cast<int>(from < to ? std::floor(place) : std::ceil(place));
    if (toldValue != reached)
        tell(*(toldValue = reached));
}

std::shared_ptr<KVNVessaAnimationTweener> KVNVessaAnimationTweener::GetPooledTween(
    Ref<AnimationPlayer> target, AnimationClipPtr clip, TweenSettings settings)
{
    if (!clip && (!target || !target->defaultClip))
        KVNLogger::LogError("Failed to create animation tweener. No clip and no default clip on animation");
    return std::make_shared<KVNVessaAnimationTweener>(target, std::move(clip), std::move(settings));
}

KVNVessaAnimationTweener::KVNVessaAnimationTweener(
    Ref<AnimationPlayer> target, AnimationClipPtr clip, TweenSettings settings)
    : target(target), animationClip(clip || !target ? clip : target->defaultClip)
{
    if (!animationClip)
        KVNLogger::LogError("KVNVessaAnimationTweener - The clip is missing!");
    // The base began with default settings; the real ones wait until the clip is set, because Init
    // reads its length.
    KVNVessaAnimationTweener::Init(std::move(settings));
}

void KVNVessaAnimationTweener::Init(TweenSettings settings)
{
    if (!settings.duration)
        settings.duration = animationClip ? animationClip->length : 0;
    KVNTweenerBase::Init(std::move(settings));
    // Lies before the clip's start, so that a new run's first range doesn't begin where the last
    // run ended.
    lastSeconds = -1;
}

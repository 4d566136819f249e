#pragma once

#include "engine/motion/AnimationClip.h"
#include "engine/motion/AnimationPlayer.h"

// Poses an object as a clip has it at a certain moment; the player's own clip unless another one is given.

inline void SampleTime(AnimationPlayer& player, float seconds, const AnimationClipPtr& clip = nullptr)
{
    player.Sample(clip ? clip : player.defaultClip, seconds);
}

/// From 0 at the clip's beginning to 1 at its end.
inline void SampleNormalizedTime(AnimationPlayer& player, float normalizedTime, const AnimationClipPtr& clip = nullptr)
{
    const AnimationClipPtr& sampled = clip ? clip : player.defaultClip;
    player.Sample(sampled, sampled ? normalizedTime * sampled->length : 0);
}

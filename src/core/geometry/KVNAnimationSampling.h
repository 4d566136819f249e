#pragma once

#include <functional>

#include "engine/motion/AnimationClip.h"
#include "engine/motion/AnimationPlayer.h"

// Poses an object as a clip has it at a certain moment; the player's own clip unless another one is given, which then
// becomes its own.

struct AnimationState
{
    const AnimationClipPtr clip;
    float time = 0;  // in seconds
};
using AnimationStateAction = std::function<void(AnimationState& state)>;

/// For who chooses the moment when the clip is known. Without an action nothing happens.
inline void SampleAnimationClipState(
    AnimationPlayer& player, const AnimationClipPtr& clip, const AnimationStateAction& modifyState)
{
    if (!modifyState)
        return;
    AnimationState state{clip ? clip : player.defaultClip};
    if (state.clip)
        modifyState(state);
    player.defaultClip = state.clip;
    player.Sample(state.clip, state.time);
}

inline void SampleTime(AnimationPlayer& player, float seconds, const AnimationClipPtr& clip = nullptr)
{
    SampleAnimationClipState(player, clip, [seconds](AnimationState& state) { state.time = seconds; });
}

/// From 0 at the clip's beginning to 1 at its end.
inline void SampleNormalizedTime(AnimationPlayer& player, float normalizedTime, const AnimationClipPtr& clip = nullptr)
{
    SampleAnimationClipState(
        player, clip, [normalizedTime](AnimationState& state) { state.time = normalizedTime * state.clip->length; });
}

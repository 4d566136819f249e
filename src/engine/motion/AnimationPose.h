#pragma once

#include <array>

#include "engine/motion/AnimationClip.h"

/// One value for each property that a clip can lead; a fresh one changes nothing.
class AnimationPose
{
public:
    float& operator[](AnimatedProperty property) { return values[static_cast<std::size_t>(property)]; }
    float operator[](AnimatedProperty property) const { return values[static_cast<std::size_t>(property)]; }
    bool operator==(const AnimationPose&) const = default;

    /// Takes over what the track says of that second.
    void Follow(const AnimationTrack& track, float seconds)
    {
        (*this)[track.property] = track.property == AnimatedProperty::Shown ? track.curve.EvaluateStep(seconds)
                                                                            : track.curve.Evaluate(seconds);
    }

    /// Stays a little like the former one.
    void KeepSome(const AnimationPose& former, float share)
    {
        // All but the last: what is shown or hidden knows no half way.
        for (std::size_t index = 0; index + 1 < values.size(); ++index)
            values[index] += (former.values[index] - values[index]) * share;
    }

private:
    /// No way, no turn, full size and strength, straight, and shown or not as it is.
    std::array<float, NamesOf(AnimatedProperty::X).size()> values{0, 0, 0, 1, 1, 1, 1, 0, 0, -1};
};

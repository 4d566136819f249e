#pragma once

#include <array>

#include "engine/data/EnumNames.h"
#include "engine/motion/AnimationClip.h"
#include "engine/scene/Component.h"
#include "presentation/tweens/TweenEasing.h"

/// Places around the canvas. Flags: two together name a corner.
enum class KVNAnchor
{
    Center = 1,
    Top = 2,
    Right = 4,
    Bottom = 8,
    Left = 16,
    TopLeft = Top | Left,
    TopRight = Top | Right,
    BottomLeft = Bottom | Left,
    BottomRight = Bottom | Right
};

constexpr auto NamesOf(KVNAnchor)
{
    using enum KVNAnchor;
    return std::to_array<EnumName<KVNAnchor>>(
        {{Center, "Center"}, {Top, "Top"}, {Right, "Right"}, {Bottom, "Bottom"}, {Left, "Left"}, {TopLeft, "TopLeft"},
            {TopRight, "TopRight"}, {BottomLeft, "BottomLeft"}, {BottomRight, "BottomRight"}});
}

/// One way of a view, in or out: a slide between two places around the canvas, or a clip. A slide ends in the middle of
/// the parent; a clip keeps the place that the designer chose.
struct KVNPresentationParameter
{
    enum class EasingStyle
    {
        KVN,
        VessaCurve  // the curve shapes the way once more
    };
    enum class AnimationType
    {
        Position,
        AnimationClip
    };
    static constexpr float DEFAULT_DURATION = 0.2f;
    static constexpr KVNAnchor DEFAULT_FROM_DIRECTION = KVNAnchor::Bottom, DEFAULT_TO_DIRECTION = KVNAnchor::Center;

    EasingStyle easingStyle = EasingStyle::KVN;
    AnimationCurve tweenCurve;
    TweenEasing tweenEasing = TweenEasing::Linear;
    AnimationType animationType = AnimationType::Position;
    float tweenDuration = DEFAULT_DURATION;
    KVNAnchor fromDirection = DEFAULT_FROM_DIRECTION;
    KVNAnchor toDirection = DEFAULT_TO_DIRECTION;
    AnimationClipPtr animClip;

    static void DeclareFields(FieldList& fields);

    float GetDuration() const
    {
        return animationType == AnimationType::AnimationClip && animClip ? animClip->length : tweenDuration;
    }
};

constexpr auto NamesOf(KVNPresentationParameter::EasingStyle)
{
    using enum KVNPresentationParameter::EasingStyle;
    return std::to_array<EnumName<KVNPresentationParameter::EasingStyle>>({{KVN, "KVN"}, {VessaCurve, "VessaCurve"}});
}

constexpr auto NamesOf(KVNPresentationParameter::AnimationType)
{
    using enum KVNPresentationParameter::AnimationType;
    return std::to_array<EnumName<KVNPresentationParameter::AnimationType>>(
        {{Position, "Position"}, {AnimationClip, "AnimationClip"}});
}

/// How a view comes and goes. It lies on what moves; by default that slides in from below and back.
class KVNPresentationParams : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    KVNPresentationParameter presentParameters;
    KVNPresentationParameter dismissParameters{.fromDirection = KVNAnchor::Center, .toDirection = KVNAnchor::Bottom};
    /// For a view that slides in: begins with the slide and brings in what lies on it, one after the other. Nobody
    /// waits for its end, where all parts have to be at rest.
    AnimationClipPtr partsClip;
};

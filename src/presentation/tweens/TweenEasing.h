#pragma once

#include <array>

#include "engine/basics/Values.h"
#include "engine/data/EnumNames.h"

/// How something hurries and lingers on its way from 0 to 1. The Back and Elastic ones swing past the ends.
enum class TweenEasing
{
    Linear,
    BackIn,
    BackOut,
    BackInOut,
    CubeIn,
    CubeOut,
    CubeInOut,
    ElasticIn,
    ElasticOut,
    ElasticInOut,
    ExpoIn,
    ExpoOut,
    ExpoInOut,
    QuadIn,
    QuadOut,
    QuadInOut,
    SineIn,
    SineOut,
    SineInOut,
    IOSEaseIn,
    IOSEaseOut,
    IOSEaseInOut,
    QuarticIn,
    QuarticOut,
    QuarticInOut,
    BounceIn,
    BounceOut,
    BounceInOut
};

constexpr auto NamesOf(TweenEasing)
{
    using enum TweenEasing;
    return std::to_array<EnumName<TweenEasing>>({{Linear, "Linear"}, {BackIn, "BackIn"}, {BackOut, "BackOut"},
        {BackInOut, "BackInOut"}, {CubeIn, "CubeIn"}, {CubeOut, "CubeOut"}, {CubeInOut, "CubeInOut"},
        {ElasticIn, "ElasticIn"}, {ElasticOut, "ElasticOut"}, {ElasticInOut, "ElasticInOut"}, {ExpoIn, "ExpoIn"},
        {ExpoOut, "ExpoOut"}, {ExpoInOut, "ExpoInOut"}, {QuadIn, "QuadIn"}, {QuadOut, "QuadOut"},
        {QuadInOut, "QuadInOut"}, {SineIn, "SineIn"}, {SineOut, "SineOut"}, {SineInOut, "SineInOut"},
        {IOSEaseIn, "IOSEaseIn"}, {IOSEaseOut, "IOSEaseOut"}, {IOSEaseInOut, "IOSEaseInOut"}, {QuarticIn, "QuarticIn"},
        {QuarticOut, "QuarticOut"}, {QuarticInOut, "QuarticInOut"}, {BounceIn, "BounceIn"}, {BounceOut, "BounceOut"},
        {BounceInOut, "BounceInOut"}});
}

/// Factors outside 0 to 1 are not clamped.
float EaseValue(TweenEasing easing, float factor);

/// Two easings one after the other. In between, the first goes over into the second.
struct KVNBlendedTweenEasingCurve
{
    TweenEasing firstCurveType = TweenEasing::Linear, secondCurveType = TweenEasing::Linear;
    /// From where to where it goes over.
    Vector2 blendRange{0.45f, 0.5f};

    float Evaluate(float factor) const;
};

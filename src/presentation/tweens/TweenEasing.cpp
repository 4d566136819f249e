/*
 * Turns a tween's linear progress into eased progress. The functions here each give one
 * gentle-start curve, and the Out and InOut templates derive the other two variants from it at
 * compile time, so a curve is written only once. EaseValue picks the function for an easing, and
 * the blended curve calls it for one or both of its easings.
 */
#include "presentation/tweens/TweenEasing.h"

#include <cmath>
#include <numbers>

// Each family is one curve that starts gently. Turned about the middle it ends gently; both halves together do both.

namespace
{
constexpr float PI = std::numbers::pi_v<float>;

// Turns the curve half a circle about (0.5, 0.5). With Quad, 0.25 gives 1 - 0.75 * 0.75 = 0.4375.
template <float (*In)(float)>
float Out(float t)
{
    return 1 - In(1 - t);
}

template <float (*In)(float)>
float InOut(float t)
{
    // Each half runs the curve at double speed and half height, and they meet at 0.5. With Quad,
    // 0.25 gives 0.125 and 0.75 gives 0.875.
    return t < 0.5f ? 0.5f * In(2 * t) : 0.5f * Out<In>(2 * t - 1) + 0.5f;
}

float Back(float t)
{
    constexpr float OVERSHOOT = 1.70158f;
    // Below zero until t is about 0.63, and lowest near 0.42 at about -0.1. That is the swing past
    // the end.
    return t * t * ((OVERSHOOT + 1) * t - OVERSHOOT);
}

float Quad(float t)
{
    return t * t;
}

float Cube(float t)
{
    return t * t * t;
}

float Quartic(float t)
{
    return t * t * t * t;
}

float Sine(float t)
{
    return 1 - std::cos(t * PI / 2);
}

/// Stays a thousandth short of the end where it is slowest.
float Expo(float t)
{
    return std::exp2(10 * (t - 1));
}

float Elastic(float t, float period)
{
    // Expo is not quite 0 at the start, so 0 is answered separately. At 1 the cosine is 1 and the
    // curve ends exactly there.
    return t == 0 ? 0 : Expo(t) * std::cos((t - 1) * 2 * PI / period);
}

// The templates take a function of one float, so the period has to be fixed in a function of its
// own.
float Elastic(float t)
{
    return Elastic(t, 0.3f);
}

float SlowElastic(float t)
{
    return Elastic(t, 0.45f);
}

/// Four parabolas, each bounce lower than the one before.
float BounceToRest(float t)
{
    // 7.5625 is 2.75 squared, so the first parabola reaches 1 at 1 / 2.75. Every later one starts
    // and ends at 1 as well: the second is 0.5 / 2.75 from its middle there, which adds 0.25 to
    // its height of 0.75. Changing one number alone tears the curve apart.
    const auto parabola = [t](float middle, float height) { return 7.5625f * (t - middle) * (t - middle) + height; };
    if (t < 1 / 2.75f)
        return parabola(0, 0);
    if (t < 2 / 2.75f)
        return parabola(1.5f / 2.75f, 0.75f);
    if (t < 2.5f / 2.75f)
        return parabola(2.25f / 2.75f, 0.9375f);
    return parabola(2.625f / 2.75f, 0.984375f);
}

float Bounce(float t)
{
    return 1 - BounceToRest(1 - t);
}
}  // namespace

float EaseValue(TweenEasing easing, float t)
{
    switch (easing)
    {
    case TweenEasing::Linear:
        return t;
    case TweenEasing::BackIn:
        return Back(t);
    case TweenEasing::BackOut:
        return Out<Back>(t);
    case TweenEasing::BackInOut:
        return InOut<Back>(t);
    case TweenEasing::CubeIn:
        return Cube(t);
    case TweenEasing::CubeOut:
        return Out<Cube>(t);
    case TweenEasing::CubeInOut:
        return InOut<Cube>(t);
    case TweenEasing::ElasticIn:
        return Elastic(t);
    case TweenEasing::ElasticOut:
        return Out<Elastic>(t);
    case TweenEasing::ElasticInOut:
        return InOut<SlowElastic>(t);
    case TweenEasing::ExpoIn:
        return Expo(t);
    case TweenEasing::ExpoOut:
        return Out<Expo>(t);
    case TweenEasing::ExpoInOut:
        return InOut<Expo>(t);
    case TweenEasing::QuadIn:
        return Quad(t);
    case TweenEasing::QuadOut:
        return Out<Quad>(t);
    case TweenEasing::QuadInOut:
        return InOut<Quad>(t);
    case TweenEasing::SineIn:
    case TweenEasing::IOSEaseIn:
        return Sine(t);
    case TweenEasing::SineOut:
    case TweenEasing::IOSEaseOut:
        return Out<Sine>(t);
    case TweenEasing::SineInOut:
    case TweenEasing::IOSEaseInOut:
        return InOut<Sine>(t);
    case TweenEasing::QuarticIn:
        return Quartic(t);
    case TweenEasing::QuarticOut:
        return Out<Quartic>(t);
    case TweenEasing::QuarticInOut:
        return InOut<Quartic>(t);
    case TweenEasing::BounceIn:
        return Bounce(t);
    case TweenEasing::BounceOut:
        return BounceToRest(t);
    case TweenEasing::BounceInOut:
        return InOut<Bounce>(t);
    }
    // Reached only by a value that is not in the enum, which then counts as linear.
    return t;
}

float KVNBlendedTweenEasingCurve::Evaluate(float factor) const
{
    // Both easings get the whole factor; the second does not start again from 0. With the default
    // range, 0.475 mixes them half and half. When both ends of the range are equal, one of the two
    // tests catches the factor before the division by zero.
    if (factor <= blendRange.x)
        return EaseValue(firstCurveType, factor);
    if (factor > blendRange.y)
        return EaseValue(secondCurveType, factor);
    return glm::mix(EaseValue(firstCurveType, factor), EaseValue(secondCurveType, factor),
        (factor - blendRange.x) / (blendRange.y - blendRange.x));
}

/*
 * Pins down the shape of the easing curves and the rules that tie them together. A table gives
 * values at four factors and the extremes for each named easing. A second test derives the In and
 * InOut curves from their own mirror images, even beyond the ends. The last two cover the
 * elasticity argument and the curve that passes from one easing into another.
 */
#include "presentation/tweens/TweenEasing.h"

#include <gtest/gtest.h>

#include "presentation/tweens/KVNTweenerBase.h"

using enum TweenEasing;

TEST(TweenEasing, ShapesEveryCurve)
{
    struct Case
    {
        TweenEasing easing;
        float atStart, atThreeTenths, atEightTenths, atEnd;
        float lowest, highest;
    };
    // The Expo rows do not quite touch their ends: ExpoIn begins at 2 to the power of -10, about
    // 0.000977, and ExpoOut stops as far short of 1.
    const Case cases[] = {
        {Linear, 0, 0.3f, 0.8f, 1, 0, 1},
        {BackIn, 0, -0.0802f, 0.294198f, 1, -0.1f, 1},
        {BackOut, 0, 0.907132f, 1.046451f, 1, 0, 1.1f},
        {BackInOut, 0, -0.014514f, 1.049676f, 1, -0.05f, 1.05f},
        {CubeIn, 0, 0.027f, 0.512f, 1, 0, 1},
        {CubeOut, 0, 0.657f, 0.992f, 1, 0, 1},
        {CubeInOut, 0, 0.108f, 0.968f, 1, 0, 1},
        {ElasticIn, 0, -0.003906f, -0.125f, 1, -0.373f, 1},
        {ElasticOut, 0, 0.875f, 1.001953f, 1, 0, 1.373f},
        {ElasticInOut, 0, 0.023939f, 1.003906f, 1, -0.118f, 1.118f},
        {ExpoIn, 0.000977f, 0.007812f, 0.25f, 1, 0, 1},
        {ExpoOut, 0, 0.875f, 0.996094f, 0.999023f, 0, 1},
        {ExpoInOut, 0.000488f, 0.03125f, 0.992188f, 0.999512f, 0, 1},
        {QuadIn, 0, 0.09f, 0.64f, 1, 0, 1},
        {QuadOut, 0, 0.51f, 0.96f, 1, 0, 1},
        {QuadInOut, 0, 0.18f, 0.92f, 1, 0, 1},
        {SineIn, 0, 0.108993f, 0.690983f, 1, 0, 1},
        {SineOut, 0, 0.45399f, 0.951057f, 1, 0, 1},
        {SineInOut, 0, 0.206107f, 0.904508f, 1, 0, 1},
        {IOSEaseIn, 0, 0.108993f, 0.690983f, 1, 0, 1},
        {IOSEaseOut, 0, 0.45399f, 0.951057f, 1, 0, 1},
        {IOSEaseInOut, 0, 0.206107f, 0.904508f, 1, 0, 1},
        {QuarticIn, 0, 0.0081f, 0.4096f, 1, 0, 1},
        {QuarticOut, 0, 0.7599f, 0.9984f, 1, 0, 1},
        {QuarticInOut, 0, 0.0648f, 0.9872f, 1, 0, 1},
        {BounceIn, 0, 0.069375f, 0.6975f, 1, 0, 1},
        {BounceOut, 0, 0.680625f, 0.94f, 1, 0, 1},
        {BounceInOut, 0, 0.045f, 0.88625f, 1, 0, 1},
    };
    // An easing added without a row here makes the counts differ and ends the test before the
    // loop.
    ASSERT_EQ(std::size(cases), NamesOf(Linear).size());
    for (const Case& expected : cases)
    {
        SCOPED_TRACE(NameOf(expected.easing));
        const auto ease = [&](float factor) { return EaseValue(expected.easing, factor); };
        EXPECT_NEAR(ease(0), expected.atStart, 1e-6f);
        EXPECT_NEAR(ease(0.3f), expected.atThreeTenths, 2e-6f);
        EXPECT_NEAR(ease(0.8f), expected.atEightTenths, 2e-6f);
        EXPECT_NEAR(ease(1), expected.atEnd, 1e-6f);

        // Each begins at the opposite end, so that the first samples replace it.
        float lowest = 1, highest = 0;
        for (int step = 0; step <= 1000; ++step)
        {
            const float value = ease(static_cast<float>(step) / 1000);
            lowest = std::min(lowest, value);
            highest = std::max(highest, value);
        }
        // The samples may just miss a peak, hence the wide tolerance. It also lets ExpoIn's lowest
        // value, 0.000977, pass for 0.
        EXPECT_NEAR(lowest, expected.lowest, 0.001f);
        EXPECT_NEAR(highest, expected.highest, 0.001f);
    }
}

TEST(TweenEasing, OutIsInTurnedAboutTheMiddle)
{
    // This relies on the enum's order: from BackIn to BounceIn, each In is followed directly by
    // its Out and its InOut.
    for (int in = static_cast<int>(BackIn); in <= static_cast<int>(BounceIn); in += 3)
    {
        SCOPED_TRACE(NameOf(TweenEasing(in)));
        const auto out = TweenEasing(in + 1), inOut = TweenEasing(in + 2);
        // Beginning at -0.22, the steps miss 0, 0.5 and 1, where a curve may change its formula.
        for (float factor = -0.22f; factor <= 1.25f; factor += 0.0625f)
        {
            // Beyond the ends some values grow large and so does their rounding error, so the
            // tolerance grows with them.
            const float tolerance = std::max(1.0f, std::abs(EaseValue(out, factor))) * 1e-5f;
            EXPECT_NEAR(EaseValue(TweenEasing(in), factor), 1 - EaseValue(out, 1 - factor), tolerance) << factor;
            EXPECT_NEAR(EaseValue(inOut, factor), 1 - EaseValue(inOut, 1 - factor), tolerance) << factor;
        }
    }
}

TEST(TweenEasing, TakesLongerWithMoreElasticity)
{
    for (const auto ease : {KVNTweenerBase::ElasticIn, KVNTweenerBase::ElasticOut, KVNTweenerBase::ElasticInOut})
    {
        // An elasticity of 2 stretches the curve to twice its length: 0.6 shows what 0.3 did, and
        // the end is reached at 2.
        EXPECT_FLOAT_EQ(ease(0.6f, 2), ease(0.3f, 1));
        EXPECT_FLOAT_EQ(ease(2, 2), 1);
    }
    EXPECT_EQ(KVNTweenerBase::BackOut(0.4f), EaseValue(BackOut, 0.4f));
}

TEST(TweenEasing, GoesOverIntoAnother)
{
    const KVNBlendedTweenEasingCurve blended{QuadIn, Linear, {0.4f, 0.6f}};
    // Up to 0.4 only QuadIn counts, from 0.6 only Linear. At 0.5 both weigh the same, which gives
    // 0.375.
    EXPECT_FLOAT_EQ(blended.Evaluate(0.4f), 0.16f);
    EXPECT_FLOAT_EQ(blended.Evaluate(0.5f), (0.25f + 0.5f) / 2);
    EXPECT_FLOAT_EQ(blended.Evaluate(0.7f), 0.7f);
    // A range without width leaves nothing to blend over; at the border itself the first curve
    // still holds.
    const KVNBlendedTweenEasingCurve sudden{QuadIn, Linear, {0.5f, 0.5f}};
    EXPECT_FLOAT_EQ(sudden.Evaluate(0.5f), 0.25f);
}

/*
 * Checks single curves by their midpoint and length, then a path of several curves that is
 * addressed by the share of its total length.
 */
#include <gtest/gtest.h>

#include "core/geometry/KVNBezierPath.h"

TEST(KVNBezierCurve, BendsTowardsItsControlPoints)
{
    struct Case
    {
        const char* story;
        KVNBezierCurve curve;
        Vector3 halfway;
        float length;
    };
    // Points run from start through the controls to the end. With one control the midpoint weighs
    // them 1/4, 1/2, 1/4, so x is 0.5 + 0.25 = 0.75.
    const Case cases[] = {
        {"straight", {{0, 0, 0}, {3, 4, 0}}, {1.5f, 2, 0}, 5},
        {"one control point", {{0, 0, 0}, {1, 0, 0}, {1, 1, 0}}, {0.75f, 0.25f, 0}, 1.6216f},
        {"two control points", {{0, 0, 0}, {0, 4, 0}, {4, 4, 0}, {4, 0, 0}}, {2, 3, 0}, 7.97f},
    };
    for (const auto& [story, curve, halfway, length] : cases)
    {
        SCOPED_TRACE(story);
        EXPECT_NEAR(glm::distance(curve.GetPointAlongCurve(0.5f), halfway), 0, 1e-5f);
        EXPECT_NEAR(curve.GetLengthOfCurve(), length, 0.01f);
    }
}

TEST(KVNBezierPath, IsTravelledAtAnEvenPace)
{
    KVNBezierPath path;
    path.AddBezierCurve({{0, 0, 0}, {1, 0, 0}});
    path.AddBezierCurve({{1, 0, 0}, {1, 0, 0}});
    path.AddBezierCurve({{1, 0, 0}, {4, 0, 0}});
    // The lengths are 1, 0 and 3, so 0.125 of 4 is x = 0.5. Shares outside 0 to 1 stop at the
    // ends, and the curve without length must not disturb the join at 0.25.
    for (const auto& [part, x] : {std::pair(-0.2f, 0.0f), {0.125f, 0.5f}, {0.25f, 1.0f}, {0.5f, 2.0f}, {1.3f, 4.0f}})
        EXPECT_NEAR(path.GetPointOnPath(part).x, x, 1e-5f) << part;
    EXPECT_THROW(KVNBezierPath().GetPointOnPath(0), std::logic_error);
}

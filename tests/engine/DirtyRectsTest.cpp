/*
 * Adds changed rectangles and checks the areas to be drawn again: they lie inside the bounds,
 * cover each change and do not overlap.
 */
#include "engine/drawing/DirtyRects.h"

#include <random>

#include <gtest/gtest.h>

TEST(DirtyRects, LeaveOutWhatLiesBetweenTwoCorners)
{
    DirtyRects changes({0, 0, 1000, 2000});
    changes.Add({-5, 10.5f, 20, 20});
    changes.Add({900, 1900, 50, 500});
    changes.Add({10, 20, 20, 20});
    changes.Add({1200, 0, 20, 20});
    const std::vector<Rect> areas(changes.areas().begin(), changes.areas().end());
    // The first change grows to whole pixels, is cut at the left edge and joins the third. The
    // last one lies outside and leaves nothing.
    EXPECT_EQ(areas, (std::vector<Rect>{{900, 1900, 50, 100}, {0, 10, 30, 30}}));
}

TEST(DirtyRects, CoverEachChangeExactlyOnce)
{
    std::mt19937 random(1);
    DirtyRects changes({0, 0, 1000, 2000});
    std::vector<Rect> added;
    while (added.size() < 100)
    {
        changes.Add(added.emplace_back(Rect{float(random() % 990), float(random() % 1990), 10, 10}));
        for (const Rect& change : added)
        {
            float covered = 0;
            for (const Rect& area : changes.areas())
                covered += Intersection(area, change).width * Intersection(area, change).height;
            // A gap would give less than 10 * 10, an overlap more.
            ASSERT_EQ(covered, 100) << "after " << added.size();
        }
    }
}

/*
 * Collects changed places of the screen as a few rectangles. Add widens each to whole pixels, cuts
 * it to the screen and hands it to Insert, which merges it with its neighbours. Once the array is
 * full, JoinCheapestPair makes room again.
 */
#include "engine/drawing/DirtyRects.h"

#include <algorithm>

namespace
{
/// Rectangles that lie fewer pixels apart are joined.
constexpr float NEAR = 25;

Rect Around(const Rect& one, const Rect& other)
{
    return Rect::FromEdges(std::min(one.xMin(), other.xMin()), std::min(one.yMin(), other.yMin()),
        std::max(one.xMax(), other.xMax()), std::max(one.yMax(), other.yMax()));
}

float PixelsOf(const Rect& area)
{
    return area.width * area.height;
}
}  // namespace

void DirtyRects::Add(const Rect& changed)
{
    const Vector2 min = glm::max(glm::floor(changed.position()), screen.position());
    const Vector2 max = glm::min(glm::ceil(changed.position() + changed.size()), screen.size());
    if (min.x < max.x && min.y < max.y)
        Insert(Rect::FromEdges(min.x, min.y, max.x, max.y));
    if (count == _areas.size())
        JoinCheapestPair();
}

/// It swallows all that are near it.
void DirtyRects::Insert(Rect fresh)
{
    for (std::size_t index = count; index-- > 0;)
        if (Overlaps(_areas[index], fresh, NEAR))
        {
            fresh = Around(fresh, _areas[index]);
            // The last one fills the gap, and the search starts over, because the grown rectangle
            // may now be near some that it had passed.
            _areas[index] = _areas[--count];
            index = count;
        }
    _areas[count++] = fresh;
}

void DirtyRects::JoinCheapestPair()
{
    Rect cheapest;
    float leastWaste = INFINITY;
    for (std::size_t one = 0; one < count; ++one)
        for (std::size_t other = 0; other < one; ++other)
        {
            const Rect both = Around(_areas[one], _areas[other]);
            // Two of 10 by 10 pixels, side by side with 30 between them, waste 50 * 10 - 200 =
            // 300.
            const float waste = PixelsOf(both) - PixelsOf(_areas[one]) - PixelsOf(_areas[other]);
            if (waste < leastWaste)
                leastWaste = waste, cheapest = both;
        }
    // Both of the pair overlap their union, so Insert swallows them and at least one place is free
    // again.
    Insert(cheapest);
}

#pragma once

#include "engine/basics/Values.h"

// What is asked of a plain rectangle.

/// The edges may touch.
inline bool Contains(const Rect& outer, const Rect& inner)
{
    return outer.xMin() <= inner.xMin() && outer.xMax() >= inner.xMax() && outer.yMin() <= inner.yMin() &&
           outer.yMax() >= inner.yMax();
}

inline float Area(const Rect& rect)
{
    return rect.width * rect.height;
}
inline float SmallerDimension(const Rect& rect)
{
    return std::min(rect.width, rect.height);
}
inline float LargerDimension(const Rect& rect)
{
    return std::max(rect.width, rect.height);
}
inline float Diagonal(const Rect& rect)
{
    return glm::length(rect.size());
}
/// The larger side by the smaller one, and 0 when that is nothing.
inline float AspectRatio(const Rect& rect)
{
    return SmallerDimension(rect) == 0 ? 0 : LargerDimension(rect) / SmallerDimension(rect);
}

/// So far along its edge, from the lower left corner to the right and on.
Vector3 GetPointOnPerimeterSegment(const Rect& rect, float perimeterDistance);
Vector3 GetRandomPointOnPerimeter(const Rect& rect);

/// 0 for a point inside.
float DistPointRect(Vector2 point, const Rect& rect);
void ExpandRectToContainRect(Rect& rect, const Rect& other);
Rect CreateRectWithSizeAndCenter(Vector2 size, Vector2 center);

#include "core/geometry/KVNRects.h"

#include "engine/basics/Random.h"

Vector3 GetPointOnPerimeterSegment(const Rect& rect, float perimeterDistance)
{
    const float perimeter = 2 * (rect.width + rect.height);
    float distance = perimeter == 0 ? 0 : std::fmod(perimeterDistance, perimeter);
    const auto walk = [&distance](float side)
    {
        const float walked = std::min(distance, side);
        distance = std::max(distance - walked, 0.0f);
        return walked;
    };
    const float right = walk(rect.width), up = walk(rect.height), left = walk(rect.width), down = walk(rect.height);
    return {rect.x + right - left, rect.y + up - down, 0};
}

Vector3 GetRandomPointOnPerimeter(const Rect& rect)
{
    return GetPointOnPerimeterSegment(rect, Random::Float(0, 2 * (rect.width + rect.height)));
}

float DistPointRect(Vector2 point, const Rect& rect)
{
    return glm::distance(point, glm::clamp(point, rect.position(), rect.position() + rect.size()));
}

void ExpandRectToContainRect(Rect& rect, const Rect& other)
{
    rect = Rect::FromEdges(std::min(rect.xMin(), other.xMin()), std::min(rect.yMin(), other.yMin()),
        std::max(rect.xMax(), other.xMax()), std::max(rect.yMax(), other.yMax()));
}

Rect CreateRectWithSizeAndCenter(Vector2 size, Vector2 center)
{
    return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
}

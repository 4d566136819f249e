#include "core/geometry/KVNUIRects.h"

#include <optional>

#include "core/flow/KVNLogger.h"
#include "core/geometry/KVNCoordinatesUtil.h"
#include "engine/interface/Canvas.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/Camera.h"

namespace
{
/// The nine points in the order of both enumerations, as shares of a rectangle.
std::optional<Vector2> FindPoint(int preset)
{
    if (preset < 0 || preset > static_cast<int>(PivotPreset::BottomRight))
        return std::nullopt;
    const int column = preset % 3, row = preset / 3;
    return Vector2(column, 2 - row) / 2.0f;
}

const UIRect& CanvasAbove(const UIRect& rect)
{
    const Canvas* canvas = rect.GetComponentInParents<Canvas>();
    return canvas ? canvas->rect() : rect;
}

Rect Scaled(const Rect& rect, Vector2 scale)
{
    return {rect.x * scale.x, rect.y * scale.y, rect.width * scale.x, rect.height * scale.y};
}

Vector2 PixelsOfCamera(const Camera& camera)
{
    return {camera.pixelWidth(), camera.pixelHeight()};
}
}  // namespace

void SetAnchor(UIRect& rect, AnchorPreset align)
{
    using enum AnchorPreset;
    if (const std::optional<Vector2> point = FindPoint(static_cast<int>(align)))
        return rect.SetAnchors(*point, *point);
    switch (align)
    {
    case VerticalStretchLeft:
        return rect.SetAnchors({0, 0}, {0, 1});
    case VerticalStretchRight:
        return rect.SetAnchors({1, 0}, {1, 1});
    case VerticalStretchCenter:
        return rect.SetAnchors({0.5f, 0}, {0.5f, 1});
    case HorizontalStretchTop:
        return rect.SetAnchors({0, 1}, {1, 1});
    case HorizontalStretchMiddle:
        return rect.SetAnchors({0, 0.5f}, {1, 0.5f});
    case HorizontalStretchBottom:
        return rect.SetAnchors({0, 0}, {1, 0});
    case StretchAll:
        return rect.SetAnchors({0, 0}, {1, 1});
    default:
        return;
    }
}

void SetPivot(UIRect& rect, PivotPreset preset)
{
    if (const std::optional<Vector2> point = FindPoint(static_cast<int>(preset)))
        rect.SetPivot(*point);
}

void SetAnchoredPositionX(UIRect& rect, float x)
{
    rect.SetAnchoredPosition({x, rect.anchoredPosition().y});
}

void SetAnchoredPositionY(UIRect& rect, float y)
{
    rect.SetAnchoredPosition({rect.anchoredPosition().x, y});
}

void SetSizeDeltaX(UIRect& rect, float x)
{
    rect.SetSizeDelta({x, rect.sizeDelta().y});
}

void SetSizeDeltaY(UIRect& rect, float y)
{
    rect.SetSizeDelta({rect.sizeDelta().x, y});
}

Rect GetWorldRect(const UIRect& rect)
{
    const Rect upwards = GetWorldSpaceRect(rect);
    return {upwards.x, -upwards.yMax(), upwards.width, upwards.height};
}

Rect GetWorldSpaceRect(const UIRect& rect)
{
    const auto [lowerLeft, upperLeft, upperRight, lowerRight] = rect.worldCorners();
    return {lowerLeft.x, lowerLeft.y, upperRight.x - upperLeft.x, upperLeft.y - lowerLeft.y};
}

Rect GetCanvasSpaceRect(const UIRect& rect, bool useBottomLeftOrigin)
{
    const float scale = CanvasAbove(rect).object().localScale().x;
    return Scaled(useBottomLeftOrigin ? GetWorldSpaceRect(rect) : GetWorldRect(rect), Vector2(1 / scale));
}

Rect GetScreenSpaceRect(const UIRect& rect, const Camera& uiCamera)
{
    const Rect world = GetWorldSpaceRect(rect);
    const float distance = rect.object().position().z;
    const Vector3 min = uiCamera.WorldToScreen({world.xMin(), world.yMin(), distance});
    const Vector3 max = uiCamera.WorldToScreen({world.xMax(), world.yMax(), distance});
    return Rect::FromEdges(min.x, min.y, max.x, max.y);
}

Rect GetScreenSpaceRect(const UIRect& rect)
{
    const Camera* camera = Camera::main();
    if (!camera)
        return {};
    return Scaled(GetWorldRect(rect), PixelsOfCamera(*camera) / GetWorldRect(CanvasAbove(rect)).size());
}

Rect GetScreenSpaceRect(const UIRect& rect, const Canvas& canvas, const Camera& uiCamera)
{
    const Rect sheet = GetWorldSpaceRect(canvas.rect()), own = GetWorldSpaceRect(rect);
    return Scaled({own.x - sheet.x, own.y - sheet.y, own.width, own.height}, PixelsOfCamera(uiCamera) / sheet.size());
}

Rect GetWorldSpaceRectRelativeToCamera(const UIRect& rect, const Camera& uiCamera, const Camera& worldCamera)
{
    const Rect pixels = GetScreenSpaceRect(rect, uiCamera);
    const Vector3 min = worldCamera.ScreenToWorld({pixels.xMin(), pixels.yMin(), 0});
    const Vector3 max = worldCamera.ScreenToWorld({pixels.xMax(), pixels.yMax(), 0});
    return Rect::FromEdges(min.x, min.y, max.x, max.y);
}

Vector2 GetCanvasSpacePivotPoint(const UIRect& rect, PivotPreset pivot)
{
    const Rect place = GetCanvasSpaceRect(rect, /*useBottomLeftOrigin*/ false);
    const std::optional<Vector2> point = FindPoint(static_cast<int>(pivot));
    if (!point)
    {
        KVNLogger::LogErrorFormat("Unable to find PivotPreset: {0}", static_cast<int>(pivot));
        return place.center();
    }
    return {place.x + place.width * point->x, place.y + place.height * (1 - point->y)};
}

Vector3 AlignToPoint(
    const UIRect& rect, const Canvas& canvas, const Camera& uiCamera, Vector3 worldPoint, PivotPreset pivot)
{
    return worldPoint -
           KVNCoordinatesUtil::CanvasPointToWorldPoint(canvas, uiCamera, GetCanvasSpacePivotPoint(rect, pivot));
}

Vector3 AlignToContainer(const UIRect& rect, const Canvas& canvas, const Camera& uiCamera, const UIRect& target,
    PivotPreset myPivot, PivotPreset targetPivot)
{
    const Vector3 targetPoint =
        KVNCoordinatesUtil::CanvasPointToWorldPoint(canvas, uiCamera, GetCanvasSpacePivotPoint(target, targetPivot));
    return AlignToPoint(rect, canvas, uiCamera, targetPoint, myPivot);
}

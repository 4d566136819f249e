/*
 * Converts points between canvas, screen and world. The longer ways are chained from shorter ones
 * and pass through screen pixels. The world points given and taken here have y turned round
 * against the engine's, and WorldPointToScreenPoint counts from the middle of the picture, so its
 * answer needs shifting before it can go to ScreenPointToCanvasPoint.
 */
#include "core/geometry/KVNCoordinatesUtil.h"

#include "core/geometry/KVNUIRects.h"
#include "engine/interface/Canvas.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/Camera.h"

namespace
{
Vector2 PixelSize(const Camera& camera)
{
    return {camera.pixelWidth(), camera.pixelHeight()};
}
}  // namespace

Vector2 KVNCoordinatesUtil::CanvasPointToScreenPoint(const Canvas& canvas, const Camera& uiCamera, Vector2 point)
{
    // Each axis scales by itself: with a canvas of 800 by 600 and 1600 by 1200 pixels, (100, 50)
    // becomes (200, 100).
    return point * PixelSize(uiCamera) / canvas.rect().size();
}

Vector3 KVNCoordinatesUtil::ScreenPointToWorldPoint(const Canvas& canvas, const Camera& worldCamera, Vector2 point)
{
    const Vector3 world = worldCamera.ScreenToWorld({point, 0});
    const Rect sheet = GetWorldRect(canvas.rect());
    // Counted from the canvas's corner, y downwards: with the corner at (-5, 5), the world point
    // (1, 2) gives (6, 3).
    return {world.x - sheet.x, sheet.y - world.y, world.z};
}

Vector3 KVNCoordinatesUtil::CanvasPointToWorldPoint(const Canvas& canvas, const Camera& camera, Vector2 point)
{
    return ScreenPointToWorldPoint(canvas, camera, CanvasPointToScreenPoint(canvas, camera, point));
}

Vector2 KVNCoordinatesUtil::WorldPointToScreenPoint(const Camera& worldCamera, Vector3 point)
{
    return Vector2(worldCamera.WorldToScreen({point.x, -point.y, point.z})) - PixelSize(worldCamera) / 2.0f;
}

Vector2 KVNCoordinatesUtil::ScreenPointToCanvasPoint(const Canvas& canvas, const Camera& uiCamera, Vector2 point)
{
    return Vector2(canvas.object().InverseTransformPoint(uiCamera.ScreenToWorld({point, 0})));
}

Vector2 KVNCoordinatesUtil::WorldPointToCanvasPoint(
    const Canvas& canvas, const Camera& worldCamera, const Camera& uiCamera, Vector3 point)
{
    // Undoes the shift to the middle: in a picture of 800 by 600, (100, 0) is pixel (500, 300)
    // again.
    const Vector2 fromLowerLeft = WorldPointToScreenPoint(worldCamera, point) + PixelSize(worldCamera) / 2.0f;
    return ScreenPointToCanvasPoint(canvas, uiCamera, fromLowerLeft);
}

Vector2 KVNCoordinatesUtil::WorldPointToCanvasPoint(const Canvas& canvas, const Camera& uiCamera, Vector3 point)
{
    return WorldPointToCanvasPoint(canvas, uiCamera, uiCamera, point);
}

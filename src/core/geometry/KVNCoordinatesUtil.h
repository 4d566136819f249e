#pragma once

#include "engine/basics/Values.h"

class Camera;
class Canvas;

/// From one kind of point to the other. Canvas points are what `KVNUIRects.h` gives: in the canvas's units, from its
/// middle, with y down.
namespace KVNCoordinatesUtil
{
/// In pixels.
Vector2 CanvasPointToScreenPoint(const Canvas& canvas, const Camera& uiCamera, Vector2 point);
/// Takes what `CanvasPointToScreenPoint` gives.
Vector3 ScreenPointToWorldPoint(const Canvas& canvas, const Camera& worldCamera, Vector2 point);
Vector3 CanvasPointToWorldPoint(const Canvas& canvas, const Camera& camera, Vector2 point);

/// In pixels from the middle of the screen, with y down.
Vector2 WorldPointToScreenPoint(const Camera& worldCamera, Vector3 point);
/// Takes a pixel as the engine counts it, and gives the point of the canvas's own space that lies under it.
Vector2 ScreenPointToCanvasPoint(const Canvas& canvas, const Camera& uiCamera, Vector2 point);
Vector2 WorldPointToCanvasPoint(const Canvas& canvas, const Camera& worldCamera, const Camera& uiCamera, Vector3 point);
Vector2 WorldPointToCanvasPoint(const Canvas& canvas, const Camera& uiCamera, Vector3 point);
}  // namespace KVNCoordinatesUtil

#pragma once

#include "engine/data/EnumNames.h"
#include "engine/interface/UIRect.h"

class Camera;
class Canvas;

// What is asked of an interface rectangle beyond its own operations: the usual anchors and pivots by name, and where it
// lies in other spaces.

enum class AnchorPreset
{
    TopLeft,
    TopCenter,
    TopRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    BottomLeft,
    BottomCenter,
    BottomRight,
    BottomStretch,  // has no anchors: a rectangle keeps its own
    VerticalStretchLeft,
    VerticalStretchRight,
    VerticalStretchCenter,
    HorizontalStretchTop,
    HorizontalStretchMiddle,
    HorizontalStretchBottom,
    StretchAll
};

enum class PivotPreset
{
    TopLeft,
    TopCenter,
    TopRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    BottomLeft,
    BottomCenter,
    BottomRight
};

void SetAnchor(UIRect& rect, AnchorPreset align);
/// The drawn rectangle moves.
void SetPivot(UIRect& rect, PivotPreset preset);
void SetAnchoredPositionX(UIRect& rect, float x);
void SetAnchoredPositionY(UIRect& rect, float y);
void SetSizeDeltaX(UIRect& rect, float x);
void SetSizeDeltaY(UIRect& rect, float y);

/// In world units, by its upper left corner, with y down.
Rect GetWorldRect(const UIRect& rect);
/// In world units, by its lower left corner, with y up.
Rect GetWorldSpaceRect(const UIRect& rect);
/// In canvas units from the middle of the canvas: by its upper left corner with y down, or by its lower left corner
/// with y up.
Rect GetCanvasSpaceRect(const UIRect& rect, bool useBottomLeftOrigin);

/// The pixels under which the camera sees it.
Rect GetScreenSpaceRect(const UIRect& rect, const Camera& uiCamera);
/// In pixels from the middle of the screen, by its upper left corner, with y down.
Rect GetScreenSpaceRect(const UIRect& rect);
/// In pixels from the canvas's lower left corner, for a canvas that fills the camera's picture.
Rect GetScreenSpaceRect(const UIRect& rect, const Canvas& canvas, const Camera& uiCamera);
/// The part of the world that another camera shows at the same pixels.
Rect GetWorldSpaceRectRelativeToCamera(const UIRect& rect, const Camera& uiCamera, const Camera& worldCamera);

/// One of its corners, the middle of a side or its own middle, as `GetCanvasSpaceRect` measures with y down.
Vector2 GetCanvasSpacePivotPoint(const UIRect& rect, PivotPreset pivot);
/// How far to move it in the world so that its point comes to lie there.
Vector3 AlignToPoint(
    const UIRect& rect, const Canvas& canvas, const Camera& uiCamera, Vector3 worldPoint, PivotPreset pivot);
/// How far to move it in the world so that its point comes to lie on the target's.
Vector3 AlignToContainer(const UIRect& rect, const Canvas& canvas, const Camera& uiCamera, const UIRect& target,
    PivotPreset myPivot, PivotPreset targetPivot);

constexpr auto NamesOf(AnchorPreset)
{
    using enum AnchorPreset;
    return std::to_array<EnumName<AnchorPreset>>({{TopLeft, "TopLeft"}, {TopCenter, "TopCenter"},
        {TopRight, "TopRight"}, {MiddleLeft, "MiddleLeft"}, {MiddleCenter, "MiddleCenter"},
        {MiddleRight, "MiddleRight"}, {BottomLeft, "BottomLeft"}, {BottomCenter, "BottomCenter"},
        {BottomRight, "BottomRight"}, {BottomStretch, "BottomStretch"}, {VerticalStretchLeft, "VerticalStretchLeft"},
        {VerticalStretchRight, "VerticalStretchRight"}, {VerticalStretchCenter, "VerticalStretchCenter"},
        {HorizontalStretchTop, "HorizontalStretchTop"}, {HorizontalStretchMiddle, "HorizontalStretchMiddle"},
        {HorizontalStretchBottom, "HorizontalStretchBottom"}, {StretchAll, "StretchAll"}});
}

constexpr auto NamesOf(PivotPreset)
{
    using enum PivotPreset;
    return std::to_array<EnumName<PivotPreset>>({{TopLeft, "TopLeft"}, {TopCenter, "TopCenter"}, {TopRight, "TopRight"},
        {MiddleLeft, "MiddleLeft"}, {MiddleCenter, "MiddleCenter"}, {MiddleRight, "MiddleRight"},
        {BottomLeft, "BottomLeft"}, {BottomCenter, "BottomCenter"}, {BottomRight, "BottomRight"}});
}

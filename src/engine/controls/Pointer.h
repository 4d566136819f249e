#pragma once

#include "engine/basics/Values.h"

/// What a finger has done on the interface or in the world. Points are pixels, from the bottom left.
struct PointerEvent
{
    Vector2 position{0};
    /// Since the event before; zero when something moved away under a finger that lies still.
    Vector2 movement{0};
    Vector2 pressPosition{0};
    /// It has gone further than a tap would.
    bool isDragging = false;
};

// A component feels the finger by implementing one of these beside `Component`. The topmost touchable graphic under the
// finger is what it touches, or else the nearest box of the world that receives it; from there upwards, the nearest
// object with a handler of the kind gets the event, even if that is another one for each kind.

class PointerPressHandler
{
public:
    virtual ~PointerPressHandler() = default;
    virtual void DoPointerDown(const PointerEvent&) {}
    /// Wherever the finger is by then; also when the press became somebody else's drag.
    virtual void DoPointerUp(const PointerEvent&) {}
    /// The pressing finger leaves, by moving or by being lifted, or comes back.
    virtual void DoPointerExit(const PointerEvent&) {}
    virtual void DoPointerEnter(const PointerEvent&) {}
};

class PointerClickHandler
{
public:
    virtual ~PointerClickHandler() = default;
    /// Pressed and lifted here, and not dragged something else meanwhile.
    virtual void DoPointerClick(const PointerEvent&) = 0;
};

class PointerDragHandler
{
public:
    virtual ~PointerDragHandler() = default;
    /// Whether it still moves from the last drag. A finger that comes down then only stops it, and presses nothing.
    virtual bool IsRolling() const { return false; }
    /// A finger went down that may soon drag.
    virtual void DoAwaitDrag(const PointerEvent&) {}
    virtual void DoBeginDrag(const PointerEvent&) {}
    virtual void DoDrag(const PointerEvent&) = 0;
    virtual void DoEndDrag(const PointerEvent&) {}
};

class MouseWheelHandler
{
public:
    virtual ~MouseWheelHandler() = default;
    /// Notches to the right and away from the player. False when it has nothing to move that way; then the next one
    /// further up is asked.
    virtual bool DoTurnWheel(Vector2 notches) = 0;
};

/*
 * Moves a content rectangle within a view by drag, wheel, coasting or direct calls. FindOvershoot
 * measures in the view's coordinates how far the content has left an edge, and the ways of moving
 * use it to stay inside or to come back. Drag hooks place the content at once while DoFrame
 * measures its velocity, which Coast uses up afterwards. A wheel turn only leaves a distance in
 * wheelWay, for FollowWheel to cover over the next frames. Jumps also set lastPosition, so that
 * they aren't taken for speed.
 */
#include "engine/controls/ScrollView.h"

#include <cmath>

#include "engine/basics/Console.h"

REGISTER_COMPONENT(ScrollView);

namespace
{
/// How much of the velocity is left after a second.
constexpr float COASTING = 0.12f;
/// Units a second below which it stands.
constexpr float STANDSTILL = 5;
/// Below this it only creeps, and a tap means the item under the finger.
constexpr float ROLLING = 250;
/// How quickly an overshoot goes back, and the dragged content's velocity is followed, a second.
constexpr float SPRING = 14, FOLLOWING = 25;

/// The further it is pulled over the edge, the less it follows; never by more than the view's size.
float Stretch(float overshoot, float viewSize)
{
    constexpr float STIFFNESS = 0.55f;
    const float way = std::abs(overshoot);
    // In a view of 100, a pull of 100 over the edge shows as about 35. A view without size would
    // mean a division by zero.
    return viewSize <= 0 ? 0 : std::copysign((1 - 1 / (way * STIFFNESS / viewSize + 1)) * viewSize, overshoot);
}
}  // namespace

void ScrollView::DeclareFields(FieldList& fields)
{
    fields.Add("content", &ScrollView::content);
    fields.Add("viewport", &ScrollView::viewport);
    fields.Add("horizontal", &ScrollView::horizontal);
    fields.Add("vertical", &ScrollView::vertical);
    fields.Add("movementType", &ScrollView::movementType);
    fields.Add("inertia", &ScrollView::inertia);
    fields.Add("onValueChanged", &ScrollView::onValueChanged);
}

void ScrollView::DoEnable()
{
    if (!content)
        return;
    // What is there at the start counts as already told, so enabling alone doesn't trigger the
    // listeners.
    lastPosition = content->anchoredPosition();
    toldContent = ContentInView();
    toldViewSize = View().size();
}

void ScrollView::DoDisable()
{
    isDragging = false;
    StopMovement();
}

Rect ScrollView::RectInView(const UIRect& inner) const
{
    Bounds bounds;
    // Through the world, so content and view may differ in scale or turn; a turned rectangle
    // counts as the box around it.
    for (const Vector3& corner : inner.worldCorners())
        bounds.Enclose(View().object().InverseTransformPoint(corner));
    return Rect::FromEdges(bounds.min.x, bounds.min.y, bounds.max.x, bounds.max.y);
}

/// How far the content would have to go back to cover the view again, if it went that way. One that is too small lies
/// at the left and the top.
Vector2 ScrollView::FindOvershoot(Vector2 way) const
{
    const Rect present = ContentInView(), view = View().rect();
    const Rect inner{present.x + way.x, present.y + way.y, present.width, present.height};
    Vector2 overshoot{0};
    // In a view from 0 to 100, content 200 wide that starts at 10 gives -10. If it starts at -120
    // it ends at 80, which gives 20.
    if (inner.xMin() > view.xMin() || inner.width <= view.width)
        overshoot.x = view.xMin() - inner.xMin();
    else if (inner.xMax() < view.xMax())
        overshoot.x = view.xMax() - inner.xMax();
    if (inner.yMax() < view.yMax() || inner.height <= view.height)
        overshoot.y = view.yMax() - inner.yMax();
    else if (inner.yMin() > view.yMin())
        overshoot.y = view.yMin() - inner.yMin();
    return OnlyScrollable(overshoot);
}

Vector2 ScrollView::normalizedPosition() const
{
    if (!content)
        return {0, 1};
    const Rect inner = ContentInView(), view = View().rect();
    const Vector2 hidden = inner.size() - view.size();
    // 0 is left and bottom, 1 is right and top. With a height of 300 in a view of 100, 200 are
    // hidden; 50 of them below gives 0.25. An axis with nothing hidden reports left or top, which
    // also avoids dividing by zero.
    return {hidden.x > 0 ? (view.xMin() - inner.xMin()) / hidden.x : 0,
        hidden.y > 0 ? (view.yMin() - inner.yMin()) / hidden.y : 1};
}

void ScrollView::SetNormalizedPosition(Vector2 position)
{
    if (!content)
        return;
    const Vector2 hidden = glm::max(ContentInView().size() - View().size(), Vector2(0));
    // Present minus wanted, as the content goes against the position: from 1 to 0 with 200 hidden
    // it moves up by 200.
    MoveContent((normalizedPosition() - position) * hidden);
    lastPosition = content->anchoredPosition();
}

void ScrollView::ResetToTop()
{
    // Content that fits reports 1 and is left alone, as is one pulled down past its top.
    if (std::abs(normalizedPosition().y) < 1)
        SetVerticalNormalizedPosition(1);
}

void ScrollView::ResetToRight()
{
    if (std::abs(normalizedPosition().x) < 1)
        SetHorizontalNormalizedPosition(1);
}

bool ScrollView::HasBelow(const UIRect& item) const
{
    // Begins at the item itself, so the view's own object would count as well; callers deal with
    // that case before.
    const SceneObject* above = &item.object();
    while (above && above != &object())
        above = above->parent();
    return above;
}

bool ScrollView::IsItemVisible(const UIRect& item) const
{
    if (&item == &rect())
    {
        Console::Warning("Scroll rect checking visibility of itself!\nScroll Rect: " + object().name +
                         "\nTarget Item:D " + item.object().name);
        return true;
    }
    if (!HasBelow(item))
    {
        Console::Error("You can not check for visibility of an item (" + item.object().name +
                       ") that is not a child of the scroll rect (" + object().name + ").");
        return false;
    }
    // Any overlap is enough, but merely touching the edge isn't.
    const Rect visible = Intersection(RectInView(item), View().rect());
    return visible.width > 0 && visible.height > 0;
}

Vector2 ScrollView::AutoPositionToItem(const UIRect& item, Vector2 offset, bool center)
{
    if (&item == &rect())
    {
        Console::Error("You can not auto position the scroll rect to itself!\nScroll Rect: " + object().name +
                       "\nTarget Item:D " + item.object().name);
        return Vector2(0);
    }
    if (!HasBelow(item))
        Console::Error("You can not auto position the scroll rect (" + object().name + ") to an item (" +
                       item.object().name + ") that is not a child of the scroll rect.");
    if (!content)
        return Vector2(0);
    content->SetAnchoredPosition(ContentPositionFor(item, offset, center));
    StopMovement();
    // Kept in step with the jump, or a drag under way would read it as speed in the next frame.
    return lastPosition = content->anchoredPosition();
}

Vector2 ScrollView::ContentPositionFor(const UIRect& item, Vector2 offset, bool center) const
{
    const Rect view = View().rect();
    const Vector2 middle = Vector2(View().object().InverseTransformPoint(item.object().position())) + offset;
    const Vector2 room = center ? view.size() : item.size();
    // Brings the item's middle to the view's centre, or to where the item fills the top left
    // corner. In a view of 100 by 100, an item of 40 by 40 goes to 20, 80 instead of 50, 50.
    const Vector2 way = OnlyScrollable(Vector2(view.xMin() + room.x / 2, view.yMax() - room.y / 2) - middle);
    // An item near the end can't pull the content past its edge; it then stops short of the wanted
    // place.
    const Vector2 back = movementType == ScrollMovement::Unrestricted ? Vector2(0) : FindOvershoot(way);
    return content->anchoredPosition() + way + back;
}

void ScrollView::MoveContent(Vector2 way)
{
    content->SetAnchoredPosition(content->anchoredPosition() + way);
}

bool ScrollView::IsRolling() const
{
    // The event system asks this before it calls DoAwaitDrag, which stops the movement.
    return glm::length(velocity) > ROLLING;
}

void ScrollView::DoAwaitDrag(const PointerEvent&)
{
    StopMovement();
}

void ScrollView::DoBeginDrag(const PointerEvent& event)
{
    if (!content)
        return;
    isDragging = true;
    // Where the finger was one event ago. If it went from 12 to 18 when the drag began, the
    // content follows by 6 and doesn't jump by the whole way since the press.
    grabbedPoint = View().FromScreen(event.position - event.movement);
    grabbedPosition = content->anchoredPosition();
}

void ScrollView::DoDrag(const PointerEvent& event)
{
    if (!isDragging || !content)
        return;
    const Vector2 way = OnlyScrollable(View().FromScreen(event.position) - grabbedPoint);
    // Counted from the start of the drag and not from the last step, so corrections at the edge
    // don't add up.
    content->SetAnchoredPosition(grabbedPosition + way);
    if (movementType == ScrollMovement::Unrestricted)
        return;
    Vector2 correction = FindOvershoot();
    // Takes back only what the stretch doesn't allow: pulled 100 over the edge of a view of 100,
    // it goes back by about 65.
    if (movementType == ScrollMovement::Elastic)
        correction -= Vector2(Stretch(correction.x, View().size().x), Stretch(correction.y, View().size().y));
    MoveContent(correction);
}

void ScrollView::DoEndDrag(const PointerEvent&)
{
    isDragging = false;
}

bool ScrollView::DoTurnWheel(Vector2 notches)
{
    if (!content)
        return false;
    // Most wheels turn only one way, and must do for a list that goes across.
    if (!vertical && notches.x == 0)
        notches.x = -notches.y;
    // Added to what is still to go, so quick notches add up.
    Vector2 way = wheelWay - OnlyScrollable(notches) * NOTCH;
    if (movementType != ScrollMovement::Unrestricted)
        way += FindOvershoot(way);
    // At the edge the way is cut to nothing. A view at rest then answers false and the wheel is
    // offered further up, while one that still glides keeps the turn.
    const bool wasGliding = wheelWay != Vector2(0), goesOn = glm::length(way) >= 1;
    if (goesOn)
        wheelWay = way;
    else if (wasGliding)  // turned back as far as it still had to go
        StopMovement();
    return wasGliding || goesOn;
}

void ScrollView::DoFrame(float deltaTime)
{
    // In a view that has shrunk to nothing no place can be told, and the content would be lost for good.
    if (!content || deltaTime <= 0 || glm::determinant(View().object().localToWorld()) == 0)
        return;
    if (isDragging && inertia)
    {
        const Vector2 current = (content->anchoredPosition() - lastPosition) / deltaTime;
        // Smoothed, so one uneven frame doesn't decide the throw. A frame of 0.02 seconds goes
        // half the way to the current speed, and from 0.04 on it is taken over whole.
        velocity = glm::mix(velocity, current, std::min(deltaTime * FOLLOWING, 1.0f));
    }
    else if (wheelWay != Vector2(0))
        FollowWheel(deltaTime);
    else if (!isDragging)
        Coast(deltaTime);
    lastPosition = content->anchoredPosition();
    TellChange();
}

void ScrollView::FollowWheel(float deltaTime)
{
    // The exponential makes the glide independent of the frame rate: two short frames leave as
    // much as one of their joint length.
    const Vector2 step = wheelWay * (1 - std::exp(-GLIDING * deltaTime));
    MoveContent(step);
    wheelWay -= step;
    velocity = step / deltaTime;
    if (glm::length(wheelWay) >= 1)
        return;
    // The rest, less than one unit, is covered at once, so the glide ends exactly at its goal.
    MoveContent(wheelWay);
    StopMovement();
}

void ScrollView::Coast(float deltaTime)
{
    const Vector2 overshoot = movementType == ScrollMovement::Unrestricted ? Vector2(0) : FindOvershoot();
    Vector2 way{0};
    // Each axis for itself: one may spring back while the other coasts. At rest and 100 over the
    // edge, even a frame of a whole second moves it back by 87 and not beyond.
    for (const int axis : {0, 1})
    {
        float& speed = velocity[axis];
        if (overshoot[axis] == 0)
            speed *= std::pow(COASTING, deltaTime);
        else  // a spring that doesn't swing, however long the frame is
            speed = (speed + SPRING * SPRING * overshoot[axis] * deltaTime) / std::pow(1 + SPRING * deltaTime, 2.0f);
        way[axis] = speed * deltaTime;
        // Slow and nearly there, it is put exactly on the edge; otherwise the spring would creep
        // towards it without end.
        if (std::abs(speed) < STANDSTILL && std::abs(overshoot[axis]) < 1)
        {
            way[axis] = overshoot[axis];
            speed = 0;
        }
    }
    if (way != Vector2(0))
        MoveContent(way);
    // Corrected after the step, so no speed left over can show a gap at the edge.
    if (movementType == ScrollMovement::Clamped)
        if (const Vector2 correction = FindOvershoot(); correction != Vector2(0))
        {
            MoveContent(correction);
            StopMovement();
        }
}

void ScrollView::TellChange()
{
    const Rect inner = ContentInView();
    // Compared within the view, so a new layout or a resized view is told as well as scrolling.
    if (inner == toldContent && View().size() == toldViewSize)
        return;
    // Noted before the listeners run; if one of them moves the content, the next frame tells that
    // too.
    toldContent = inner;
    toldViewSize = View().size();
    onValueChanged.Trigger(normalizedPosition());
}

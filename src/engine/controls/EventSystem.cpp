/*
 * Turns touches and wheel turns into calls on the handler interfaces of components. Press looks up
 * one handler of each kind and keeps it until Lift, though BeginDrag may let go of the pressed and
 * the clicked one in between. The interface is searched before the boxes of the world, and from
 * the object that was hit the search climbs through its parents. All lookups use the position in
 * the shared event, so that has to be brought up to date first.
 */
#include "engine/controls/EventSystem.h"

#include <algorithm>

#include "engine/basics/Guard.h"
#include "engine/data/Fields.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Clip.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/UIRect.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/system/Input.h"
#include "engine/world/BoxCollider.h"

REGISTER_COMPONENT(EventSystem);

namespace
{
// Allocated and not freed, so a system that is disabled while the program exits still finds the
// list. The last entry is the current one.
std::vector<EventSystem*>& runningSystems()
{
    static auto& instance = *new std::vector<EventSystem*>;
    return instance;
}

/// Lives for as long as somebody keeps the fingers off.
std::weak_ptr<void> presentBlock;

template <class Handler>
void Tell(const Ref<Handler>& handler, void (Handler::*hook)(const PointerEvent&), const PointerEvent& event)
{
    if (handler)
        Guarded("Pointer event", [&] { ((*handler).*hook)(event); });
}

bool IsClippedAway(const SceneObject& object, Vector2 pixel)
{
    // A running clip rules out its whole branch outside its rectangle, before any child is looked
    // at.
    const auto* clip = object.uiRect() ? object.GetComponent<Clip>() : nullptr;
    return clip && clip->isRunning() && !object.uiRect()->ContainsScreenPoint(pixel);
}

/// Later siblings lie over earlier ones, children over their parent.
Graphic* FindGraphicIn(const SceneObject& object, Vector2 pixel)
{
    if (!object.isActive() || IsClippedAway(object, pixel))
        return nullptr;
    // Whoever asks where a thing lies may have it laid out first, and what runs then may add or remove others.
    const auto& children = object.children();
    // The size is asked again at every step: if five children shrink to three during the search in
    // the last one, index 3 is skipped and the search goes on at 2.
    for (std::size_t index = children.size(); index-- > 0;)
        if (index < children.size())
            if (Graphic* found = FindGraphicIn(*children[index], pixel))
                return found;

    auto* graphic = object.GetComponent<Graphic>();
    const bool isTouched = graphic && graphic->isRunning() && graphic->receivesPointer && object.uiRect() &&
                           object.uiRect()->ContainsScreenPoint(pixel);
    return isTouched ? graphic : nullptr;
}

bool MovesByWheel(const SceneObject& object, Vector2 notches)
{
    bool moves = false;
    // Walked by index, since a handler may change the list. Every running handler of the object
    // gets the turn, even after another one has moved.
    for (std::size_t index = 0; index < object.components().size(); ++index)
    {
        Component& component = *object.components()[index];
        if (auto* handler = dynamic_cast<MouseWheelHandler*>(&component); handler && component.isRunning())
            Guarded("Mouse wheel", [&] { moves |= handler->DoTurnWheel(notches); });
    }
    return moves;
}

/// Whether both are parts of one object.
template <class First, class Second>
bool ShareObject(const Ref<First>& first, const Ref<Second>& second)
{
    // The handlers may be different interfaces of one component or belong to two components side
    // by side, so the objects are compared and not the pointers. An empty one shares nothing.
    return first && second && &dynamic_cast<Component&>(*first).object() == &dynamic_cast<Component&>(*second).object();
}
}  // namespace

void EventSystem::DeclareFields(FieldList& fields)
{
    fields.Add("dragThreshold", &EventSystem::dragThreshold);
}

EventSystem* EventSystem::current()
{
    return runningSystems().empty() ? nullptr : runningSystems().back();
}

std::shared_ptr<void> EventSystem::Block()
{
    // All callers share one block through the weak pointer, so it expires when the last of them
    // lets go.
    std::shared_ptr<void> block = presentBlock.lock();
    if (!block)
        presentBlock = block = std::make_shared<char>();
    return block;
}

void EventSystem::DoEnable()
{
    runningSystems().push_back(this);
}

void EventSystem::DoDisable()
{
    std::erase(runningSystems(), this);
    // A press under way ends as cancelled: its handlers still get their up and exit, but no click.
    if (fingerId)
        Lift(/*isCancelled*/ true);
}

Graphic* EventSystem::FindGraphic(Vector2 pixel) const
{
    const auto canvases = Canvas::InDrawingOrder();
    // Backwards, because the canvas drawn last lies on top.
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas)
        if (Graphic* found = FindGraphicIn((*canvas)->object(), pixel))
            return found;
    return nullptr;
}

const SceneObject* EventSystem::FindTouched(Vector2 pixel) const
{
    if (const Graphic* graphic = FindGraphic(pixel))
        return &graphic->object();
    const BoxCollider* box = BoxCollider::FindTouched(pixel);
    return box ? &box->object() : nullptr;
}

template <class Handler>
Handler* EventSystem::FindHandler() const
{
    // Where one object has several handlers of a kind, the first running one wins. Those that
    // don't run are passed over, and the search goes on above.
    for (const SceneObject* object = FindTouched(event.position); object; object = object->parent())
        for (const auto& component : object->components())
            if (auto* handler = dynamic_cast<Handler*>(component.get()); handler && component->isRunning())
                return handler;
    return nullptr;
}

void EventSystem::HandleTouches(const std::vector<Touch>& touches)
{
    // Touches are dropped during a block. A finger that went down meanwhile stays unfelt
    // afterwards too, since a press needs the phase in which it began.
    if (!presentBlock.expired())
    {
        if (fingerId)
            Lift(/*isCancelled*/ true);
        return;
    }
    for (const Touch& touch : touches)
    {
        if (!fingerId && touch.phase == TouchPhase::Began)
            Press(touch);
        else if (fingerId == touch.id)
        {
            // Moved before it is lifted, so the last step of a drag and the test for the click
            // both use the final position.
            Move(touch.position);
            if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled)
                Lift(touch.phase == TouchPhase::Cancelled);
        }
    }
}

void EventSystem::HandleWheel(const WheelTurn& turn)
{
    // One frame may bring a notch and its opposite.
    if (fingerId || !presentBlock.expired() || turn.notches == Vector2(0))
        return;
    const SceneObject* object = FindTouched(turn.position);
    while (object && !MovesByWheel(*object, turn.notches))
        object = object->parent();
}

void EventSystem::Press(const Touch& touch)
{
    fingerId = touch.id;
    event = {.position = touch.position, .pressPosition = touch.position};
    // Looked up first, because its rolling decides whether the other two are looked up at all.
    dragged = FindHandler<PointerDragHandler>();
    const bool onlyStops = dragged && dragged->IsRolling();
    pressed = onlyStops ? nullptr : FindHandler<PointerPressHandler>();
    clicked = onlyStops ? nullptr : FindHandler<PointerClickHandler>();
    isInside = true;
    Tell(dragged, &PointerDragHandler::DoAwaitDrag, event);
    Tell(pressed, &PointerPressHandler::DoPointerDown, event);
}

void EventSystem::Move(Vector2 position)
{
    // Must be taken before the former position is overwritten.
    event.movement = position - event.position;
    event.position = position;
    // Measured from where the press began: with a threshold of 15, a finger 15 pixels away may
    // still tap. Once begun, the drag stays one even if the finger returns.
    if (!event.isDragging && glm::distance(position, event.pressPosition) > static_cast<float>(dragThreshold))
        BeginDrag();
    if (event.isDragging && event.movement != Vector2(0))
        Tell(dragged, &PointerDragHandler::DoDrag, event);

    // Asked also when the finger lies still: something may have come between.
    if (!pressed || isInside == (FindHandler<PointerPressHandler>() == pressed))
        return;
    // Reached only when the answer differs from the last one, so exit and enter alternate,
    // beginning with an exit.
    isInside = !isInside;
    Tell(pressed, isInside ? &PointerPressHandler::DoPointerEnter : &PointerPressHandler::DoPointerExit, event);
}

void EventSystem::BeginDrag()
{
    // Set even if nobody drags. Press and click then survive any distance, as long as the finger
    // is lifted over the same handler.
    event.isDragging = true;
    if (!dragged)
        return;
    // Who drags a list doesn't mean the button on which the finger happened to land.
    if (!ShareObject(dragged, clicked))
        clicked = nullptr;
    if (!ShareObject(dragged, pressed))
    {
        Tell(pressed, &PointerPressHandler::DoPointerUp, event);
        Tell(pressed, &PointerPressHandler::DoPointerExit, event);
        pressed = nullptr;
    }
    Tell(dragged, &PointerDragHandler::DoBeginDrag, event);
}

void EventSystem::Lift(bool isCancelled)
{
    // Emptied before any hook runs, so a hook that disables this system doesn't lead back into
    // here.
    fingerId.reset();
    Tell(pressed, &PointerPressHandler::DoPointerUp, event);
    // The event still says whether there was a drag, so a handler that shares its object with the
    // dragged one can tell a tap from that.
    if (!isCancelled && clicked && FindHandler<PointerClickHandler>() == clicked)
        Tell(clicked, &PointerClickHandler::DoPointerClick, event);
    if (event.isDragging)
        Tell(dragged, &PointerDragHandler::DoEndDrag, event);
    if (isInside)
        Tell(pressed, &PointerPressHandler::DoPointerExit, event);
    pressed = nullptr;
    clicked = nullptr;
    dragged = nullptr;
}

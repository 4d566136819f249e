/*
 * Makes a button of an object in the world. Pointer events from its trigger are sifted by the safe
 * area and by whether the button is interactable, then passed to the matching listeners. A press
 * clears the marks that can spoil a click, leaving the button sets one, and the click reads and
 * clears them. Colours are a separate matter: the pointer handlers don't touch them, and they
 * change when SetButtonState is called. The hit tests at the end work on the collider's bounds and
 * need no trigger.
 */
#include "events/map/VYKWorldSpaceButton2D.h"

#include "core/app/KVNAppScreenManager.h"
#include "engine/data/Fields.h"
#include "engine/world/Camera.h"

REGISTER_COMPONENT(VYKWorldSpaceButton2D);

void VYKWorldSpaceButton2D::TargetSprite::DeclareFields(FieldList& fields)
{
    fields.Need("spriteRenderer", &TargetSprite::spriteRenderer);
    fields.Add("colorBlock", &TargetSprite::colorBlock);
}

void VYKWorldSpaceButton2D::TargetSprite::SetState(ButtonState state) const
{
    // A target without a renderer is passed over, so one empty entry doesn't stop the others from
    // being coloured.
    if (spriteRenderer)
        spriteRenderer->color = GetColorBlockColor(colorBlock, state);
}

void VYKWorldSpaceButton2D::TargetText::DeclareFields(FieldList& fields)
{
    fields.Need("textMesh", &TargetText::textMesh);
    fields.Add("colorBlock", &TargetText::colorBlock);
}

void VYKWorldSpaceButton2D::TargetText::SetState(ButtonState state) const
{
    if (textMesh)
        textMesh->SetColor(GetColorBlockColor(colorBlock, state));
}

void VYKWorldSpaceButton2D::DeclareFields(FieldList& fields)
{
    fields.Add("isInteractable", &VYKWorldSpaceButton2D::_isInteractable);
    fields.Add("cancelOnPointerExit", &VYKWorldSpaceButton2D::cancelOnPointerExit);
    fields.Need("eventTrigger", &VYKWorldSpaceButton2D::eventTrigger);
    fields.Add("targetSprites", &VYKWorldSpaceButton2D::targetSprites);
    fields.Add("targetTexts", &VYKWorldSpaceButton2D::targetTexts);
}

void VYKWorldSpaceButton2D::DoCreate()
{
    InitializePointerEvents();
}

void VYKWorldSpaceButton2D::InitializePointerEvents()
{
    // A trigger set in the data wins; otherwise one on the same object is used. With neither, the
    // button gets no pointer events, but its colours and hit tests still work.
    if (!eventTrigger)
        eventTrigger = GetComponent<PointerTrigger>();
    if (!eventTrigger)
        return;
    eventTrigger->onPointerDown.Subscribe(this, &VYKWorldSpaceButton2D::OnPointerDown);
    eventTrigger->onPointerUp.Subscribe(this, &VYKWorldSpaceButton2D::OnPointerUp);
    eventTrigger->onPointerExit.Subscribe(this, &VYKWorldSpaceButton2D::OnPointerExit);
    eventTrigger->onPointerClick.Subscribe(this, &VYKWorldSpaceButton2D::OnPointerClick);
    eventTrigger->onBeginDrag.Subscribe(this, &VYKWorldSpaceButton2D::OnPointerDragStarted);
    eventTrigger->onEndDrag.Subscribe(this, &VYKWorldSpaceButton2D::OnPointerDragEnded);
    eventTrigger->onDrag.Subscribe(this, &VYKWorldSpaceButton2D::OnPointerDrag);
}

void VYKWorldSpaceButton2D::SetInteractable(bool interactable)
{
    _isInteractable = interactable;
    // Listeners hear of it on each call, even when the value is the same, and already find the new
    // value in place.
    onInteractiveStateChanged.Trigger(interactable);
    // An exit noted before the switch must not cancel a click that comes after it.
    triggeredPointerExit = false;
}

bool VYKWorldSpaceButton2D::IsInputBlocked(Vector2 position)
{
    const Ref<KVNAppScreenManager> screen = KVNAppScreenManager::instance();
    // Blocked means outside the safe area of the screen. Without a screen manager nothing is
    // blocked.
    return screen && !screen->GetSafeAreaRect().Contains(position);
}

void VYKWorldSpaceButton2D::OnPointerDown(const PointerEvent& event)
{
    if (IsInputBlocked(event.position))
        return;
    // A new press starts afresh, so what spoiled the last click can't spoil this one. A press
    // outside the safe area returns earlier and leaves both marks as they were.
    cancelButtonClick = false;
    triggeredPointerExit = false;
    (_isInteractable ? pointerEvents.onPointerDownEvent : pointerEvents.onPointerDownWhileNotInteractable)
        .Trigger(event.position);
}

void VYKWorldSpaceButton2D::OnPointerUp(const PointerEvent& event)
{
    // Goes out even if the pointer left the button in between; the marks that cancel a click have
    // no say here.
    if (!IsInputBlocked(event.position))
        (_isInteractable ? pointerEvents.onPointerUpEvent : pointerEvents.onPointerUpWhileNotInteractable)
            .Trigger(event.position);
}

void VYKWorldSpaceButton2D::OnPointerExit(const PointerEvent& event)
{
    if (!IsInputBlocked(event.position))
        triggeredPointerExit = true;
}

void VYKWorldSpaceButton2D::OnPointerClick(const PointerEvent& event)
{
    if (IsInputBlocked(event.position))
        return;
    // Read and cleared in one go, before any listener runs, so that a mark counts for one click at
    // most. They are cleared even if the button isn't interactable.
    const bool isCancelled = std::exchange(cancelButtonClick, false);
    const bool hasLeft = std::exchange(triggeredPointerExit, false);
    // A button that isn't interactable reports its clicks whether or not they were cancelled.
    if (!_isInteractable)
        pointerEvents.onPointerClickWhileNotInteractable.Trigger();
    else if (!isCancelled && !(cancelOnPointerExit && hasLeft))
        pointerEvents.onPointerClickEvent.Trigger(event.position);
}

void VYKWorldSpaceButton2D::OnPointerDragStarted(const PointerEvent& event)
{
    // Drags skip both the safe area and the interactable test, unlike presses and clicks. One that
    // began inside the safe area therefore still reports its end outside it.
    pointerEvents.onPointerDragStarted.Trigger(event.position);
}

void VYKWorldSpaceButton2D::OnPointerDragEnded(const PointerEvent& event)
{
    pointerEvents.onPointerDragEnded.Trigger(event.position);
}

void VYKWorldSpaceButton2D::OnPointerDrag(const PointerEvent& event)
{
    pointerEvents.onPointerDrag.Trigger(event.position);
}

Subscription VYKWorldSpaceButton2D::AddOnPointerDownListener(PointerListener listener)
{
    // Hears presses made while the button is interactable; the others go to the listeners for
    // WhileNotInteractable.
    return pointerEvents.onPointerDownEvent.Subscribe(std::move(listener));
}

Subscription VYKWorldSpaceButton2D::AddOnPointerUpListener(PointerListener listener)
{
    return pointerEvents.onPointerUpEvent.Subscribe(std::move(listener));
}

Subscription VYKWorldSpaceButton2D::AddOnClickListener(PointerListener listener)
{
    // Hears a click that passed all tests: inside the safe area, interactable, not cancelled, and
    // not spoiled by an exit.
    return pointerEvents.onPointerClickEvent.Subscribe(std::move(listener));
}

Subscription VYKWorldSpaceButton2D::AddOnDragStartedListener(PointerListener listener)
{
    return pointerEvents.onPointerDragStarted.Subscribe(std::move(listener));
}

Subscription VYKWorldSpaceButton2D::AddOnDragEndedListener(PointerListener listener)
{
    return pointerEvents.onPointerDragEnded.Subscribe(std::move(listener));
}

Subscription VYKWorldSpaceButton2D::AddDragListener(PointerListener listener)
{
    return pointerEvents.onPointerDrag.Subscribe(std::move(listener));
}

Subscription VYKWorldSpaceButton2D::AddOnPointerDownWhileNotInteractableListener(PointerListener listener)
{
    return pointerEvents.onPointerDownWhileNotInteractable.Subscribe(std::move(listener));
}

Subscription VYKWorldSpaceButton2D::AddOnPointerUpWhileNotInteractableListener(PointerListener listener)
{
    return pointerEvents.onPointerUpWhileNotInteractable.Subscribe(std::move(listener));
}

Subscription VYKWorldSpaceButton2D::AddOnClickWhileNotInteractableListener(std::function<void()> listener)
{
    // Takes no position, unlike the other pointer listeners.
    return pointerEvents.onPointerClickWhileNotInteractable.Subscribe(std::move(listener));
}

Subscription VYKWorldSpaceButton2D::AddOnInteractiveStateChanged(std::function<void(bool)> listener)
{
    return onInteractiveStateChanged.Subscribe(std::move(listener));
}

void VYKWorldSpaceButton2D::SetButtonState(ButtonState state)
{
    // Pressed is ignored: both the stored state and the colours stay as they were before.
    if (state == ButtonState::Pressed)
        return;
    _currentButtonState = state;
    // Applied even when the state hasn't changed, so a repeated call paints the targets again with
    // their present colour blocks.
    SetGraphicsColor(state);
}

void VYKWorldSpaceButton2D::SetGraphicsColor(ButtonState state) const
{
    // Each target looks up the state in its own colour block, so one state can give different
    // colours.
    for (const TargetSprite& target : targetSprites)
        target.SetState(state);
    for (const TargetText& target : targetTexts)
        target.SetState(state);
}

Color VYKWorldSpaceButton2D::GetColorBlockColor(const ColorBlock& block, ButtonState state)
{
    switch (state)
    {
    case ButtonState::Highlighted:
        return block.For(SelectionState::Highlighted);
    case ButtonState::Pressed:
        return block.For(SelectionState::Pressed);
    case ButtonState::Disabled:
        return block.For(SelectionState::Disabled);
    case ButtonState::Selected:
        return block.For(SelectionState::Selected);
    // Any state without a case of its own gets the normal colour.
    default:
        return block.For(SelectionState::Normal);
    }
}

void VYKWorldSpaceButton2D::SetColorBlockForSprite(int spriteIndex, const ColorBlock& block)
{
    // An index out of range is ignored. The sign is tested before the cast, as -1 would turn into
    // a huge unsigned number.
    if (spriteIndex >= 0 && spriteIndex < static_cast<int>(targetSprites.size()))
        targetSprites[static_cast<std::size_t>(spriteIndex)].SetColorBlock(block);
}

void VYKWorldSpaceButton2D::SetColorBlockForText(int textIndex, const ColorBlock& block)
{
    if (textIndex >= 0 && textIndex < static_cast<int>(targetTexts.size()))
        targetTexts[static_cast<std::size_t>(textIndex)].SetColorBlock(block);
}

BoxCollider& VYKWorldSpaceButton2D::buttonCollider() const
{
    // Looked up on first use and kept, so the repeated hit tests don't search for the component
    // again.
    if (!_buttonCollider)
        _buttonCollider = Need<BoxCollider>();
    return *_buttonCollider;
}

bool VYKWorldSpaceButton2D::ContainsWorldPoint(Vector3 point) const
{
    const Bounds bounds = buttonCollider().worldBounds();
    // Compares along the world's axes, with the edges counted as inside. All three axes must fit,
    // depth included.
    return glm::all(glm::lessThanEqual(bounds.min, point)) && glm::all(glm::lessThanEqual(point, bounds.max));
}

bool VYKWorldSpaceButton2D::ContainsScreenPoint(Vector2 screenPoint, const Camera& camera) const
{
    const Vector3 world = camera.ScreenToWorld({screenPoint, 0});
    // A point on the screen has no depth of its own to match, so it takes that of the collider's
    // centre. The test then rests on x and y alone.
    return ContainsWorldPoint({world.x, world.y, buttonCollider().worldBounds().center().z});
}

#pragma once

#include <vector>

#include "engine/controls/PointerTrigger.h"
#include "engine/controls/Selectable.h"
#include "engine/text/Label.h"
#include "engine/world/BoxCollider.h"
#include "engine/world/SpriteRenderer.h"

class Camera;

/// A button that lies in the world instead of on the screen. It feels the finger through the box and the pointer
/// trigger beside it.
///
/// A click comes even when the finger dragged something meanwhile: whoever scrolls what the button lies on calls
/// `CancelButtonClick`.
class VYKWorldSpaceButton2D : public Component
{
public:
    enum class ButtonState
    {
        Normal,
        Highlighted,
        Pressed,
        Disabled,
        Selected
    };

    /// With the finger's place, in pixels.
    using VessaVector2Event = Event<Vector2>;
    using VessaBoolEvent = Event<bool>;
    struct PointerEvents
    {
        VessaVector2Event onPointerDownEvent, onPointerUpEvent, onPointerClickEvent;
        /// Both are there for a game to raise; the button doesn't.
        Event<> onPointerEnterEvent, onPointerExitEvent;
        VessaVector2Event onPointerDragStarted, onPointerDragEnded, onPointerDrag;
        VessaVector2Event onPointerDownWhileNotInteractable, onPointerUpWhileNotInteractable;
        Event<> onPointerClickWhileNotInteractable;
    };

    struct TargetSprite
    {
        static void DeclareFields(FieldList& fields);
        void SetColorBlock(const ColorBlock& block) { colorBlock = block; }
        void SetState(ButtonState state) const;

        Ref<SpriteRenderer> spriteRenderer;
        ColorBlock colorBlock;
    };
    struct TargetText
    {
        static void DeclareFields(FieldList& fields);
        void SetColorBlock(const ColorBlock& block) { colorBlock = block; }
        void SetState(ButtonState state) const;

        Ref<Label> textMesh;
        ColorBlock colorBlock;
    };

    static void DeclareFields(FieldList& fields);

    bool isInteractable() const { return _isInteractable; }
    void SetInteractable(bool interactable);
    void SetCancelOnDrag(bool cancelOnDrag) { cancelOnPointerExit = cancelOnDrag; }
    /// The present press will not click.
    void CancelButtonClick() { cancelButtonClick = true; }

    // Each listens for as long as its answer lives.
    using PointerListener = std::function<void(Vector2)>;
    [[nodiscard]] Subscription AddOnPointerDownListener(PointerListener listener);
    [[nodiscard]] Subscription AddOnPointerUpListener(PointerListener listener);
    [[nodiscard]] Subscription AddOnClickListener(PointerListener listener);
    [[nodiscard]] Subscription AddOnDragStartedListener(PointerListener listener);
    [[nodiscard]] Subscription AddOnDragEndedListener(PointerListener listener);
    [[nodiscard]] Subscription AddDragListener(PointerListener listener);
    [[nodiscard]] Subscription AddOnPointerDownWhileNotInteractableListener(PointerListener listener);
    [[nodiscard]] Subscription AddOnPointerUpWhileNotInteractableListener(PointerListener listener);
    [[nodiscard]] Subscription AddOnClickWhileNotInteractableListener(std::function<void()> listener);
    [[nodiscard]] Subscription AddOnInteractiveStateChanged(std::function<void(bool)> listener);
    PointerEvents pointerEvents;
    VessaBoolEvent onInteractiveStateChanged;

    // Colours
    bool isHighlighted = false;
    ButtonState currentButtonState() const { return _currentButtonState; }
    /// `Pressed` is ignored: the finger alone presses.
    void SetButtonState(ButtonState state);
    void SetGraphicsColor(ButtonState state) const;
    static Color GetColorBlockColor(const ColorBlock& block, ButtonState state);
    /// Nothing happens when there is no such sprite or text.
    void SetColorBlockForSprite(int spriteIndex, const ColorBlock& block);
    void SetColorBlockForText(int textIndex, const ColorBlock& block);

    // Places
    BoxCollider& buttonCollider() const;
    bool ContainsWorldPoint(Vector3 point) const;
    bool ContainsScreenPoint(Vector2 screenPoint, const Camera& camera) const;

    void DoCreate() override;

protected:
    virtual void OnPointerDown(const PointerEvent& event);
    virtual void OnPointerUp(const PointerEvent& event);
    virtual void OnPointerClick(const PointerEvent& event);
    virtual void OnPointerDragStarted(const PointerEvent& event);
    virtual void OnPointerDragEnded(const PointerEvent& event);
    virtual void OnPointerDrag(const PointerEvent& event);
    virtual void OnPointerExit(const PointerEvent& event);

private:
    void InitializePointerEvents();
    /// Beside the safe area, where fingers only hold the device.
    static bool IsInputBlocked(Vector2 position);

    bool _isInteractable = true;
    /// Who slides off the button has thought better of it.
    bool cancelOnPointerExit = false;
    Ref<PointerTrigger> eventTrigger;
    std::vector<TargetSprite> targetSprites;
    std::vector<TargetText> targetTexts;
    mutable Ref<BoxCollider> _buttonCollider;
    ButtonState _currentButtonState = ButtonState::Normal;
    bool triggeredPointerExit = false;
    bool cancelButtonClick = false;
};

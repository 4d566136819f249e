#pragma once

#include "engine/controls/Pointer.h"
#include "engine/interface/Graphic.h"
#include "engine/scene/ComponentClass.h"

/// How a control stands to the player. Fingers only know normal, pressed and disabled; the others are for those who
/// show them by code.
enum class SelectionState
{
    Normal,
    Highlighted,
    Pressed,
    Selected,
    Disabled
};

/// What a graphic's tint becomes in each state of its control.
struct ColorBlock
{
    static void DeclareFields(FieldList& fields);

    Color normalColor = Color::white;
    Color highlightedColor = Color::white;
    /// Warm, since grey makes white icons look dirty.
    Color pressedColor{1, 0.9f, 0.855f, 1};
    Color selectedColor = Color::white;
    Color disabledColor{0.8f, 0.8f, 0.8f, 0.5f};
    float colorMultiplier = 1;
    float fadeDuration = 0.1f;

    bool operator==(const ColorBlock&) const = default;
    /// The state's colour times the multiplier. Opaque black for a state that doesn't exist.
    Color For(SelectionState state) const;
};

/// The common part of buttons, toggles and sliders: takes the finger and shows its state.
class Selectable : public Component, public PointerPressHandler
{
public:
    static void DeclareFields(FieldList& fields);

    /// Shows the state by its tint. The object's own graphic when data names none.
    Ref<Graphic> targetGraphic;

    const ColorBlock& colors() const { return _colors; }
    void SetColors(const ColorBlock& colors);

    /// The control's own switch.
    bool isInteractable() const { return _isInteractable; }
    void SetInteractable(bool interactable);
    /// Whether it answers: its own switch and those of all canvas groups above are on.
    bool IsUsable() const;
    SelectionState state() const;

    void DoPointerDown(const PointerEvent& event) override;
    void DoPointerUp(const PointerEvent& event) override;
    void DoPointerExit(const PointerEvent& event) override;
    void DoPointerEnter(const PointerEvent& event) override;

    void DoCreate() override;
    void DoEnable() override;
    void DoDisable() override;
    void DoCanvasGroupChanged() override;

protected:
    /// Shows the state. `instant`: without fading.
    virtual void DoStateTransition(SelectionState state, bool instant);

private:
    void ShowState(bool instant);

    ColorBlock _colors;
    bool _isInteractable = true;
    bool isPressed = false, isPointerInside = false;
    SelectionState shownState = SelectionState::Normal;
};

/*
 * Works out one state for a control from the pointer, its own switch and the canvas groups above
 * it, and shows it as a tint. The pointer handlers merely set two flags and call ShowState, which
 * derives the state afresh and passes it to the virtual DoStateTransition. Usability is weighed in
 * state(), not in the handlers, so the flags go on following the finger while the control is
 * blocked.
 */
#include "engine/controls/Selectable.h"

#include "engine/data/Fields.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/scene/SceneObject.h"

void ColorBlock::DeclareFields(FieldList& fields)
{
    fields.Add("normalColor", &ColorBlock::normalColor);
    fields.Add("highlightedColor", &ColorBlock::highlightedColor);
    fields.Add("pressedColor", &ColorBlock::pressedColor);
    fields.Add("selectedColor", &ColorBlock::selectedColor);
    fields.Add("disabledColor", &ColorBlock::disabledColor);
    fields.Add("colorMultiplier", &ColorBlock::colorMultiplier);
    fields.Add("fadeDuration", &ColorBlock::fadeDuration);
}

Color ColorBlock::For(SelectionState state) const
{
    // The multiplier scales alpha too: with 0.5, the default disabled colour's alpha of 0.5
    // becomes 0.25.
    const auto multiplied = [this](Color color) {
        return color * Color{colorMultiplier, colorMultiplier, colorMultiplier, colorMultiplier};
    };
    switch (state)
    {
    case SelectionState::Normal:
        return multiplied(normalColor);
    case SelectionState::Highlighted:
        return multiplied(highlightedColor);
    case SelectionState::Pressed:
        return multiplied(pressedColor);
    case SelectionState::Selected:
        return multiplied(selectedColor);
    case SelectionState::Disabled:
        return multiplied(disabledColor);
    }
    return Color::black;
}

void Selectable::DeclareFields(FieldList& fields)
{
    fields.Add("targetGraphic", &Selectable::targetGraphic);
    fields.Add("colors", &Selectable::_colors);
    fields.Add("interactable", &Selectable::_isInteractable);
}

void Selectable::DoCreate()
{
    if (!targetGraphic)
        targetGraphic = GetComponent<Graphic>();
}

void Selectable::DoEnable()
{
    ShowState(/*instant*/ true);
}

void Selectable::DoDisable()
{
    // Otherwise a control disabled under a finger would come back as Pressed, since DoEnable
    // derives the state from these flags.
    isPressed = isPointerInside = false;
}

void Selectable::SetColors(const ColorBlock& colors)
{
    if (_colors == colors)
        return;
    _colors = colors;
    ShowState(/*instant*/ true);
}

void Selectable::SetInteractable(bool interactable)
{
    if (_isInteractable == interactable)
        return;
    _isInteractable = interactable;
    // This compares with the state shown: where a group already makes the control look disabled,
    // its own switch changes nothing to see and starts no fade.
    DoCanvasGroupChanged();
}

bool Selectable::IsUsable() const
{
    return _isInteractable && CanvasGroup::IsInteractable(object());
}

SelectionState Selectable::state() const
{
    if (!_isInteractable || CanvasGroup::LooksDisabled(object()))
        return SelectionState::Disabled;
    // Pressed needs both flags, so a finger that slides off shows Normal and one that slides back
    // shows Pressed again. A group that blocks the control without making it look disabled gives
    // Normal here.
    return isPressed && isPointerInside && IsUsable() ? SelectionState::Pressed : SelectionState::Normal;
}

void Selectable::DoCanvasGroupChanged()
{
    if (state() != shownState)
        ShowState(/*instant*/ false);
}

void Selectable::DoPointerDown(const PointerEvent&)
{
    isPressed = isPointerInside = true;
    ShowState(/*instant*/ false);
}

void Selectable::DoPointerUp(const PointerEvent&)
{
    isPressed = false;
    ShowState(/*instant*/ false);
}

void Selectable::DoPointerExit(const PointerEvent&)
{
    isPointerInside = false;
    ShowState(/*instant*/ false);
}

void Selectable::DoPointerEnter(const PointerEvent&)
{
    isPointerInside = true;
    ShowState(/*instant*/ false);
}

void Selectable::ShowState(bool instant)
{
    if (!isRunning())
        return;  // it will be shown when it is enabled
    shownState = state();
    DoStateTransition(shownState, instant);
}

void Selectable::DoStateTransition(SelectionState state, bool instant)
{
    if (targetGraphic)
        targetGraphic->CrossFadeTint(_colors.For(state), instant ? 0 : _colors.fadeDuration);
}

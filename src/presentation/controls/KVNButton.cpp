/*
 * Builds three buttons on top of each other, where each step calls the one below it first. A state
 * change runs down to the engine's button, then moves the control, then fades the further
 * graphics. The last button turns pointer events into a press and a release, with one flag to pair
 * them.
 */
#include "presentation/controls/KVNButton.h"

#include <utility>

REGISTER_COMPONENT(KVNButton);
REGISTER_COMPONENT(KVNSkribButton);
REGISTER_COMPONENT(KVNPressReleaseSkribButton);

void KVNButton::DeclareFields(FieldList& fields)
{
    Button::DeclareFields(fields);
    fields.Add("label", &KVNButton::label);
}

void KVNButton::DoStateTransition(SelectionState state, bool instant)
{
    Button::DoStateTransition(state, instant);
    // States other than Pressed count as let go, disabled included.
    motion.Show(object(), state == SelectionState::Pressed, instant);
}

void KVNSkribButton::DeclareFields(FieldList& fields)
{
    KVNButton::DeclareFields(fields);
    fields.Add("additionalTransitionTargets", &KVNSkribButton::additionalTransitionTargets);
}

void KVNSkribButton::TransitionTarget::DeclareFields(FieldList& fields)
{
    fields.Add("graphic", &TransitionTarget::graphic);
    fields.Add("colors", &TransitionTarget::colors);
}

void KVNSkribButton::DoStateTransition(SelectionState state, bool instant)
{
    KVNButton::DoStateTransition(state, instant);
    // Targets that have no graphic or are switched off are passed over and keep the tint they had.
    // The others fade in the time their own colours give, or in 0 when the change is instant.
    for (const TransitionTarget& target : additionalTransitionTargets)
        if (target.graphic && target.graphic->object().isActive())
            target.graphic->CrossFadeTint(target.colors.For(state), instant ? 0 : target.colors.fadeDuration);
}

void KVNPressReleaseSkribButton::DeclareFields(FieldList& fields)
{
    KVNSkribButton::DeclareFields(fields);
    fields.Add("onPress", &KVNPressReleaseSkribButton::onPress);
    fields.Add("onRelease", &KVNPressReleaseSkribButton::onRelease);
}

void KVNPressReleaseSkribButton::DoPointerDown(const PointerEvent& event)
{
    KVNSkribButton::DoPointerDown(event);
    // The flag goes up before listeners run, so a press that ends while they run still gets its
    // release.
    isPressed = true;
    onPress.Trigger();
}

void KVNPressReleaseSkribButton::DoPointerUp(const PointerEvent& event)
{
    KVNSkribButton::DoPointerUp(event);
    EndPress();
}

void KVNPressReleaseSkribButton::DoPointerExit(const PointerEvent& event)
{
    KVNSkribButton::DoPointerExit(event);
    EndPress();
}

void KVNPressReleaseSkribButton::EndPress()
{
    // Leaving the button and then lifting the finger both lead here. The first clears the flag and
    // triggers, the second finds it false, so a press gets one release.
    if (std::exchange(isPressed, false))
        onRelease.Trigger();
}

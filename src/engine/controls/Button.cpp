/*
 * A click on a running, usable button plays its sound before its listeners run, and code may
 * replace what those listeners did.
 */
#include "engine/controls/Button.h"

REGISTER_COMPONENT(Button);
REGISTER_COMPONENT(ClickTrigger);

void Button::DeclareFields(FieldList& fields)
{
    Selectable::DeclareFields(fields);
    fields.Add("sound", &Button::sound);
    fields.Add("onClick", &Button::onClick);
}

void Button::SetClickAction(std::function<void()> action)
{
    onClick.boundOperations = {};
    onClick.ClearAll();
    if (action)
        onClick.AddListener(std::move(action));
}

void Button::DoPointerClick(const PointerEvent&)
{
    // The event system only checks that the component runs, so usability is asked here.
    if (!isRunning() || !IsUsable())
        return;
    sound.Play();
    onClick.Trigger();
}

void ClickTrigger::DeclareFields(FieldList& fields)
{
    fields.Add("onClick", &ClickTrigger::onClick);
}

/*
 * Holds an on/off value that a click flips while the control runs and is usable, and fades the
 * checkmark in or out to match.
 */
#include "engine/controls/Toggle.h"

REGISTER_COMPONENT(Toggle);

void Toggle::DeclareFields(FieldList& fields)
{
    Selectable::DeclareFields(fields);
    fields.Add("sound", &Toggle::sound);
    fields.Add("checkmark", &Toggle::checkmark);
    fields.Add("isOn", &Toggle::_isOn);
    fields.Add("onValueChanged", &Toggle::onValueChanged);
}

void Toggle::DoEnable()
{
    Selectable::DoEnable();
    ShowValue(/*instant*/ true);
}

void Toggle::SetIsOn(bool isOn)
{
    if (_isOn == isOn)
        return;
    _isOn = isOn;
    ShowValue(/*instant*/ !isRunning());
    // The value is already stored, so a listener may call SetIsOn from here; ToggleGroup does so
    // to switch a toggle back on.
    onValueChanged.Trigger(isOn);
}

void Toggle::DoPointerClick(const PointerEvent&)
{
    if (!isRunning() || !IsUsable())
        return;
    SetIsOn(!_isOn);
    sound.Play();  // afterwards: this may be the switch for sounds
}

void Toggle::ShowValue(bool instant)
{
    if (checkmark)
        checkmark->CrossFadeTint(Color::white.WithAlpha(_isOn ? 1 : 0), instant ? 0 : colors().fadeDuration);
}

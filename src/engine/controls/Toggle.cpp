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
    ShowCheckmark(0);
}

void Toggle::SetIsOn(bool isOn)
{
    if (_isOn == isOn)
        return;
    _isOn = isOn;
    ShowCheckmark(colors().fadeDuration);
    onValueChanged.Trigger(isOn);
}

void Toggle::DoPointerClick(const PointerEvent&)
{
    if (!isRunning() || !IsUsable())
        return;
    SetIsOn(!_isOn);
    sound.Play();  // afterwards: this may be the switch for sounds
}

void Toggle::ShowCheckmark(float fadeSeconds)
{
    if (checkmark)
        checkmark->CrossFadeTint(Color::white.WithAlpha(_isOn ? 1 : 0), fadeSeconds);
}

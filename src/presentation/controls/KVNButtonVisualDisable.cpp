#include "presentation/controls/KVNButtonVisualDisable.h"

#include "engine/data/Fields.h"

REGISTER_COMPONENT(KVNButtonVisualDisable);

void KVNButtonVisualDisable::DeclareFields(FieldList& fields)
{
    fields.Add("targetButton", &KVNButtonVisualDisable::_targetButton);
}

void KVNButtonVisualDisable::SetShowDisabled(bool show)
{
    if (!_targetButton || _showDisabled == show)
        return;
    _showDisabled = show;
    if (!show)
        return _targetButton->SetColors(usualColors);

    usualColors = _targetButton->colors();
    ColorBlock colors = usualColors;
    colors.normalColor = colors.highlightedColor = colors.pressedColor = colors.selectedColor = colors.disabledColor;
    _targetButton->SetColors(colors);
}

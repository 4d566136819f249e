/*
 * Paints a button's other states in its disabled colour and later puts the old colours back,
 * without changing whether the button can be used.
 */
#include "presentation/controls/KVNButtonVisualDisable.h"

#include "engine/data/Fields.h"

REGISTER_COMPONENT(KVNButtonVisualDisable);

void KVNButtonVisualDisable::DeclareFields(FieldList& fields)
{
    fields.Add("targetButton", &KVNButtonVisualDisable::_targetButton);
}

void KVNButtonVisualDisable::SetShowDisabled(bool show)
{
    // A second call with the same value must stop here, or the disabled look would be saved as the
    // usual colours.
    if (!_targetButton || _showDisabled == show)
        return;
    _showDisabled = show;
    ColorBlock colors = _targetButton->colors();
    if (show)
    {
        usualColors = colors;
        colors.normalColor = colors.highlightedColor = colors.pressedColor = colors.selectedColor =
            colors.disabledColor;
    }
    else
    {
        // Just the four that were overwritten come back, so a disabled colour or fade time set in
        // the meantime is kept.
        colors.normalColor = usualColors.normalColor;
        colors.highlightedColor = usualColors.highlightedColor;
        colors.pressedColor = usualColors.pressedColor;
        colors.selectedColor = usualColors.selectedColor;
    }
    _targetButton->SetColors(colors);
}

/*
 * Registers both long-press buttons and builds the template's field list for their two base
 * buttons.
 */
#include "presentation/controls/KVNLongPressButton.h"

REGISTER_COMPONENT(KVNLongPressButton);
REGISTER_COMPONENT(KVNLongPressSkribButton);

template <class ButtonType>
void KVNLongPress<ButtonType>::DeclareFields(FieldList& fields)
{
    ButtonType::DeclareFields(fields);
    fields.Add("onLongPress", &KVNLongPress::onLongPress);
    fields.Add("longPressTime", &KVNLongPress::longPressTime);
}

// DeclareFields has its body here, so another button type needs its own line or won't link.
template class KVNLongPress<KVNButton>;
template class KVNLongPress<KVNSkribButton>;

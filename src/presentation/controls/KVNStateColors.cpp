/*
 * Lists the colours that designers choose as fields, each white unless data says otherwise.
 */
#include "presentation/controls/KVNStateColors.h"

#include "engine/data/Fields.h"

void KVNStateColors::DeclareFields(FieldList& fields)
{
    fields.Add("normalColor", &KVNStateColors::normalColor);
    fields.Add("highlightedColor", &KVNStateColors::highlightedColor);
    fields.Add("disabledColor", &KVNStateColors::disabledColor);
}

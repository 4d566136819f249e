/*
 * Lists a layout's three properties under the names that data uses for them.
 */
#include "presentation/KVNLayout.h"

#include "engine/Fields.h"

void KVNLayout::DeclareFields(FieldList& fields)
{
    fields.Add("device", &KVNLayout::device);
    fields.Add("orientation", &KVNLayout::orientation);
    fields.Add("aspectRatio", &KVNLayout::aspectRatio);
}

/*
 * Binds the field names of a layout to its device, orientation and aspect ratio.
 */
#include "presentation/layouts/KVNLayout.h"

#include "engine/data/Fields.h"

void KVNLayout::DeclareFields(FieldList& fields)
{
    fields.Add("device", &KVNLayout::device);
    fields.Add("orientation", &KVNLayout::orientation);
    fields.Add("aspectRatio", &KVNLayout::aspectRatio);
}

/*
 * Registers the box and lets data files set its centre and size.
 */
#include "engine/BoxCollider.h"

#include "engine/Fields.h"

REGISTER_COMPONENT(BoxCollider);

void BoxCollider::DeclareFields(FieldList& fields)
{
    fields.Add("center", &BoxCollider::center);
    fields.Add("size", &BoxCollider::size);
}

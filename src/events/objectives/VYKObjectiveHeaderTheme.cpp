/*
 * Supplies the header's left and right decoration sprites, each looked up through its own resource
 * from a definition that is read as a data field.
 */
#include "events/objectives/VYKObjectiveHeaderTheme.h"

REGISTER_DATA(VYKObjectiveHeaderTheme);

void VYKObjectiveHeaderTheme::DeclareFields(FieldList& fields)
{
    using Theme = VYKObjectiveHeaderTheme;
    DataObject::DeclareFields(fields);
    fields.Add("headerDecorationLeftResourceDefinition", &Theme::headerDecorationLeftResourceDefinition);
    fields.Add("headerDecorationRightResourceDefinition", &Theme::headerDecorationRightResourceDefinition);
}

SpritePtr VYKObjectiveHeaderTheme::headerDecorationLeft() const
{
    // The resource is mutable because this getter is const, yet the first call may have to load.
    return headerDecorationLeftResource.GetAsset(headerDecorationLeftResourceDefinition);
}

SpritePtr VYKObjectiveHeaderTheme::headerDecorationRight() const
{
    return headerDecorationRightResource.GetAsset(headerDecorationRightResourceDefinition);
}

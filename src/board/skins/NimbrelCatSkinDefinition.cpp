/*
 * Ties a skin's fields to their names in the data, and picks the place of the model for the way a
 * cat is turned.
 */
#include "board/skins/NimbrelCatSkinDefinition.h"

#include "engine/data/Fields.h"

void NimbrelCatSkinDefinition::DeclareFields(FieldList& fields)
{
    fields.Add("isDefaultSkin", &NimbrelCatSkinDefinition::isDefaultSkin);
    fields.Need("id", &NimbrelCatSkinDefinition::id);
    fields.Need("assetBundlePath", &NimbrelCatSkinDefinition::assetBundlePath);
    fields.Add("modelRotationOffset", &NimbrelCatSkinDefinition::modelRotationOffset);
}

void NimbrelCatSkinDefinition::CatSkinModelRotationOffsets::DeclareFields(FieldList& fields)
{
    fields.Add("defaultOffset", &CatSkinModelRotationOffsets::defaultOffset);
    fields.Add("rotation90Offset", &CatSkinModelRotationOffsets::rotation90Offset);
    fields.Add("rotation180Offset", &CatSkinModelRotationOffsets::rotation180Offset);
    fields.Add("rotation270Offset", &CatSkinModelRotationOffsets::rotation270Offset);
}

Vector3 NimbrelCatSkinDefinition::CatSkinModelRotationOffsets::GetOffsetForCatRotation(
    CatDefinition::CatRotation rotation) const
{
    using enum CatDefinition::CatRotation;
    // Each offset is taken as it stands and not derived from defaultOffset. If only defaultOffset
    // is given, say (0.5, 0, 0), a cat at rotation_90 still gets (0, 0, 0). A value other than the
    // three turned ones ends in defaultOffset.
    switch (rotation)
    {
    case rotation_90:
        return rotation90Offset;
    case rotation_180:
        return rotation180Offset;
    case rotation_270:
        return rotation270Offset;
    default:
        return defaultOffset;
    }
}

/*
 * Describes a picture with its text as data, and puts such a pair on an image and a label in one
 * call.
 */
#include "presentation/controls/KVNTextGraphicPair.h"

#include "engine/data/Fields.h"

REGISTER_COMPONENT(KVNTextGraphicPair);

void KVNTextGraphicDefinition::DeclareFields(FieldList& fields)
{
    fields.Add("sprite", &KVNTextGraphicDefinition::sprite);
    fields.Add("text", &KVNTextGraphicDefinition::text);
}

void KVNTextGraphicPair::DeclareFields(FieldList& fields)
{
    // Both are needed because SetImageAndText uses them without looking for null.
    fields.Need("image", &KVNTextGraphicPair::image);
    fields.Need("label", &KVNTextGraphicPair::label);
}

void KVNTextGraphicPair::SetImageAndText(SpritePtr sprite, Phrase text)
{
    image->SetSprite(std::move(sprite));
    label->SetText(std::move(text));
}

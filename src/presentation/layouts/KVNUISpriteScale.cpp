#include "presentation/layouts/KVNUISpriteScale.h"

#include <algorithm>

#include "engine/data/Fields.h"
#include "engine/interface/Image.h"

REGISTER_COMPONENT(KVNUISpriteScale);

void KVNUISpriteScale::DeclareFields(FieldList& fields)
{
    fields.Add("scaleAmt", &KVNUISpriteScale::scaleAmt);
}

void KVNUISpriteScale::ImageChanged()
{
    auto* image = GetComponent<Image>();
    if (!image || !image->sprite())
        return;
    auto scaled = std::make_shared<Sprite>(*image->sprite());
    scaled->pixelsPerUnit *= std::clamp(scaleAmt, 0.01f, 100.0f);
    image->SetOverrideSprite(std::move(scaled));
}

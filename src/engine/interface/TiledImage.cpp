/*
 * Repeats a sprite by scaling the texture of its own material: a rectangle of 300 by 200 with
 * tiles of 100 gives 3 by 2.
 */
#include "engine/interface/TiledImage.h"

#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"

REGISTER_COMPONENT(TiledImage);

void TiledImage::DeclareFields(FieldList& fields)
{
    Image::DeclareFields(fields);
    fields.Add("tileSize", &TiledImage::tileSize);
}

void TiledImage::DoCreate()
{
    // Has to come before DoRectChanged, which writes to this material.
    SetMaterial(std::make_shared<Material>(Look::Tiled));
    DoRectChanged();
}

void TiledImage::DoRectChanged()
{
    material()->textureScale = rect().size() / tileSize;
}

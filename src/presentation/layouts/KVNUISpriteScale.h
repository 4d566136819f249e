#pragma once

#include "engine/interface/Image.h"

/// Draws the borders of its image smaller: with 2 at half their size.
class KVNUISpriteScale : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// Call after the image got another sprite.
    void ImageChanged();
    /// Images keep what they show.
    static void ClearSpriteCache();

    void DoEnable() override { ImageChanged(); }

private:
    float scaleAmt = 2;
    /// The object's own when data names none.
    Ref<Image> targetImage;
};

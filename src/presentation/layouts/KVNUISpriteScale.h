#pragma once

#include "engine/scene/ComponentClass.h"

/// Draws the borders of its object's picture smaller: with 2 at half their size.
class KVNUISpriteScale : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// Call after the image got another sprite.
    void ImageChanged();

    void DoEnable() override { ImageChanged(); }

private:
    float scaleAmt = 2;
};

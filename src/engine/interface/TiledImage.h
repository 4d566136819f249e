#pragma once

#include "engine/interface/Image.h"

/// Covers its rectangle with a sprite again and again, like wallpaper.
class TiledImage : public Image
{
public:
    static void DeclareFields(FieldList& fields);

    /// Of one picture, in units.
    Vector2 tileSize{100};

    void DoCreate() override;
    void DoRectChanged() override;
};

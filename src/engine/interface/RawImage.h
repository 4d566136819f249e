#pragma once

#include "engine/interface/Graphic.h"
#include "engine/pictures/Texture.h"

/// Shows a texture, or a part of it, in its rectangle. Without a texture it shows nothing.
class RawImage : public Graphic
{
public:
    static void DeclareFields(FieldList& fields);

    const TexturePtr& texture() const { return _texture; }
    void SetTexture(TexturePtr texture) { _texture = std::move(texture); }

    /// The part that is shown, in shares of the texture from its lower left. Beyond 0 and 1 the texture goes on as
    /// its wrap mode says.
    Rect uvRect{0, 0, 1, 1};
    /// So many times the texture lies side by side between 0 and 1: a wallpaper needs the memory of one tile only.
    float tiling = 1;
    bool keepsAspect = false;

    void DoDraw(Painter& painter) override;

private:
    Rect displayedRect() const;

    TexturePtr _texture;
};

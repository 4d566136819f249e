#pragma once

#include "engine/interface/Graphic.h"
#include "engine/pictures/Sprite.h"

/// Shows a sprite in its rectangle, stretched as a nine-slice when the sprite has borders.
class Image : public Graphic
{
public:
    static void DeclareFields(FieldList& fields);

    const SpritePtr& sprite() const { return _sprite; }
    void SetSprite(SpritePtr sprite);
    /// Drawn in place of the own sprite, which stays readable.
    const SpritePtr& overrideSprite() const { return _overrideSprite; }
    void SetOverrideSprite(SpritePtr sprite);
    bool keepsAspect = false;
    /// The part of the own rectangle that the picture fills.
    Rect displayedRect() const;

    void DoDraw(Painter& painter) override;

private:
    const SpritePtr& shownSprite() const { return _overrideSprite ? _overrideSprite : _sprite; }

    SpritePtr _sprite, _overrideSprite;
};

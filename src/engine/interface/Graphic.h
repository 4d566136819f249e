#pragma once

#include <memory>

#include "engine/basics/Values.h"
#include "engine/scene/ComponentClass.h"
#include "engine/world/Material.h"

/// Something visible in an interface rectangle, and by default touchable there.
class Graphic : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    Color color() const { return _color; }
    void SetColor(Color color);
    /// Multiplies the colour; controls use it to show their state, so that `color` stays the owner's.
    Color tint() const { return _tint; }
    void SetTint(Color tint);
    /// Reaches the tint after some real seconds.
    void CrossFadeTint(Color tint, float seconds);

    /// Null for the usual look.
    const std::shared_ptr<Material>& material() const { return _material; }
    void SetMaterial(std::shared_ptr<Material> material);

    /// Whether it catches fingers, so that nothing below it feels them.
    bool receivesPointer = true;

private:
    /// Gives way to a later fade.
    Routine FadeTint(Color end, float seconds, int fade);

    Color _color = Color::white, _tint = Color::white;
    int lastFade = 0;
    std::shared_ptr<Material> _material;
};

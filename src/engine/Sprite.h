#pragma once

#include <memory>
#include <string>

#include "engine/Values.h"

/// Pixels that can be drawn. Art is vector: a texture that came from a drawing is rasterised again when it is shown
/// at another scale, so its size is in the drawing's own units.
class Texture
{
public:
    virtual ~Texture() = default;

    virtual const std::string& name() const = 0;
    virtual Vector2 size() const = 0;
};

/// A picture for the interface or the world: a part of a texture, with a pivot and the borders that keep their size
/// when it is stretched.
struct Sprite
{
    std::string name;
    std::shared_ptr<const Texture> texture;
    /// In the texture's units, origin at the lower left.
    Rect textureRect;
    Vector2 pivot{0.5f};
    /// Left, bottom, right, top.
    Vector4 border{0};
    float pixelsPerUnit = 1;

    /// From the assets folder, "ui/panel.svg".
    static std::shared_ptr<const Sprite> Load(const std::string& path);
};

using SpritePtr = std::shared_ptr<const Sprite>;

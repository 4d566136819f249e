#pragma once

#include <memory>
#include <string>

#include "engine/pictures/Texture.h"

struct Sprite;
using SpritePtr = std::shared_ptr<const Sprite>;

/// A picture for the interface or the world: a part of a texture, with a pivot and the borders that keep their size
/// when it is stretched.
///
/// One that comes from a file is described in the file `sprites.json` beside it, as far as it differs from the defaults
/// below; "*" speaks for the whole folder:
///
///     {
///         "*": { "pixelsPerUnit": 100 },
///         "panel.svg": { "border": [60, 60, 60, 60], "pivot": [0.5, 0] }
///     }
struct Sprite
{
    /// From the assets folder, "ui/panel.svg". The same path gives the same sprite for as long as somebody holds it.
    /// One that is missing or broken gives a loud placeholder; what is wrong goes to the caller who asks, else to the
    /// log.
    static SpritePtr Load(const std::string& path, std::string* problem = nullptr);
    /// The whole texture.
    static SpritePtr Of(TexturePtr texture);

    std::string name;
    TexturePtr texture;
    /// In the texture's units, origin at the lower left.
    Rect textureRect;
    /// As a fraction of the size, from the lower left.
    Vector2 pivot{0.5f};
    /// Left, bottom, right, top. One that has only left and right borders grows as a whole with its height.
    Vector4 border{0};
    /// Texture units, despite the name: how many of them make a unit of the world or canvas.
    float pixelsPerUnit = 1;
};

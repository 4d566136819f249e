#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/pictures/Sprite.h"

/// One picture in several sizes, of which the best is shown.
class KVNSpriteVariants
{
public:
    /// From a file such as `{"spriteVariants": ["ui/map-large.png", "ui/map.png"], "upsamplingBias": 0.75}`. Throws
    /// when it is missing or broken.
    static std::shared_ptr<const KVNSpriteVariants> Load(const std::string& path);

    /// By the width of their textures, the widest first.
    std::vector<SpritePtr> spriteVariants;
    /// A picture is good for widths from this share of its own on.
    float upsamplingBias = 0.75f;

    /// The widest one that is good for that width, else the last one; null when there is none.
    SpritePtr GetBestVariantForTargetWidth(float targetWidth) const;
    /// Reports pictures that are out of order.
    void OnValidate() const;
};

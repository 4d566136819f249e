/*
 * Gives an image a copy of its sprite with more pixels per unit, and shares that copy among images
 * with the same sprite and scale.
 */
#include "presentation/layouts/KVNUISpriteScale.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/data/Fields.h"

REGISTER_COMPONENT(KVNUISpriteScale);

namespace
{
/// Scaled sprites by what they are made of and a hundred times their scale, for as long as an image shows them.
using SpriteCache =
    std::map<std::weak_ptr<const Sprite>, std::map<int, std::weak_ptr<const Sprite>>, std::owner_less<>>;

SpriteCache& RuntimeLookupCache()
{
    static SpriteCache cache;
    return cache;
}

SpritePtr ScaledSprite(const SpritePtr& original, float scale)
{
    // Scales that round to the same hundredth share one sprite: 1.499 and 1.501 both give 150.
    const int key = static_cast<int>(std::nearbyint(scale * 100));
    // Weak pointers on both levels, so the cache keeps no sprite alive. An expired entry is filled
    // anew below.
    std::weak_ptr<const Sprite>& cached = RuntimeLookupCache()[original][key];
    if (SpritePtr known = cached.lock())
        return known;
    auto scaled = std::make_shared<Sprite>(*original);
    // At 100 pixels per unit and a scale of 2 this gives 200, so a border of 20 pixels measures
    // 0.1 units instead of 0.2.
    scaled->pixelsPerUnit *= scale;
    cached = scaled;
    return scaled;
}
}  // namespace

void KVNUISpriteScale::DeclareFields(FieldList& fields)
{
    fields.Add("scaleAmt", &KVNUISpriteScale::scaleAmt);
    fields.Add("targetImage", &KVNUISpriteScale::targetImage);
}

void KVNUISpriteScale::ImageChanged()
{
    if (!targetImage)
        targetImage = GetComponent<Image>();
    // The clamp keeps zero and negative scales out of the pixels per unit.
    if (targetImage && targetImage->sprite())
        targetImage->SetOverrideSprite(ScaledSprite(targetImage->sprite(), std::clamp(scaleAmt, 0.01f, 100.0f)));
}

void KVNUISpriteScale::ClearSpriteCache()
{
    RuntimeLookupCache().clear();
}

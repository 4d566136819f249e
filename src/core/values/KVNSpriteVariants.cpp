#include "core/values/KVNSpriteVariants.h"

#include <nlohmann/json.hpp>

#include "core/flow/KVNLogger.h"
#include "engine/data/ValueTypes.h"
#include "engine/files/Assets.h"

std::shared_ptr<const KVNSpriteVariants> KVNSpriteVariants::Load(const std::string& path)
{
    try
    {
        const Json file = Json::parse(Assets::Read(path));
        auto variants = std::make_shared<KVNSpriteVariants>();
        for (const std::string sprite : file.at("spriteVariants"))
            variants->spriteVariants.push_back(Sprite::Load(sprite));
        variants->upsamplingBias = file.value("upsamplingBias", variants->upsamplingBias);
        variants->OnValidate();
        return variants;
    }
    catch (const std::exception& problem)
    {
        throw FieldError("Sprite variants " + path + ": " + problem.what());
    }
}

SpritePtr KVNSpriteVariants::GetBestVariantForTargetWidth(float targetWidth) const
{
    for (const SpritePtr& sprite : spriteVariants)
        if (sprite && targetWidth > upsamplingBias * sprite->texture->size().x)
            return sprite;
    return spriteVariants.empty() ? nullptr : spriteVariants.back();
}

void KVNSpriteVariants::OnValidate() const
{
    const Sprite* previous = nullptr;
    for (const SpritePtr& sprite : spriteVariants)
    {
        if (!sprite)
            continue;
        if (previous && sprite->texture->size().x > previous->texture->size().x)
            KVNLogger::LogError("Texture variants must be ordered descending by width");
        previous = sprite.get();
    }
}

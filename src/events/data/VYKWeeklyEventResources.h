#pragma once

#include <vector>

#include "content/loading/VYKAssetBundleResource.h"
#include "engine/data/DataObject.h"
#include "events/data/VYKWeeklyEventTypes.h"

/// The pictures of an event. Each is loaded when it is first asked for; null, which is logged, when it can't be.
class VYKWeeklyEventResources : public DataObject
{
public:
    static void DeclareFields(FieldList& fields);

    TexturePtr badgeTexture() const;
    TexturePtr grayscaleBadgeTexture() const;
    bool grayscaleBadgeTextureIsSet() const { return grayscaleBadgeResourceDefinition.IsSet(); }
    /// Grey below the third badge, if there is a grey one.
    TexturePtr GetBadgeTextureForStatus(VYKWeeklyEventBadgeStatus status) const;
    /// What marks the player's level on the map.
    SpritePtr markerSprite() const;

    /// What the event's decoration levels reveal, in their order.
    std::vector<TexturePtr> GetDecorationRevealedTextures() const;
    TexturePtr GetRevealedDecorationByIndex(int index) const;

private:
    struct DecorationResourcesContainer
    {
        static void DeclareFields(FieldList& fields);

        VYKAssetBundleTextureResourceDefinition decorationRevealedResourceDefinition;
        mutable VYKAssetBundleResource<Texture> decorationRevealedResource;
    };

    VYKAssetBundleTextureResourceDefinition badgeResourceDefinition, grayscaleBadgeResourceDefinition;
    VYKAssetBundleSpriteResourceDefinition markerResourceDefinition;
    std::vector<DecorationResourcesContainer> decorationRevealedResources;
    mutable VYKAssetBundleResource<Texture> badgeResource, grayscaleBadgeResource;
    mutable VYKAssetBundleResource<Sprite> markerResource;
};

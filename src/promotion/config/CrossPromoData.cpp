/*
 * Holds what bursts and spots share: copying the server's fields, fetching and loading the
 * picture, and opening the store. Derived constructors check the record first, then call CopyFrom,
 * then set androidBundleId themselves, without which IsInstalled answers false.
 */
#include "promotion/config/CrossPromoData.h"

#include <algorithm>

#include "content/loading/KVNFileAssetLoader.h"
#include "device/KVNUtils.h"
#include "engine/Engine.h"
#include "network/KVNWebImageCache.h"

bool CrossPromoData::CanOpenAddress(std::string_view address)
{
    // Spaces, control characters and DEL are refused. The sign must be unsigned: as negative
    // numbers, bytes beyond ASCII would fail the comparison with the space.
    return (address.starts_with("https://") || address.starts_with("market://")) &&
           std::ranges::all_of(address, [](unsigned char sign) { return sign > ' ' && sign != 127; });
}

TexturePtr CrossPromoData::LoadImageTexture()
{
    // The old asset is let go first, so repeated calls don't pile up textures.
    UnloadResources();
    imageTextureAsset = KVNFileAssetLoader::LoadTexture(imageCacheFilepath);
    return imageTextureAsset->asset();
}

void CrossPromoData::NavigateToStorePage() const
{
    Engine::instance().application().OpenAddress(androidStoreUrl);
}

void CrossPromoData::CopyFrom(const PromoJsonObject& json, KVNWebImageCache* imageCache)
{
    titleText = json.titleText;
    analyticsAppName = json.analyticsAppName;
    imageUrl = json.imageUrl;
    androidStoreUrl = json.androidStoreUrl;
    zqxImpressionUrl = json.zqxImpressionTracker;
    zqxClickUrl = json.zqxClickTracker;
    kochavaAttribution = json.kochavaAttribution;
    static_cast<SKAdNetworkParams&>(*this) = json;
    // Must follow the assignment above, as it is made from the eight fields just copied.
    skAdNetworkParamsJson = GetSKAdNetworkParamsJson();
    if (imageCache)
    {
        imageCache->CacheImage(imageUrl);
        imageCacheFilepath = imageCache->GetFilepathForUrl(imageUrl);
    }
}

bool CrossPromoData::IsInstalled() const
{
    return !androidBundleId.empty() && KVNUtils::ApplicationInstalled(androidBundleId);
}

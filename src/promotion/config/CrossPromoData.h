#pragma once

#include <cstdint>
#include <filesystem>

#include "content/loading/KVNAsset.h"
#include "engine/pictures/Texture.h"
#include "promotion/config/CrossPromoJsonConfigObject.h"

class KVNWebImageCache;

/// A promoted game: its picture, where to get it, and who wants to hear of it.
class CrossPromoData : public SKAdNetworkParams
{
public:
    /// Whether an address from the server may be handed to the system: only web pages and the store.
    static bool CanOpenAddress(std::string_view address);

    /// Null when the cached file is missing or no picture that can be shown.
    TexturePtr LoadImageTexture();
    /// Whoever still shows the texture keeps it.
    void UnloadResources() { KVNAssetExtensions::UnloadSafely(imageTextureAsset); }
    void NavigateToStorePage() const;

    std::string titleText, analyticsAppName, imageUrl;
    std::string androidBundleId, androidStoreUrl;
    std::string zqxImpressionUrl, zqxClickUrl, kochavaAttribution;
    /// Only another platform reads them.
    std::int64_t iOsStoreId = 0;
    std::string iOsAppUrl, skAdNetworkParamsJson;
    std::filesystem::path imageCacheFilepath;

protected:
    /// The cache, if there is one, begins to fetch the picture.
    void CopyFrom(const PromoJsonObject& json, KVNWebImageCache* imageCache);
    bool IsInstalled() const;

private:
    KVNAssetPtr<Texture> imageTextureAsset;
};

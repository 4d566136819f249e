#pragma once

#include "content/loading/KVNAsset.h"
#include "core/values/KVNStringBackedAsset.h"
#include "engine/interface/RawImage.h"

/// Gives a raw image its texture for as long as it is enabled, so that what is seldom seen needs no memory.
class KVNRawImageLoaderBase : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// The object's own when data names none.
    void FindRawImage();
    /// When there is none, the image keeps what it shows.
    void LoadResourceAsset(const std::string& path);
    void UnloadResource();

    void DoEnable() override;
    void DoDisable() override { UnloadResource(); }

private:
    virtual KVNAssetPtr<Texture> LoadTexture(const std::string& path) const = 0;

    KVNStringBackedTextureAsset resourceTexture;
    Ref<RawImage> targetRawImage;
    KVNAssetPtr<Texture> assetToUnload;
};

/// Gives a raw image a texture that is built into the game.
class KVNRawImageResourceLoader : public KVNRawImageLoaderBase
{
private:
    KVNAssetPtr<Texture> LoadTexture(const std::string& path) const override;
};

/// Gives a raw image a texture from a bundle, in which it goes by its file's name.
class KVNRawImageAssetBundleLoader : public KVNRawImageLoaderBase
{
public:
    static void DeclareFields(FieldList& fields);

private:
    KVNAssetPtr<Texture> LoadTexture(const std::string& path) const override;

    std::string assetBundleName;
};

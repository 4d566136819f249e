/*
 * Shows a texture on a raw image and holds its handle until `UnloadResource` takes the picture
 * away. Enabling finds the image and loads the texture if one is set. The base class does all of
 * this and leaves only the source to the virtual `LoadTexture`, which reads from the resources or
 * from a bundle.
 */
#include "content/loading/KVNRawImageLoaders.h"

#include <utility>

#include "content/loading/KVNAssetBundleAssetLoader.h"
#include "content/loading/KVNResourcesAssetLoader.h"
#include "core/flow/KVNLogger.h"
#include "engine/Engine.h"
#include "engine/data/Fields.h"
#include "presentation/screens/KVNUIManager.h"

REGISTER_COMPONENT(KVNRawImageResourceLoader);
REGISTER_COMPONENT(KVNRawImageAssetBundleLoader);

void KVNRawImageLoaderBase::DeclareFields(FieldList& fields)
{
    fields.Add("resourceTexture", &KVNRawImageLoaderBase::resourceTexture);
    fields.Add("targetRawImage", &KVNRawImageLoaderBase::targetRawImage);
}

void KVNRawImageAssetBundleLoader::DeclareFields(FieldList& fields)
{
    KVNRawImageLoaderBase::DeclareFields(fields);
    fields.Add("assetBundleName", &KVNRawImageAssetBundleLoader::assetBundleName);
}

void KVNRawImageLoaderBase::DoEnable()
{
    FindRawImage();
    if (resourceTexture.IsSet())
        LoadResourceAsset(resourceTexture.assetPath());
}

void KVNRawImageLoaderBase::FindRawImage()
{
    // An image set through the fields wins over the one beside this component.
    if (!targetRawImage)
        targetRawImage = GetComponent<RawImage>();
}

void KVNRawImageLoaderBase::LoadResourceAsset(const std::string& path)
{
    const KVNAssetPtr<Texture> loaded = LoadTexture(path);
    // No bundle gives a null handle, a missing or broken asset a handle without content. Either
    // way the image keeps what it shows.
    if (!loaded || !loaded->asset())
        return KVNLogger::LogWarning("Unable to load texture from Resources path: " + path);
    assetToUnload = loaded;
    if (targetRawImage)
        targetRawImage->SetTexture(loaded->asset());
}

void KVNRawImageLoaderBase::UnloadResource()
{
    // Emptied first, so a second call finds nothing to unload.
    const KVNAssetPtr<Texture> unloaded = std::exchange(assetToUnload, nullptr);
    if (!unloaded)
        return;
    if (targetRawImage)
        targetRawImage->SetTexture(nullptr);
    // Whoever is enabled again in this frame finds it still there.
    if (KVNUIManager::instance())
        Engine::instance().CallNextFrame([unloaded] { unloaded->Unload(); });
}

KVNAssetPtr<Texture> KVNRawImageResourceLoader::LoadTexture(const std::string& path) const
{
    return KVNResourcesAssetLoader::LoadAsset<Texture>(path);
}

KVNAssetPtr<Texture> KVNRawImageAssetBundleLoader::LoadTexture(const std::string& path) const
{
    // Bundles are searched by file name only: `Art/Hat.png` is looked up as `Hat.png`.
    return KVNAssetBundleAssetLoader::LoadAsset<Texture>(
        assetBundleName, std::filesystem::path(path).filename().string());
}

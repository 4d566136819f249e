#pragma once

#include "content/loading/KVNAssetBundleAssetLoader.h"
#include "core/flow/KVNLogger.h"

class FieldList;

/// Where an asset lies: in which bundle, and under which name. Nothing is loaded by it alone.
struct VYKAssetBundleResourceDefinition
{
    static void DeclareFields(FieldList& fields);

    std::string assetBundleName, resourceName;
    /// For designers.
    std::string assetPath;

    bool IsSet() const { return !assetBundleName.empty() && assetBundleName != "None" && !resourceName.empty(); }

    /// Null when a name is missing, which is logged, or when there is no such bundle.
    template <class T>
    KVNAssetPtr<T> LoadAsset() const
    {
        return HasNames() ? KVNAssetBundleAssetLoader::LoadAsset<T>(assetBundleName, resourceName) : nullptr;
    }

private:
    bool HasNames() const;
};

template <class T>
struct VYKAssetBundleResourceDefinitionTyped : VYKAssetBundleResourceDefinition
{
    KVNAssetPtr<T> LoadAsset() const { return VYKAssetBundleResourceDefinition::LoadAsset<T>(); }
};

using VYKAssetBundleTextureResourceDefinition = VYKAssetBundleResourceDefinitionTyped<Texture>;
using VYKAssetBundleSpriteResourceDefinition = VYKAssetBundleResourceDefinitionTyped<Sprite>;

/// Loads an asset when it is first asked for, and keeps it.
template <class T>
class VYKAssetBundleResource
{
public:
    bool isLoaded() const { return _asset != nullptr; }

    /// Null, which is logged, when it can't be loaded; then the next call tries again.
    std::shared_ptr<const T> GetAsset(const VYKAssetBundleResourceDefinition& definition)
    {
        if (_asset)
            return _asset;
        assetContainer = definition.LoadAsset<T>();
        _asset = assetContainer ? assetContainer->asset() : nullptr;
        if (!_asset)
            KVNLogger::LogErrorFormat("Unable to load asset ({0}) from AssetBundle ({1})", definition.resourceName,
                definition.assetBundleName);
        return _asset;
    }

    void UnloadIfNeeded()
    {
        _asset.reset();
        KVNAssetExtensions::UnloadSafely(assetContainer);
        assetContainer.reset();
    }

private:
    std::shared_ptr<const T> _asset;
    KVNAssetPtr<T> assetContainer;
};

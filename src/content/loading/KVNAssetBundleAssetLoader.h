#pragma once

#include <functional>
#include <vector>

#include "content/loading/AssetBundle.h"
#include "content/loading/AssetFile.h"
#include "content/loading/KVNAsset.h"

template <class T>
class KVNAssetBundleAllAssets;

/// Loads what comes in bundles: skins, their previews, the art of events. An asset is loaded once, however many use it,
/// and goes shortly after its last user.
class KVNAssetBundleAssetLoader
{
public:
    /// Null when there is no such bundle. What the bundle lacks, or what is broken in it, gives a handle without an
    /// asset.
    template <class T>
    static KVNAssetPtr<T> LoadAsset(const std::string& bundlePath, const std::string& assetPath);
    /// The same, while the game goes on. When the asset is there already, the callback runs at once.
    template <class T>
    static void LoadAssetAsync(
        const std::string& bundlePath, const std::string& assetPath, std::function<void(KVNAssetPtr<T>)> callback);

    /// All assets of that kind. Null when there is no such bundle; one that is broken is logged and left out.
    template <class T>
    static std::shared_ptr<KVNAssetBundleAllAssets<T>> LoadAllAssetsFromBundle(const std::string& bundlePath);

    // For the handles: one user less.
    static void UnloadAsset(const std::string& bundlePath, const std::string& assetPath);
    static void UnloadAllAssetsFromBundle(const std::string& bundlePath);

    static std::filesystem::path GetAssetBundlePathForCurrentPlatform(const std::string& bundlePath);
    static std::string ValidateFileEndingForAssetBundlePath(const std::string& bundlePath);
    static std::string GenerateAssetLookupPath(const std::string& bundlePath, const std::string& assetPath);

    /// How many assets and bundles are in memory.
    static int numAssets();
    static int numBundles();
    /// Tells the console what is in memory.
    static void DebugOutputLoadedAssets();

private:
    template <class T>
    class KVNAssetBundleAsset;
    struct AssetBundleRefCounter;
    struct AssetBundleAssetRefCounter;
    struct State;

    static State& state();
    template <class T>
    static KVNAssetPtr<T> FindLoadedAsset(const std::string& bundlePath, const std::string& assetPath);
    // With one more user.
    /// Null when it isn't in memory.
    static const AnyAsset* FindAssetInMemory(const std::string& bundlePath, const std::string& assetPath);
    static const AnyAsset& KeepInMemory(const std::string& bundlePath, const std::string& assetPath, AnyAsset asset);
    /// Null when it can't be opened.
    static const AssetBundle* OpenBundle(const std::string& bundlePath);
    static void FetchFiles(const std::string& bundlePath, std::function<void()> onFetched);
    static void LogBrokenAsset(const std::string& key, const std::exception& problem);
};

template <class T>
class KVNAssetBundleAssetLoader::KVNAssetBundleAsset : public KVNAsset<T>
{
public:
    KVNAssetBundleAsset(const AnyAsset& asset, std::string bundlePath, std::string assetPath)
        : KVNAsset<T>(asset.As<T>()), srcAssetBundlePath(std::move(bundlePath)), srcAssetPath(std::move(assetPath))
    {
    }
    ~KVNAssetBundleAsset() override { this->Unload(); }

    std::string ToString() const override
    {
        return FormatText("[KVNAssetBundleAsset-BundlePath:{0}-AssetPath:{1}-Type:{2}-Loaded:{3}", srcAssetBundlePath,
            srcAssetPath, this->AssetTypeName(), this->isLoaded());
    }

private:
    void PerformMemoryCleanup() override { UnloadAsset(srcAssetBundlePath, srcAssetPath); }

    std::string srcAssetBundlePath, srcAssetPath;
};

/// Holds a whole bundle open. `asset` is the first of its assets.
template <class T>
class KVNAssetBundleAllAssets : public KVNAsset<T>
{
public:
    KVNAssetBundleAllAssets(std::string bundlePath, std::vector<std::shared_ptr<const T>> assets)
        : KVNAsset<T>(assets.empty() ? nullptr : assets.front()), srcAssetBundlePath(std::move(bundlePath)),
          _allAssets(std::move(assets))
    {
    }
    ~KVNAssetBundleAllAssets() override { this->Unload(); }

    const std::vector<std::shared_ptr<const T>>& allAssets() const { return _allAssets; }

    std::string ToString() const override
    {
        return FormatText("[KVNAssetBundleAllAssets-BundlePath:{0}-Type:{1}-Loaded:{2}", srcAssetBundlePath,
            this->AssetTypeName(), this->isLoaded());
    }

private:
    void PerformMemoryCleanup() override
    {
        KVNAssetBundleAssetLoader::UnloadAllAssetsFromBundle(srcAssetBundlePath);
        _allAssets.clear();
    }

    std::string srcAssetBundlePath;
    std::vector<std::shared_ptr<const T>> _allAssets;
};

template <class T>
KVNAssetPtr<T> KVNAssetBundleAssetLoader::LoadAsset(const std::string& bundlePath, const std::string& assetPath)
{
    if (KVNAssetPtr<T> loaded = FindLoadedAsset<T>(bundlePath, assetPath))
        return loaded;
    const AssetBundle* bundle = OpenBundle(bundlePath);
    if (!bundle)
        return nullptr;

    AnyAsset asset;
    try
    {
        if (const auto path = bundle->FindAsset(assetPath))
            asset = AnyAsset::Read<T>(*path);
    }
    catch (const std::exception& problem)
    {
        LogBrokenAsset(GenerateAssetLookupPath(bundlePath, assetPath), problem);
    }
    return std::make_shared<KVNAssetBundleAsset<T>>(
        KeepInMemory(bundlePath, assetPath, std::move(asset)), bundlePath, assetPath);
}

template <class T>
std::shared_ptr<KVNAssetBundleAllAssets<T>> KVNAssetBundleAssetLoader::LoadAllAssetsFromBundle(
    const std::string& bundlePath)
{
    const AssetBundle* bundle = OpenBundle(bundlePath);
    if (!bundle)
        return nullptr;
    std::vector<std::shared_ptr<const T>> assets;
    for (const auto& [name, path] : bundle->pathsByName())
        try
        {
            if (AssetFile::Holds<T>(path))
                assets.push_back(AnyAsset::Read<T>(path).template As<T>());
        }
        catch (const std::exception& problem)
        {
            LogBrokenAsset(GenerateAssetLookupPath(bundlePath, name), problem);
        }
    return std::make_shared<KVNAssetBundleAllAssets<T>>(bundlePath, std::move(assets));
}

template <class T>
void KVNAssetBundleAssetLoader::LoadAssetAsync(
    const std::string& bundlePath, const std::string& assetPath, std::function<void(KVNAssetPtr<T>)> callback)
{
    if (KVNAssetPtr<T> loaded = FindLoadedAsset<T>(bundlePath, assetPath))
        callback(loaded);
    else
        FetchFiles(bundlePath, [=] { callback(LoadAsset<T>(bundlePath, assetPath)); });
}

template <class T>
KVNAssetPtr<T> KVNAssetBundleAssetLoader::FindLoadedAsset(const std::string& bundlePath, const std::string& assetPath)
{
    const AnyAsset* asset = FindAssetInMemory(bundlePath, assetPath);
    return asset ? std::make_shared<KVNAssetBundleAsset<T>>(*asset, bundlePath, assetPath) : nullptr;
}

#pragma once

#include <functional>
#include <unordered_map>
#include <vector>

#include "content/loading/AssetBundle.h"
#include "content/loading/AssetFile.h"
#include "content/loading/KVNAsset.h"
#include "content/loading/KVNAssetReferenceCounter.h"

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

    static std::filesystem::path GetAssetBundlePathForCurrentPlatform(const std::string& bundlePath);
    static std::string ValidateFileEndingForAssetBundlePath(const std::string& bundlePath);

    /// How many assets and bundles are in memory.
    static int numAssets() { return state().assetRefCounts.Count(); }
    static int numBundles() { return state().bundleRefCounts.Count(); }

private:
    template <class T>
    class KVNAssetBundleAsset;

    struct AssetBundleRefCounter : KVNAssetReferenceBase
    {
        std::unique_ptr<AssetBundle> assetBundle;
    };
    /// Holds its bundle open.
    struct AssetBundleAssetRefCounter : KVNAssetReferenceBase
    {
        AnyAsset asset;
        std::string srcAssetBundlePath;
    };
    struct State
    {
        KVNAssetReferenceCounter<AssetBundleRefCounter> bundleRefCounts;
        KVNAssetReferenceCounter<AssetBundleAssetRefCounter> assetRefCounts{[this](AssetBundleAssetRefCounter& gone)
            { bundleRefCounts.DecrementReferenceForKey(gone.srcAssetBundlePath); }};
        /// Who waits for the files of a bundle.
        std::unordered_map<std::string, std::vector<std::function<void()>>> openings;
    };

    static State& state() { return Engine::instance().Service<State>(); }
    static std::string GenerateAssetLookupPath(const std::string& bundlePath, const std::string& assetPath);
    template <class T>
    static KVNAssetPtr<T> FindLoadedAsset(const std::string& bundlePath, const std::string& assetPath);
    /// With one more user; null when it can't be opened.
    static const AssetBundle* OpenBundle(const std::string& bundlePath);
    static void FetchFiles(const std::string& bundlePath, std::function<void()> onFetched);
    static void LogBrokenAsset(const std::string& key, const std::exception& problem);
};

template <class T>
class KVNAssetBundleAssetLoader::KVNAssetBundleAsset : public KVNAsset<T>
{
public:
    KVNAssetBundleAsset(const AssetBundleAssetRefCounter& reference)
        : KVNAsset<T>(reference.asset.As<T>()), key(reference.refKey)
    {
    }
    ~KVNAssetBundleAsset() override { this->Unload(); }

private:
    void PerformMemoryCleanup() override { state().assetRefCounts.DecrementReferenceForKey(key); }

    std::string key;
};

template <class T>
KVNAssetPtr<T> KVNAssetBundleAssetLoader::LoadAsset(const std::string& bundlePath, const std::string& assetPath)
{
    if (KVNAssetPtr<T> loaded = FindLoadedAsset<T>(bundlePath, assetPath))
        return loaded;
    const AssetBundle* bundle = OpenBundle(bundlePath);
    if (!bundle)
        return nullptr;

    const std::string key = GenerateAssetLookupPath(bundlePath, assetPath);
    auto reference = std::make_unique<AssetBundleAssetRefCounter>();
    reference->srcAssetBundlePath = bundlePath;
    try
    {
        if (const auto path = bundle->FindAsset(assetPath))
            reference->asset = AnyAsset::Read<T>(*path);
    }
    catch (const std::exception& problem)
    {
        LogBrokenAsset(key, problem);
    }
    return std::make_shared<KVNAssetBundleAsset<T>>(
        state().assetRefCounts.AddReferenceForKey(key, std::move(reference)));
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
    const auto* reference =
        state().assetRefCounts.GetReferenceAndIncrementForKey(GenerateAssetLookupPath(bundlePath, assetPath));
    return reference ? std::make_shared<KVNAssetBundleAsset<T>>(*reference) : nullptr;
}

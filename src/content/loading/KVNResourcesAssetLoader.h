#pragma once

#include "content/loading/AssetFile.h"
#include "content/loading/KVNAsset.h"
#include "content/loading/KVNAssetReferenceCounter.h"

/// Loads what is built into the game, from the assets folder: "ui/crown.svg". The ending may be wrong or missing.
class KVNResourcesAssetLoader
{
public:
    /// Null when there is nothing of that kind, which is logged.
    template <class T>
    static KVNAssetPtr<T> LoadAsset(const std::string& assetPath);

    /// What follows "Resources/", or the whole path when that isn't in it.
    static std::string GetResourcesPath(const std::string& fullAssetPath);

    /// Folder and name without ending.
    static std::string RemoveFilePathExtensions(const std::string& path);

    /// For the handles: one user less.
    static void UnloadAsset(const std::string& assetPath) { references().DecrementReferenceForKey(assetPath); }

    /// How many assets are in memory.
    static int numAssets() { return references().Count(); }
    /// Tells the console which.
    static void DebugOutputLoadedAssets();

private:
    template <class T>
    class KVNResourcesAsset;

    struct ResourcesAssetRef : KVNAssetReferenceBase
    {
        AnyAsset assetObj;
    };
    using References = KVNAssetReferenceCounter<ResourcesAssetRef>;

    static References& references() { return Engine::instance().Service<References>(); }
    /// Throws when there is none.
    static std::string FindFile(const std::string& resourcesPath);
    static void LogFailure(const std::string& resourcesPath, const std::exception& problem);
};

template <class T>
class KVNResourcesAssetLoader::KVNResourcesAsset : public KVNAsset<T>
{
public:
    explicit KVNResourcesAsset(const ResourcesAssetRef& reference)
        : KVNAsset<T>(reference.assetObj.As<T>()), resourcesPath(reference.refKey)
    {
    }
    ~KVNResourcesAsset() override { this->Unload(); }

    std::string ToString() const override
    {
        return FormatText("[KVNResourcesAsset-ResourcePath:{0}-Type:{1}-Loaded:{2}", resourcesPath,
            this->AssetTypeName(), this->isLoaded());
    }

private:
    void PerformMemoryCleanup() override { UnloadAsset(resourcesPath); }

    std::string resourcesPath;
};

template <class T>
KVNAssetPtr<T> KVNResourcesAssetLoader::LoadAsset(const std::string& assetPath)
{
    if (const auto* known = references().GetReferenceAndIncrementForKey(assetPath))
        return std::make_shared<KVNResourcesAsset<T>>(*known);

    const std::string resourcesPath = GetResourcesPath(assetPath);
    if (resourcesPath.empty())
        return nullptr;
    try
    {
        auto reference = std::make_unique<ResourcesAssetRef>();
        reference->assetObj = AnyAsset::Read<T>(FindFile(resourcesPath));
        return std::make_shared<KVNResourcesAsset<T>>(references().AddReferenceForKey(assetPath, std::move(reference)));
    }
    catch (const std::exception& problem)
    {
        LogFailure(resourcesPath, problem);
        return nullptr;
    }
}

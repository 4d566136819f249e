/*
 * Keeps two counted tables, one of open bundles and one of the assets read from them. The loading
 * templates look for an asset in memory first, and only on a miss open the bundle, read the asset
 * and keep it. Each kept asset holds one user of its bundle and gives it back when its entry is
 * destroyed, so a bundle stays open as long as its assets do. For asynchronous loading, a worker
 * reads the bundle's files first and the same synchronous path then runs in a later frame.
 */
#include "content/loading/KVNAssetBundleAssetLoader.h"

#include <unordered_map>

#include "content/loading/KVNAssetReferenceCounter.h"
#include "core/flow/KVNLogger.h"
#include "engine/basics/Console.h"
#include "engine/files/Files.h"

struct KVNAssetBundleAssetLoader::AssetBundleRefCounter : KVNAssetReferenceBase
{
    std::unique_ptr<AssetBundle> assetBundle;
};

/// Holds its bundle open.
struct KVNAssetBundleAssetLoader::AssetBundleAssetRefCounter : KVNAssetReferenceBase
{
    // Empty when the bundle lacks the asset or it could not be read. The entry is kept all the
    // same, so asking again while it lives reads nothing.
    AnyAsset asset;
    std::string srcAssetBundlePath;
};

struct KVNAssetBundleAssetLoader::State
{
    KVNAssetReferenceCounter<AssetBundleRefCounter> bundleRefCounts;
    // The bundle's own delay starts only once the asset is destroyed. An asset that loses its last
    // user at 10.0 s goes in the first check from about 10.1 s on, and its bundle, if nothing else
    // uses it, about 0.1 s after that at the earliest.
    KVNAssetReferenceCounter<AssetBundleAssetRefCounter> assetRefCounts{[this](AssetBundleAssetRefCounter& gone)
        { bundleRefCounts.DecrementReferenceForKey(gone.srcAssetBundlePath); }};
    /// Who waits for the files of a bundle.
    std::unordered_map<std::string, std::vector<std::function<void()>>> openings;
};

KVNAssetBundleAssetLoader::State& KVNAssetBundleAssetLoader::state()
{
    return Engine::instance().Service<State>();
}

std::filesystem::path KVNAssetBundleAssetLoader::GetAssetBundlePathForCurrentPlatform(const std::string& bundlePath)
{
    return Assets::Path("AssetBundles/Android/" + ValidateFileEndingForAssetBundlePath(bundlePath));
}

// `skins/a` becomes `skins/a.vessa3d`, and a path that already ends so stays as it is. Only the
// place on disk is derived this way: the counters use the path as the caller wrote it, so load and
// unload must spell it alike.
std::string KVNAssetBundleAssetLoader::ValidateFileEndingForAssetBundlePath(const std::string& bundlePath)
{
    constexpr std::string_view ENDING = ".vessa3d";
    return bundlePath.ends_with(ENDING) ? bundlePath : bundlePath + std::string(ENDING);
}

std::string KVNAssetBundleAssetLoader::GenerateAssetLookupPath(
    const std::string& bundlePath, const std::string& assetPath)
{
    return std::filesystem::path(bundlePath) / assetPath;
}

void KVNAssetBundleAssetLoader::UnloadAsset(const std::string& bundlePath, const std::string& assetPath)
{
    state().assetRefCounts.DecrementReferenceForKey(GenerateAssetLookupPath(bundlePath, assetPath));
}

// Gives back the user that `OpenBundle` added for `LoadAllAssetsFromBundle`. Assets read that way
// have no entries of their own, so `numAssets` leaves them out.
void KVNAssetBundleAssetLoader::UnloadAllAssetsFromBundle(const std::string& bundlePath)
{
    state().bundleRefCounts.DecrementReferenceForKey(bundlePath);
}

int KVNAssetBundleAssetLoader::numAssets()
{
    return state().assetRefCounts.Count();
}

int KVNAssetBundleAssetLoader::numBundles()
{
    return state().bundleRefCounts.Count();
}

void KVNAssetBundleAssetLoader::DebugOutputLoadedAssets()
{
    std::string text =
        FormatText("KVNAssetBundleAssetLoader - OpenAssets: {0} OpenAssetBundles: {1}", numAssets(), numBundles());
    text += FormatText("\nOpen Assets ({0}):", numAssets());
    // Also lists entries with a count of 0, which are waiting for their destruction.
    state().assetRefCounts.ExecuteForEachReference(
        [&](const AssetBundleAssetRefCounter& reference)
        {
            text += FormatText("\nAsset: {0} Type: {1} RefCount: {2}", reference.refKey, reference.asset.typeName(),
                reference.refCount);
        });
    text += FormatText("\nOpen AssetBundles ({0}):", numBundles());
    state().bundleRefCounts.ExecuteForEachReference([&](const AssetBundleRefCounter& reference)
        { text += FormatText("\nAssetBundle: {0} RefCount: {1}", reference.refKey, reference.refCount); });
    Console::Info(text);
}

// Finds an asset that has lost its last user but isn't destroyed yet, too; the new user keeps it
// from being destroyed.
const AnyAsset* KVNAssetBundleAssetLoader::FindAssetInMemory(
    const std::string& bundlePath, const std::string& assetPath)
{
    const auto* reference =
        state().assetRefCounts.GetReferenceAndIncrementForKey(GenerateAssetLookupPath(bundlePath, assetPath));
    return reference ? &reference->asset : nullptr;
}

// Takes over the bundle user that the caller got from `OpenBundle`: destroying this entry gives it
// back. So the bundle must have been opened once for each new entry.
const AnyAsset& KVNAssetBundleAssetLoader::KeepInMemory(
    const std::string& bundlePath, const std::string& assetPath, AnyAsset asset)
{
    auto reference = std::make_unique<AssetBundleAssetRefCounter>();
    reference->asset = std::move(asset);
    reference->srcAssetBundlePath = bundlePath;
    return state()
        .assetRefCounts.AddReferenceForKey(GenerateAssetLookupPath(bundlePath, assetPath), std::move(reference))
        .asset;
}

// Each result other than null adds a user to the bundle, which has to end up in `KeepInMemory` or
// be given back with `UnloadAllAssetsFromBundle`.
const AssetBundle* KVNAssetBundleAssetLoader::OpenBundle(const std::string& bundlePath)
{
    if (const auto* open = state().bundleRefCounts.GetReferenceAndIncrementForKey(bundlePath))
        return open->assetBundle.get();
    try
    {
        auto reference = std::make_unique<AssetBundleRefCounter>();
        // Throws before anything is added to the table, so a failed attempt leaves no entry and
        // the next call tries again.
        reference->assetBundle = std::make_unique<AssetBundle>(GetAssetBundlePathForCurrentPlatform(bundlePath));
        return state().bundleRefCounts.AddReferenceForKey(bundlePath, std::move(reference)).assetBundle.get();
    }
    catch (const std::filesystem::filesystem_error&)
    {
        KVNLogger::LogError("AssetBundleLoader.Load() - Unable to load asset bundle from path: " + bundlePath);
        return nullptr;
    }
}

void KVNAssetBundleAssetLoader::FetchFiles(const std::string& bundlePath, std::function<void()> onFetched)
{
    auto& waiting = state().openings[bundlePath];
    waiting.push_back(std::move(onFetched));
    // The first caller makes the size 1 and starts the reading; a second one makes it 2 and only
    // waits for the same result.
    if (waiting.size() > 1)
        return;

    // Once the system has read the files, reading them again costs no time.
    const auto readAll = [folder = GetAssetBundlePathForCurrentPlatform(bundlePath)]
    {
        std::error_code ignored;  // whatever is wrong comes up again when the bundle is opened
        // With the error code, a missing folder gives an empty loop instead of an exception, so
        // those who wait are still called.
        for (const auto& entry : std::filesystem::directory_iterator(folder, ignored))
            Guarded("Asset bundle", [&] { Files::Read(entry.path()); });
    };
    Engine& engine = Engine::instance();
    engine.fileWorker().Do(
        [&engine, bundlePath, readAll]
        {
            readAll();
            engine.CallNextFrame(
                [bundlePath]
                {
                    // Taken out before the callbacks run: one that asks for the same bundle again
                    // starts a new list instead of changing the one being walked through.
                    const auto fetched = state().openings.extract(bundlePath);
                    for (const auto& onFetched : fetched.mapped())
                        Guarded("Asset bundle", onFetched);
                });
        });
}

void KVNAssetBundleAssetLoader::LogBrokenAsset(const std::string& key, const std::exception& problem)
{
    KVNLogger::LogError("AssetBundleLoader.Load() - Broken asset " + key + ": " + problem.what());
}

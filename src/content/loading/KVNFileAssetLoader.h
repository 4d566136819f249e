#pragma once

#include <map>
#include <set>

#include "content/loading/KVNAsset.h"
#include "content/loading/KVNAssetReferenceCounter.h"
#include "engine/pictures/Texture.h"

enum class TextureFormat
{
    ARGB32,
    /// Opaque, whatever the file says.
    RGB24
};

/// Loads pictures that the game has downloaded. They come from outside, so nothing about them is taken for granted.
class KVNFileAssetLoader
{
public:
    /// Several may be on show, and each takes up to 16 MiB of memory.
    static constexpr int MAX_WIDTH_OR_HEIGHT = 2048;
    static constexpr std::uintmax_t MAX_FILE_SIZE = 16 * 1024 * 1024;

    /// Without an asset when there is no such file, or none that can be shown. A file that was written anew is loaded
    /// anew. While it is loaded, it stays as its first user wanted it.
    static KVNAssetPtr<Texture> LoadTexture(const std::filesystem::path& file,
        TextureFormat format = TextureFormat::ARGB32, TextureWrapMode wrapMode = TextureWrapMode::Clamp,
        bool mipmaps = true);
    /// Decodes them on a worker and calls back in a later frame, in which `LoadTexture` has those that can be shown at
    /// once.
    static void Prepare(std::set<std::filesystem::path> files, std::function<void()> callback);

    /// How many pictures are in memory.
    static int numAssets() { return references().Count(); }
    /// Tells the console which.
    static void DebugOutputLoadedAssets();

    /// Another one once the file was written anew.
    static std::string GetFileAssetPathKey(const std::filesystem::path& file);
    /// For the handles: one user less.
    static void UnloadAsset(const std::string& fileKey) { references().DecrementReferenceForKey(fileKey); }

private:
    class KVNFileLoadAsset;

    struct FileAssetRefCounter : KVNAssetReferenceBase
    {
        std::shared_ptr<const Texture> asset;
    };
    using References = KVNAssetReferenceCounter<FileAssetRefCounter>;
    using Pictures = std::map<std::string, std::shared_ptr<const Texture>>;

    static References& references() { return Engine::instance().Service<References>(); }
    static void PrepareNext(
        Engine& engine, std::set<std::filesystem::path> files, Pictures pictures, std::function<void()> callback);
    /// Null when it isn't in memory.
    static KVNAssetPtr<Texture> FindLoaded(const std::string& key);
    static KVNAssetPtr<Texture> Add(const std::string& key, std::shared_ptr<const Texture> picture);
    /// Null when it can't be shown; the log tells why. May be called from any thread.
    static std::shared_ptr<const Texture> TryToRead(const std::filesystem::path& file,
        TextureFormat format = TextureFormat::ARGB32, TextureWrapMode wrapMode = TextureWrapMode::Clamp,
        bool mipmaps = true);
};

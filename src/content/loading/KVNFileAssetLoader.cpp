/*
 * Turns picture files into shared, counted textures. `LoadTexture` decodes at once, while
 * `Prepare` decodes on the file worker and enters the results in the same table in a later frame,
 * just before its callback. Both go through `TryToRead`, which turns an exception into a logged
 * null. The worker carries its results along from job to job and leaves the table to the frame
 * callback.
 */
#include "content/loading/KVNFileAssetLoader.h"

#include "core/flow/KVNLogger.h"
#include "engine/basics/Console.h"
#include "engine/files/Files.h"
#include "engine/pictures/PictureFile.h"

class KVNFileAssetLoader::KVNFileLoadAsset : public KVNAsset<Texture>
{
public:
    // The key stays empty. Real keys contain a `|`, so unloading such a handle finds no entry and
    // changes no count.
    KVNFileLoadAsset() : KVNAsset(nullptr) {}
    explicit KVNFileLoadAsset(const FileAssetRefCounter& reference)
        : KVNAsset(reference.asset), filePathCacheKey(reference.refKey)
    {
    }
    // Has to happen here and not in the base class, since by the time the base destructor runs,
    // this class's `PerformMemoryCleanup` can no longer be reached.
    ~KVNFileLoadAsset() override { Unload(); }

    std::string ToString() const override
    {
        return FormatText(
            "[KVNFileLoadedAsset-FilePath:{0}-Type:{1}-Loaded:{2}", filePathCacheKey, AssetTypeName(), isLoaded());
    }

private:
    void PerformMemoryCleanup() override { UnloadAsset(filePathCacheKey); }

    // Kept from loading time. Working it out again after the file has been rewritten would give
    // another key, and the old entry would never lose this user.
    std::string filePathCacheKey;
};

KVNAssetPtr<Texture> KVNFileAssetLoader::LoadTexture(
    const std::filesystem::path& file, TextureFormat format, TextureWrapMode wrapMode, bool mipmaps)
{
    std::error_code problem;
    if (!std::filesystem::is_regular_file(file, problem))
        return std::make_shared<KVNFileLoadAsset>();

    const std::string key = GetFileAssetPathKey(file);
    if (KVNAssetPtr<Texture> known = FindLoaded(key))
        return known;
    const std::shared_ptr<const Texture> picture = TryToRead(file, format, wrapMode, mipmaps);
    // A failure isn't remembered, so the next call reads the file again.
    return picture ? Add(key, picture) : std::make_shared<KVNFileLoadAsset>();
}

void KVNFileAssetLoader::Prepare(std::set<std::filesystem::path> files, std::function<void()> callback)
{
    PrepareNext(Engine::instance(), std::move(files), {}, std::move(callback));
}

void KVNFileAssetLoader::PrepareNext(
    Engine& engine, std::set<std::filesystem::path> files, Pictures pictures, std::function<void()> callback)
{
    // Each is work of its own: a save that comes meanwhile waits for one picture, not for all.
    engine.fileWorker().Do(
        [&engine, files = std::move(files), pictures = std::move(pictures), callback = std::move(callback)]() mutable
        {
            // With two files, the first job decodes one and queues a second job for the other;
            // that one queues a third, which finds the set empty and hands over to the next frame.
            if (!files.empty())
            {
                const std::filesystem::path file = files.extract(files.begin()).value();
                // Decoded with the default format, wrap mode and mipmaps, which the picture keeps
                // even if `LoadTexture` then asks for others.
                if (auto picture = TryToRead(file))
                    pictures[GetFileAssetPathKey(file)] = std::move(picture);
                return PrepareNext(engine, std::move(files), std::move(pictures), std::move(callback));
            }
            engine.CallNextFrame(
                [pictures = std::move(pictures), callback = std::move(callback)]
                {
                    // Held until the callback has loaded what it wants.
                    std::vector<KVNAssetPtr<Texture>> held;
                    for (const auto& [key, picture] : pictures)
                    {
                        // It may have been loaded while the worker was busy. Then that texture
                        // stays and the one decoded here is dropped.
                        const KVNAssetPtr<Texture> known = FindLoaded(key);
                        held.push_back(known ? known : Add(key, picture));
                    }
                    callback();
                });
        });
}

// The user added here belongs to the new handle, which gives it back when unloaded.
KVNAssetPtr<Texture> KVNFileAssetLoader::FindLoaded(const std::string& key)
{
    const auto* reference = references().GetReferenceAndIncrementForKey(key);
    return reference ? std::make_shared<KVNFileLoadAsset>(*reference) : nullptr;
}

// Only for a key that `FindLoaded` has just missed. For a known key the count would not rise, yet
// the handle would still take one off later.
KVNAssetPtr<Texture> KVNFileAssetLoader::Add(const std::string& key, std::shared_ptr<const Texture> picture)
{
    auto reference = std::make_unique<FileAssetRefCounter>();
    reference->asset = std::move(picture);
    return std::make_shared<KVNFileLoadAsset>(references().AddReferenceForKey(key, std::move(reference)));
}

void KVNFileAssetLoader::DebugOutputLoadedAssets()
{
    std::string text = FormatText("KVNFileAssetLoader - Assets: {0}", numAssets());
    references().ExecuteForEachReference(
        [&](const FileAssetRefCounter& reference)
        {
            text += FormatText("\nAsset: {0} Type: {1} RefCount: {2}", reference.refKey, TypeName(typeid(Texture)),
                reference.refCount);
        });
    Console::Info(text);
}

// Joins path, write time and size, as in `a.png|1700|52`. If the file is gone, the error code
// keeps both calls from throwing and a key still results.
std::string KVNFileAssetLoader::GetFileAssetPathKey(const std::filesystem::path& file)
{
    std::error_code gone;  // then reading it will tell
    const auto writeTime = std::filesystem::last_write_time(file, gone).time_since_epoch().count();
    return file.string() + '|' + std::to_string(writeTime) + '|' +
           std::to_string(std::filesystem::file_size(file, gone));
}

std::shared_ptr<const Texture> KVNFileAssetLoader::TryToRead(
    const std::filesystem::path& file, TextureFormat format, TextureWrapMode wrapMode, bool mipmaps)
try
{
    // Checked before reading, so that an oversized file never gets into memory.
    if (std::filesystem::file_size(file) > MAX_FILE_SIZE)
        throw std::runtime_error("the file is too large");
    const std::string content = Files::Read(file).value_or("");
    const auto size = PictureFile::ReadSize(content);
    if (!size)
        throw std::runtime_error("it is no PNG, JPEG or WebP picture");
    // Checked before decoding, because a small compressed file can unfold into a huge picture. At
    // four bytes a pixel, 2048 x 2048 makes 16 MiB; a side of 2049 is refused.
    if (std::min(size->x, size->y) < 1 || std::max(size->x, size->y) > MAX_WIDTH_OR_HEIGHT)
        throw std::runtime_error("the picture is too large");

    Pixels pixels = Pixels::Decode(content);
    if (format == TextureFormat::RGB24)
        for (std::size_t alpha = 3; alpha < pixels.bytes.size(); alpha += 4)
            pixels.bytes[alpha] = 255;
    std::shared_ptr<const Texture> picture = Texture::FromPixels(file.filename(), std::move(pixels));
    picture->wrapMode = wrapMode;
    picture->hasMipmaps = mipmaps;
    return picture;
}
catch (const std::exception& reason)
{
    KVNLogger::LogWarning("KVNFileAssetLoader - " + file.string() + " can't be shown: " + reason.what());
    return nullptr;
}

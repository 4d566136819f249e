/*
 * Turns asset paths into files that exist and reports what is in memory. LoadAsset in the header
 * first asks the shared reference counter for the path as given; only an unknown path is cut down
 * by GetResourcesPath and passed to FindFile, whose exception ends in LogFailure and a null
 * handle.
 */
#include "content/loading/KVNResourcesAssetLoader.h"

#include "content/loading/AssetBundle.h"
#include "core/flow/KVNLogger.h"
#include "engine/basics/Console.h"

std::string KVNResourcesAssetLoader::GetResourcesPath(const std::string& fullAssetPath)
{
    constexpr std::string_view FOLDER = "Resources/";
    const auto folder = fullAssetPath.find(FOLDER);
    // "Assets/Resources/ui/crown" gives "ui/crown". The first "Resources/" counts, and a path that
    // ends with it gives an empty one, for which LoadAsset returns null.
    return folder == std::string::npos ? fullAssetPath : fullAssetPath.substr(folder + FOLDER.size());
}

std::string KVNResourcesAssetLoader::RemoveFilePathExtensions(const std::string& path)
{
    return std::filesystem::path(path).replace_extension();
}

void KVNResourcesAssetLoader::DebugOutputLoadedAssets()
{
    std::string text = FormatText("KVNResourcesAssetLoader - Assets: {0}", numAssets());
    references().ExecuteForEachReference(
        [&](const ResourcesAssetRef& reference)
        {
            // Every picture is read from bytes.
            const bool isPicture = reference.assetObj.As<Texture>() != nullptr;
            text += FormatText("\nAsset: {0} Type: {1} RefCount: {2} LoadedByte: {3}", reference.refKey,
                reference.assetObj.typeName(), reference.refCount, isPicture);
        });
    Console::Info(text);
}

std::string KVNResourcesAssetLoader::FindFile(const std::string& resourcesPath)
{
    const std::filesystem::path file = Assets::Path(resourcesPath);
    if (std::filesystem::is_regular_file(file))
        return resourcesPath;
    // Without an exact match the file's folder is searched for its name, and the path found there
    // replaces the one asked for.
    if (const auto found = AssetBundle(file.parent_path()).FindAsset(file.filename().string()))
        return *found;
    throw std::runtime_error("there is no such file");
}

void KVNResourcesAssetLoader::LogFailure(const std::string& resourcesPath, const std::exception& problem)
{
    KVNLogger::LogError("KVNResourcesAssetLoader - Unable to load asset from Resources path: " + resourcesPath + " (" +
                        problem.what() + ")");
}

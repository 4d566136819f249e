/*
 * Indexes a folder by the lower-cased stem of each entry, so `FindAsset` ignores case and ending,
 * and stores each path relative to the first assets folder that contains it.
 */
#include "content/loading/AssetBundle.h"

#include "engine/basics/Text.h"
#include "engine/files/Assets.h"

namespace
{
std::string PlainName(const std::filesystem::path& file)
{
    return ToLower(file.stem().string());
}

/// As one writes it below whichever assets folder it is in.
std::string PathInAssets(const std::filesystem::path& file)
{
    for (const std::filesystem::path& folder : Assets::Folders())
        if (std::string path = file.lexically_relative(folder).generic_string(); !path.starts_with(".."))
            return path;
    return file.generic_string();
}
}  // namespace

AssetBundle::AssetBundle(const std::filesystem::path& folder)
{
    // Entries that share a stem, such as `a.png` and `a.svg`, share one key; the one iterated last
    // stays.
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        _pathsByName[PlainName(entry.path())] = PathInAssets(entry.path());
}

std::optional<std::string> AssetBundle::FindAsset(std::string_view name) const
{
    const auto found = _pathsByName.find(PlainName(name));
    return found == _pathsByName.end() ? std::nullopt : std::optional(found->second);
}

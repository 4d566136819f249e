#include "content/loading/AssetBundle.h"

#include "engine/basics/Text.h"
#include "engine/files/Assets.h"

namespace
{
std::string PlainName(const std::filesystem::path& file)
{
    return ToLower(file.stem().string());
}
}  // namespace

AssetBundle::AssetBundle(const std::filesystem::path& folder)
{
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        pathsByName[PlainName(entry.path())] = entry.path().lexically_relative(Assets::Folder());
}

std::optional<std::string> AssetBundle::FindAsset(std::string_view name) const
{
    const auto found = pathsByName.find(PlainName(name));
    return found == pathsByName.end() ? std::nullopt : std::optional(found->second);
}

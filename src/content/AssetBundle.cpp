/*
 * Finds the assets of one folder by name, whatever the case or ending: "Cat.PNG" and "cat" both
 * become "cat". The folder is read once, in the constructor.
 */
#include "content/AssetBundle.h"

#include <algorithm>

#include "engine/Assets.h"

namespace
{
std::string PlainName(const std::filesystem::path& file)
{
    std::string name = file.stem();
    std::transform(name.begin(), name.end(), name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return name;
}
}  // namespace

AssetBundle::AssetBundle(const std::filesystem::path& folder)
{
    // Of two entries with one plain name the last listed stays, and the order of listing isn't
    // fixed.
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        pathsByName[PlainName(entry.path())] = entry.path().lexically_relative(Assets::Folder());
}

std::optional<std::string> AssetBundle::FindAsset(std::string_view name) const
{
    const auto found = pathsByName.find(PlainName(name));
    return found == pathsByName.end() ? std::nullopt : std::optional(found->second);
}

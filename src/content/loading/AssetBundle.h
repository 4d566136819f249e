#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

/// A folder of files that belong together and are handed out by name, with or without their ending: "skin_preview" and
/// "Skin_Preview.png" both mean `skin_preview.svg`.
class AssetBundle
{
public:
    /// Throws when there is no such folder. Slow, but may be called from any thread.
    explicit AssetBundle(const std::filesystem::path& folder);

    /// From the assets folder; nothing when there is none of that name.
    std::optional<std::string> FindAsset(std::string_view name) const;
    /// Of all assets, from the assets folder.
    const std::map<std::string, std::string, std::less<>>& pathsByName() const { return _pathsByName; }

private:
    std::map<std::string, std::string, std::less<>> _pathsByName;
};

#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

/// A field that names an asset without reading it, so that what is seldom shown costs the start nothing. For a template
/// there is `TemplatePath`.
class KVNStringBackedAsset
{
public:
    /// What stands before this folder in a path doesn't count.
    static constexpr std::string_view RESOURCES_PREFIX = "Resources/";

    KVNStringBackedAsset() = default;
    explicit KVNStringBackedAsset(std::string assetPath) : _assetPath(std::move(assetPath)) {}

    /// Below assets/, "art/leagues/badge.svg".
    const std::string& assetPath() const { return _assetPath; }
    void SetAssetPath(std::string assetPath);
    /// Told of every other path.
    std::function<void(const std::string&)> assetPathChanged;

    bool IsSet() const { return !_assetPath.empty(); }
    /// Without the extension.
    std::string GetFixedPath() const { return std::string(SplitPath().first); }
    /// A texture, a sprite or whatever else has a static `Load(path)`; a text as `std::string`. Null when no path is
    /// set.
    template <class T>
    std::shared_ptr<const T> LoadFromResources() const
    {
        if (!IsSet())
            return nullptr;
        const auto [path, extension] = SplitPath();
        return T::Load(std::string(path) + std::string(extension));
    }

private:
    std::pair<std::string_view, std::string_view> SplitPath() const;

    std::string _assetPath;
};
/// Null, with an error in the log, when there is no such file.
template <>
std::shared_ptr<const std::string> KVNStringBackedAsset::LoadFromResources() const;

void FromText(std::string_view text, KVNStringBackedAsset& value);
std::string ToText(const KVNStringBackedAsset& value);

struct KVNStringBackedTextureAsset : KVNStringBackedAsset
{
    using KVNStringBackedAsset::KVNStringBackedAsset;
};

struct KVNStringBackedTextAsset : KVNStringBackedAsset
{
    using KVNStringBackedAsset::KVNStringBackedAsset;
};

#include "core/values/KVNStringBackedAsset.h"

#include <filesystem>
#include <optional>

#include "core/flow/KVNLogger.h"
#include "engine/data/ValueTypes.h"
#include "engine/files/Assets.h"
#include "engine/files/Files.h"

void KVNStringBackedAsset::SetAssetPath(std::string assetPath)
{
    if (assetPath == _assetPath)
        return;
    _assetPath = std::move(assetPath);
    if (assetPathChanged)
        assetPathChanged(_assetPath);
}

std::pair<std::string_view, std::string_view> KVNStringBackedAsset::SplitPath() const
{
    std::string_view path = _assetPath;
    if (const std::size_t prefix = path.find(RESOURCES_PREFIX); prefix != path.npos)
        path.remove_prefix(prefix + RESOURCES_PREFIX.size());
    const std::size_t name = path.rfind('/') + 1;  // 0 without a folder
    const std::size_t dot = std::min(path.size(), path.find_last_of('.'));
    const std::size_t end = dot < name ? path.size() : dot;
    return {path.substr(0, end), path.substr(end)};
}

template <>
std::shared_ptr<const std::string> KVNStringBackedAsset::LoadFromResources() const
{
    if (!IsSet())
        return nullptr;
    const auto [path, extension] = SplitPath();
    const std::string file = std::string(path) + std::string(extension);
    std::optional<std::string> content = Files::Read(Assets::Path(file));
    if (!content)
    {
        KVNLogger::LogErrorFormat("There is no file {0}", file);
        return nullptr;
    }
    return std::make_shared<const std::string>(std::move(*content));
}

void FromText(std::string_view text, KVNStringBackedAsset& value)
{
    const KVNStringBackedAsset named{std::string(text)};
    std::error_code ignored;
    const std::size_t prefix = text.find(KVNStringBackedAsset::RESOURCES_PREFIX);
    if (prefix != text.npos)
        text.remove_prefix(prefix + KVNStringBackedAsset::RESOURCES_PREFIX.size());
    if (named.IsSet() && !std::filesystem::is_regular_file(Assets::Path(text), ignored))
        throw FieldError("There is no file " + std::string(text));
    value.SetAssetPath(named.assetPath());
}

std::string ToText(const KVNStringBackedAsset& value)
{
    return value.assetPath();
}

#pragma once

#include <any>
#include <memory>
#include <string>

#include "engine/basics/Guard.h"
#include "engine/data/Template.h"
#include "engine/files/Assets.h"
#include "engine/pictures/Sprite.h"
#include "engine/pictures/Texture.h"

/// Reads files of the assets folder, each as what its user asks for. They throw when the file is missing or broken.
namespace AssetFile
{
inline void Read(const std::string& path, std::shared_ptr<const Texture>& texture)
{
    texture = Texture::FromFile(path, Assets::Read(path));
}

inline void Read(const std::string& path, std::shared_ptr<const Sprite>& sprite)
{
    sprite = Sprite::Load(path);
}

inline void Read(const std::string& path, std::shared_ptr<const Template>& tree)
{
    tree = Template::Read(path);
}

/// Whether a file of that name can be read as a T.
template <class T>
bool Holds(const std::filesystem::path& file)
{
    const std::string ending = file.extension();
    return std::same_as<T, Template> ? ending == ".xml" : ending != ".xml" && ending != ".json";
}
}  // namespace AssetFile

/// A loaded asset, whatever it is.
class AnyAsset
{
public:
    /// Null when it is something else.
    template <class T>
    std::shared_ptr<const T> As() const
    {
        const auto* asset = std::any_cast<std::shared_ptr<const T>>(&content);
        return asset ? *asset : nullptr;
    }

    template <class T>
    static AnyAsset Read(const std::string& path)
    {
        std::shared_ptr<const T> asset;
        AssetFile::Read(path, asset);
        AnyAsset any;
        any.content = std::move(asset);
        any._typeName = TypeName(typeid(T));
        return any;
    }

    /// Empty when there is no asset.
    const std::string& typeName() const { return _typeName; }

private:
    std::any content;
    std::string _typeName;
};

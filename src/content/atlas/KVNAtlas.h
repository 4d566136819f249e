#pragma once

#include <filesystem>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/basics/Values.h"
#include "engine/pictures/Texture.h"

class KVNAtlas;
class Material;

/// One of the pictures in an atlas.
struct KVNAtlasSprite
{
    const KVNAtlas* atlas;
    std::string spriteName;
    /// In shares of the atlas, from its lower left.
    Rect spriteRect;
};

/// Many pictures in one texture, made while the game runs. It can be kept in a pair of files, "name.dat" and
/// "name.png".
class KVNAtlas
{
public:
    KVNAtlas() = default;
    explicit KVNAtlas(TexturePtr atlasTexture, std::vector<KVNAtlasSprite> sprites = {});
    KVNAtlas(const KVNAtlas&) = delete;

    /// Each picture is found by its texture's name; of two with one name the first. False, and the atlas is empty, when
    /// they don't fit.
    bool RegenerateAtlas(
        std::span<const TexturePtr> textures, Color backgroundColor, const Material* material = nullptr);

    const TexturePtr& atlasTexture() const { return _atlasTexture; }
    const std::vector<KVNAtlasSprite>& sprites() const { return _sprites; }
    bool ContainsSprite(std::string_view name) const { return Find(name) != nullptr; }
    /// Null, which is logged, when it has none of that name.
    const KVNAtlasSprite* operator[](std::string_view name) const;

    // Tells one state of the pictures from another: whoever keeps an atlas chooses it. None can be saved without.
    bool Validate(std::string_view code) const { return validationString == code; }
    const std::optional<std::string>& GetValidationString() const { return validationString; }
    void SetValidationString(std::string text) { validationString = std::move(text); }

    // Whatever ending the name has, it gives way to the two. They tell whether it went well.
    [[nodiscard]] bool SaveToFile(const std::filesystem::path& file) const;
    /// An atlas that can't be loaded stays as it is, but for the validation string of the file.
    [[nodiscard]] bool LoadFromFile(const std::filesystem::path& file, std::string_view validationCode);
    static bool DeleteAtlasFilesForPath(const std::filesystem::path& file);

private:
    const KVNAtlasSprite* Find(std::string_view name) const;

    TexturePtr _atlasTexture;
    std::vector<KVNAtlasSprite> _sprites;
    std::optional<std::string> validationString;
};

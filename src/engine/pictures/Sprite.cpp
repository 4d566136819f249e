/*
 * Makes sprites from textures and adds what the `sprites.json` of their folder says. Load shares
 * one sprite for each path as long as somebody holds it, while descriptions are kept for good once
 * read. Errors in them are logged, and the sprite is returned all the same.
 */
#include "engine/pictures/Sprite.h"

#include <fstream>
#include <map>

#include <nlohmann/json.hpp>

#include "engine/basics/Console.h"
#include "engine/files/Assets.h"

namespace
{
/// What `sprites.json` says of the pictures in its folder.
const nlohmann::json& DescriptionsIn(const std::filesystem::path& folder)
{
    // Never destroyed, so it can still be used while the program shuts down. References to its
    // entries stay valid as the map grows.
    static auto& known = *new std::map<std::filesystem::path, nlohmann::json>;
    // The entry is made before the file is read, so a missing or broken file leaves a null value
    // that is remembered, and isn't tried again.
    const auto [entry, isNew] = known.try_emplace(folder);
    const std::filesystem::path path = Assets::Path((std::filesystem::path(folder) / "sprites.json").string());
    if (!isNew || !std::filesystem::exists(path))
        return entry->second;
    try
    {
        std::ifstream file(path);
        entry->second = nlohmann::json::parse(file);
    }
    catch (const std::exception& problem)
    {
        Console::Error(path.string() + ": " + problem.what());
    }
    return entry->second;
}

void Describe(Sprite& sprite, const nlohmann::json& description)
{
    if (const auto border = description.find("border"); border != description.end())
        for (int side = 0; side < 4; ++side)
            sprite.border[side] = border->at(static_cast<std::size_t>(side)).get<float>();
    if (const auto pivot = description.find("pivot"); pivot != description.end())
        sprite.pivot = {pivot->at(0).get<float>(), pivot->at(1).get<float>()};
    sprite.pixelsPerUnit = description.value("pixelsPerUnit", sprite.pixelsPerUnit);
    if (!(sprite.pixelsPerUnit > 0))
        throw std::runtime_error("pixelsPerUnit must be more than 0");
}
}  // namespace

SpritePtr Sprite::Of(TexturePtr texture)
{
    auto sprite = std::make_shared<Sprite>();
    // Name and size have to be read before the texture is moved away below.
    sprite->name = texture->name();
    sprite->textureRect = {0, 0, texture->size().x, texture->size().y};
    sprite->texture = std::move(texture);
    return sprite;
}

SpritePtr Sprite::Load(const std::string& path, std::string* problem)
{
    static auto& loaded = *new std::map<std::string, std::weak_ptr<const Sprite>>;
    std::weak_ptr<const Sprite>& known = loaded[path];
    // Called even for a sprite that is already known, so `problem` is passed on each time.
    const TexturePtr texture = Texture::Load(path, problem);
    if (SpritePtr sprite = known.lock())
        return sprite;

    // A copy, because what Of returns can't be changed any more.
    auto sprite = std::make_shared<Sprite>(*Of(texture));
    const std::filesystem::path file = path, folder = file.parent_path();
    const nlohmann::json& descriptions = DescriptionsIn(folder);
    try
    {
        // The entry for all files comes first, so the file's own one wins: 100 pixels per unit
        // under "*" and 50 under the name give 50, while a border given only under "*" stays.
        for (const std::string& entry : {std::string("*"), file.filename().string()})
            if (descriptions.contains(entry))
                Describe(*sprite, descriptions[entry]);
    }
    catch (const std::exception& error)
    {
        Console::Error((folder / "sprites.json").string() + ", " + file.filename().string() + ": " + error.what());
    }
    known = sprite;
    return sprite;
}

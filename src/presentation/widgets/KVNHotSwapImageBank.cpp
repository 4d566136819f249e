/*
 * Reads the JSON file of a bank and turns its entries into sprites, textures or pictures with
 * texts. ForEachHotSwapItem walks the list and calls back for each entry; the specialisations
 * below convert one entry.
 */
#include "presentation/widgets/KVNHotSwapImageBank.h"

#include <nlohmann/json.hpp>

#include "engine/files/Assets.h"

void ForEachHotSwapItem(const std::string& path, const std::function<void(const Json&)>& read)
{
    // The callback runs inside the try as well, so an exception from converting an item also comes
    // out as a FieldError that names the bank.
    try
    {
        const Json file = Json::parse(Assets::Read(path));
        for (const Json& item : file.at("items"))
            read(item);
    }
    catch (const std::exception& problem)
    {
        throw FieldError("Bank " + path + ": " + problem.what());
    }
}

template <>
SpritePtr HotSwapItemFrom<SpritePtr>(const Json& item)
{
    return Sprite::Load(item.get<std::string>());
}

template <>
TexturePtr HotSwapItemFrom<TexturePtr>(const Json& item)
{
    return Texture::Load(item.get<std::string>());
}

template <>
KVNTextGraphicDefinition HotSwapItemFrom<KVNTextGraphicDefinition>(const Json& item)
{
    // Both parts are required: at() throws for a missing key.
    KVNTextGraphicDefinition definition{.sprite = Sprite::Load(item.at("sprite").get<std::string>())};
    FromText(item.at("text").get<std::string>(), definition.text);
    return definition;
}

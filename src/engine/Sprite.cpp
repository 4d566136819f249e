/*
 * Makes a sprite with its path as name and default fields, once the picture is known to exist.
 */
#include "engine/Sprite.h"

#include "engine/Assets.h"
#include "engine/ValueTypes.h"

std::shared_ptr<const Sprite> Sprite::Load(const std::string& path)
{
    if (!std::filesystem::exists(Assets::Path(path)))
        throw FieldError("There is no picture " + path);
    auto fresh = std::make_shared<Sprite>();
    fresh->name = path;
    return fresh;
}

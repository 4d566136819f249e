#pragma once

#include <map>

#include "engine/pictures/Sprite.h"

/// Several pictures that share one texture, so that one material shows them all.
class SpriteAtlas
{
public:
    /// From the assets folder. The file names each picture beside it: {"Game_Board-Cell": "cell.svg"}. One that is
    /// missing is logged, and there is a loud placeholder in its place. The first one should be the largest.
    static std::shared_ptr<const SpriteAtlas> Load(const std::string& path);

    /// Null when there is none of that name.
    SpritePtr Find(const std::string& name) const;

private:
    std::map<std::string, SpritePtr> sprites;
};

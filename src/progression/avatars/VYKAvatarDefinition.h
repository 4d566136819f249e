#pragma once

#include "engine/data/Fields.h"
#include "engine/pictures/Sprite.h"

/// A picture that a player may choose for themselves.
struct VYKAvatarDefinition
{
    static void DeclareFields(FieldList& fields)
    {
        fields.Add("avatar", &VYKAvatarDefinition::avatar);
        fields.Add("uniqueId", &VYKAvatarDefinition::uniqueId);
    }

    const SpritePtr& GetAvatarSprite() const { return avatar; }
    int GetUniqueID() const { return uniqueId; }

    SpritePtr avatar;
    /// What saves remember.
    int uniqueId = 0;
};

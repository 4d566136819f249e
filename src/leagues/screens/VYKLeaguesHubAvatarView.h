#pragma once

#include "engine/interface/Image.h"

/// Somebody's face.
class VYKLeaguesHubAvatarView : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// None for an empty frame.
    void SetAvatarSprite(const SpritePtr& sprite);

private:
    Ref<Image> avatarIcon;
};

#pragma once

#include "engine/world/SpriteRenderer.h"

/// Makes a sprite as large as what the main camera sees. Let an event of the scene call it.
class KVNFullscreenSpriteScaler : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    Ref<SpriteRenderer> spriteRenderer;

    void SetSpriteFullscreen();
};

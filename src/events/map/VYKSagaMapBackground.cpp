/*
 * Scrolls a repeating backdrop by shifting the texture offset of its material, while the sprite's
 * object stays in place. InitBackground() makes that material, so it has to run before
 * UpdateMaterialOffset(); DoCreate() calls it, and a resize before then is ignored.
 */
#include "events/map/VYKSagaMapBackground.h"

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(VYKSagaMapBackground);

void VYKSagaMapBackground::DeclareFields(FieldList& fields)
{
    fields.Need("backgroundCamera", &VYKSagaMapBackground::_backgroundCamera);
    fields.Need("backgroundSpriteRenderer", &VYKSagaMapBackground::backgroundSpriteRenderer);
    fields.Add("backgroundVignette", &VYKSagaMapBackground::backgroundVignette);
    fields.Add("scrollSpeed", &VYKSagaMapBackground::scrollSpeed);
}

void VYKSagaMapBackground::InitBackground()
{
    // Later calls end here, so the material is copied only once and the scrolled offset isn't read
    // afresh.
    if (std::exchange(isInitialized, true))
        return;
    SceneObject& backdrop = backgroundSpriteRenderer->object();
    backdrop.SetLocalPosition({backdrop.localPosition().x, 0, BACKGROUND_Z_DEPTH});
    const auto& material = backgroundSpriteRenderer->material;
    // A copy of its own keeps the scrolling away from other renderers that share the material.
    backgroundMaterial = material ? material->Copy() : std::make_shared<Material>();
    backgroundSpriteRenderer->material = backgroundMaterial;
    textureOffset = backgroundMaterial->textureOffset;
}

void VYKSagaMapBackground::SetBackgroundTexture(SpritePtr sprite)
{
    backgroundSpriteRenderer->sprite = std::move(sprite);
}

void VYKSagaMapBackground::ResizeWithRect(const Rect& rect)
{
    if (!isInitialized)
        return;
    backgroundSpriteRenderer->size = rect.size();
    if (backgroundVignette)
        backgroundVignette->size = rect.size();
}

void VYKSagaMapBackground::UpdateMaterialOffset(float offset)
{
    // Adds up over calls, so the offset is the movement since the last call, not a position. At a
    // speed of 0.1, moving by 5 takes 0.5 off.
    textureOffset.y -= offset * scrollSpeed;
    backgroundMaterial->textureOffset = textureOffset;
}

#include "core/geometry/KVNFullscreenSpriteScaler.h"

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/Camera.h"

REGISTER_COMPONENT(KVNFullscreenSpriteScaler);

void KVNFullscreenSpriteScaler::DeclareFields(FieldList& fields)
{
    fields.Need("spriteRenderer", &KVNFullscreenSpriteScaler::spriteRenderer);
    fields.AddOperation("SetSpriteFullscreen", &KVNFullscreenSpriteScaler::SetSpriteFullscreen);
}

void KVNFullscreenSpriteScaler::SetSpriteFullscreen()
{
    const Camera* camera = Camera::main();
    if (!camera || !spriteRenderer)
        return;
    const Vector2 corner(camera->ViewportToWorld({1, 1, 0})), size = spriteRenderer->localRect().size();
    if (size.x > 0 && size.y > 0)
        spriteRenderer->object().SetLocalScale({corner * 2.0f / size, 1});
}

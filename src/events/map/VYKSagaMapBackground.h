#pragma once

#include "engine/world/Camera.h"
#include "engine/world/SpriteRenderer.h"

/// What lies behind the map: a picture that repeats for ever and passes by more slowly than the road.
class VYKSagaMapBackground : public Component
{
public:
    static constexpr float BACKGROUND_Z_DEPTH = 300, SCROLL_SPEED_PORTRAIT = 0.1f;

    static void DeclareFields(FieldList& fields);

    const Ref<Camera>& backgroundCamera() const { return _backgroundCamera; }
    virtual void InitBackground();
    virtual void SetBackgroundTexture(SpritePtr sprite);
    /// So large as what the camera sees.
    virtual void ResizeWithRect(const Rect& rect);
    /// The map has moved so far up.
    void UpdateMaterialOffset(float offset);

    void DoCreate() override { InitBackground(); }

private:
    Ref<Camera> _backgroundCamera;
    Ref<SpriteRenderer> backgroundSpriteRenderer, backgroundVignette;
    bool isInitialized = false;
    Vector2 textureOffset{0};
    std::shared_ptr<Material> backgroundMaterial;
    float scrollSpeed = SCROLL_SPEED_PORTRAIT;
};

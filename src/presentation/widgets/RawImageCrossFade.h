#pragma once

#include "engine/pictures/Texture.h"
#include "engine/scene/Component.h"

class RawImage;

/// When a raw image gets another texture, the former one stays in front of it and fades, which also gives the new one
/// the time to be rasterised. It stands after the image, on the same object; the image fills its rectangle.
class RawImageCrossFade : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void DoDisable() override { shown = former = nullptr; }
    void DoFrame(float deltaTime) override;
    void DoDraw(Painter& painter) override;

private:
    Ref<RawImage> image;
    /// Seconds before the fade, and of it.
    float delay = 0.1f, duration = 0.3f;

    TexturePtr shown, former;
    float seconds = 0;
};

#pragma once

#include <vector>

#include "engine/pictures/Sprite.h"
#include "engine/scene/Component.h"

/// Sheds sparkles at a moving object. They stay behind where they were shed, drift apart and dwindle.
class SparkleTrail : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void Play() { isEmitting = true; }
    /// No new ones come; those that are there live on.
    void Stop() { isEmitting = false; }

    void DoDisable() override;
    void DoFrame(float deltaTime) override;
    void DoDraw(Painter& painter) override;

    Ref<SceneObject> emitter;

private:
    struct Sparkle
    {
        /// In the trail's own space.
        Vector2 start, way;
        float size, age;
    };

    void Emit();

    SpritePtr sprite;
    float sparklesPerSecond = 24, lifetime = 0.7f;
    /// Of the largest one, and how far they drift, in units.
    float size = 90, reach = 170;

    std::vector<Sparkle> sparkles;
    float sparklesDue = 0;
    bool isEmitting = false;
};

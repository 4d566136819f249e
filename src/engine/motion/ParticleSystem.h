#pragma once

#include <memory>
#include <vector>

#include "engine/pictures/Sprite.h"
#include "engine/world/Mesh.h"

/// Lets small pictures twinkle all over a shape: each appears somewhere, grows, turns and fades. Shown by the mesh
/// renderer beside it.
class ParticleSystem : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    SpritePtr sprite;
    int numParticles = 12;
    /// How large one gets, in the object's units; some stay smaller.
    float size = 1;
    /// So long new ones appear, and so long each of them lives.
    float duration = 1, lifetime = 1;
    /// Where they appear, in the object's space.
    std::shared_ptr<const Mesh> shape;

    /// From the beginning.
    void Play();
    /// No new ones appear; those that are there live on.
    void Stop() { isEmitting = false; }
    int particleCount() const;

    void DoCreate() override;
    void DoFrame(float deltaTime) override;

private:
    struct Particle
    {
        Vector3 place{0};
        float age = 0, size = 0, angle = 0;
    };

    Vector3 ChoosePlace() const;
    void Emit();
    void Draw();

    std::vector<Particle> particles;
    std::shared_ptr<Mesh> mesh = std::make_shared<Mesh>();
    float seconds = 0;
    int numEmitted = 0;
    bool isEmitting = false;
};

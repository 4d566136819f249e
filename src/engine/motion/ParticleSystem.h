#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/motion/AnimationClip.h"
#include "engine/pictures/Sprite.h"
#include "engine/world/Mesh.h"

/// Lets small pictures twinkle all over a shape, or fly out of a circle: each appears somewhere, grows, turns and
/// fades. Shown by the mesh renderer beside it.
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
    /// Without a shape they appear within this distance; at 0 none do.
    float radius = 0;
    /// How fast they fly outwards, and how much faster they fall with every second, in the object's units.
    float speed = 0, gravity = 0;
    /// Each has one of them.
    std::vector<Color> colors{Color::white};
    /// Which is multiplied by this while it lives, from 0 to 1; without keys it stays.
    TintTrack colorOverLifetime;
    /// After its duration it begins anew.
    bool loops = false;
    /// Whenever its object is shown.
    bool playsWhenEnabled = false;

    /// From the beginning.
    void Play();
    /// So many more at once.
    void Emit(int count);
    /// Since the present round began, up to `duration`.
    float time() const { return std::min(seconds, duration); }
    /// No new ones appear; those that are there live on.
    void Stop() { isEmitting = false; }
    int particleCount() const;
    /// Of those that are there.
    void ChangeParticleColors(const std::function<Color(Color)>& change);

    void DoCreate() override;
    void DoEnable() override;
    void DoFrame(float deltaTime) override;

private:
    struct Particle
    {
        Vector3 place{0};
        float age = 0, size = 0, angle = 0;
        Vector3 velocity{0};
        Color color = Color::white;
    };

    Vector3 ChoosePlace() const;
    Particle Make() const;
    void EmitWhatIsDue();
    void Draw();

    std::vector<Particle> particles;
    std::shared_ptr<Mesh> mesh = std::make_shared<Mesh>();
    float seconds = 0;
    int numEmitted = 0;
    bool isEmitting = false;
};

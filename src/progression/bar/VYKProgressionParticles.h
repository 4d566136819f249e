#pragma once

#include <vector>

#include "core/app/KVNTimeVals.h"
#include "core/collections/KVNPool.h"
#include "core/collections/KVNShuffle.h"
#include "engine/data/Template.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/SceneObject.h"

/// Lets sparks fly to the XP bar, one after the other and each on a curve of its own.
///
/// Where a spark is follows from the time and from where both ends of its way lie now, so a device may turn meanwhile.
class VYKProgressionParticles : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void StartUp(Ref<SceneObject> spawnPosition, unsigned expEarned);
    void ParticleUpdate(KVNTimeVals timeVals);
    void Shutdown();

    /// 0 until the first spark has arrived, 1 with the last.
    float ShareArrived() const;

private:
    static constexpr int MAX_PARTICLE_SOUNDS_COUNT = 7;

    struct Particle
    {
        float startTime;
        /// How far its way bends to the side, in units.
        float bend;
        /// While it flies.
        Ref<SceneObject> object;
        bool hasArrived = false;
    };

    Ref<SceneObject> CreateParticle();
    void Place(const Particle& particle, float age);
    void Land(Particle& particle);

    float particleLifetime = 0.6f, animationSpawnDuration = 0.6f;
    float travelPerpindicularOffset = 0;
    float experiencePointsPerParticle = 10;
    int maxParticlesCount = 20;
    TemplatePtr particleTemplate;
    std::vector<Color> particleColors{Color::white};
    Ref<SceneObject> destinationTransform;
    /// The share of the way by the share of the lifetime, and the size by the share of the way.
    AnimationCurve particlePositionCurve, particleScaleCurve;

    Ref<SceneObject> spawnPosition;
    float runningTime = 0;
    std::vector<Particle> particles;
    int numArrived = 0, numSoundsPlayed = 0;
    KVNShuffledDeck<Color> colors;
    KVNPool<Ref<SceneObject>> particlePool{[this] { return CreateParticle(); }, /*destroy*/ {},
        [](const Ref<SceneObject>& fetched) { fetched->SetActive(true); },
        [](const Ref<SceneObject>& returned) { returned->SetActive(false); }};
};

#pragma once

#include <functional>
#include <string>
#include <vector>

#include "content/audio/KVNAudioHook.h"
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

    /// Calls back when the first spark arrives, and when the last has gone or it is cut short.
    void StartUp(Ref<SceneObject> spawnPosition, unsigned expEarned, std::function<void()> onFirstHit = {},
        std::function<void()> onDone = {});
    /// The first sound is heard for as long as sparks arrive, if it loops; the other one with them, or else at the end.
    void ParticleUpdate(KVNTimeVals timeVals, std::string_view loopingSound = "progressionBarXpAdded",
        std::string_view cappingSound = "progressionBarXpAddDone");
    /// Cut short, it is silent at once.
    void Shutdown(bool cancelledEarly);

    /// Whether sparks hum while they arrive, in place of a sound for each.
    static bool IsSoundLooping();
    bool isAlive() const { return _isAlive; }
    float totalDuration() const { return particleLifetime + animationSpawnDuration; }
    float particleSpawnDuration() const { return animationSpawnDuration; }

    /// 0 until the first spark has arrived, 1 with the last.
    float ShareArrived() const;

private:
    static constexpr int MAX_PARTICLE_SOUNDS_COUNT = 7, NUM_PARTICLES_MADE_AHEAD = 10;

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
    void Land(Particle& particle, std::string_view loopingSound, std::string_view cappingSound);
    void PlayLoopingSound(std::string_view loopingSound, std::string_view cappingSound);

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
    bool _isAlive = false;
    std::function<void()> firstHitCallback, doneCallback;
    int numArrived = 0, numSoundsPlayed = 0;
    KVNAudioRequestPtr loopingXPSoundRequest;
    KVNShuffledDeck<Color> colors;
    KVNPool<Ref<SceneObject>> particlePool{[this] { return CreateParticle(); }, /*destroy*/ {},
        [](const Ref<SceneObject>& fetched) { fetched->SetActive(true); },
        [](const Ref<SceneObject>& returned) { returned->SetActive(false); }};
};

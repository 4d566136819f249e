/*
 * Flies a batch of pooled sparks from one object to another, and tells when the first lands and
 * when the run is over. StartUp fixes the start time and bend of the whole batch; ParticleUpdate
 * then moves one clock on, and takes each spark from waiting through Place to Land. Progress and
 * positions follow from that clock, so a long frame skips ahead without losing sparks. A run ends
 * through Shutdown, whether it is completed or cut short. Callbacks are taken out of their fields
 * before they are called, as they may start the next run.
 */
#include "progression/bar/VYKProgressionParticles.h"

#include <algorithm>
#include <cmath>

#include "content/audio/KVNAudioManager.h"
#include "content/audio/Sounds.h"
#include "content/audio/VYKAudioHooks.h"
#include "core/geometry/KVNBezierCurve.h"
#include "engine/basics/Random.h"
#include "engine/data/Fields.h"
#include "engine/interface/Graphic.h"

REGISTER_COMPONENT(VYKProgressionParticles);

void VYKProgressionParticles::DeclareFields(FieldList& fields)
{
    using Self = VYKProgressionParticles;
    fields.Add("particleLifetime", &Self::particleLifetime);
    fields.Add("animationSpawnDuration", &Self::animationSpawnDuration);
    fields.Add("travelPerpindicularOffset", &Self::travelPerpindicularOffset);
    fields.Add("experiencePointsPerParticle", &Self::experiencePointsPerParticle);
    fields.Add("maxParticlesCount", &Self::maxParticlesCount);
    fields.Need("particleTemplate", &Self::particleTemplate);
    fields.Add("particleColors", &Self::particleColors);
    fields.Need("destinationTransform", &Self::destinationTransform);
    fields.Add("particlePositionCurve", &Self::particlePositionCurve);
    fields.Add("particleScaleCurve", &Self::particleScaleCurve);
}

void VYKProgressionParticles::StartUp(
    Ref<SceneObject> from, unsigned expEarned, std::function<void()> onFirstHit, std::function<void()> onDone)
{
    // The old run ends before any state of the new one is written, so its own done callback hears
    // of it and the new one doesn't.
    Shutdown(/*cancelledEarly*/ true);
    spawnPosition = from;
    firstHitCallback = std::move(onFirstHit);
    doneCallback = std::move(onDone);
    _isAlive = true;
    runningTime = 0;
    numArrived = numSoundsPlayed = 0;
    // A color is drawn when an object is made, so a pooled object keeps its color in later
    // flights. The deck must be there before Prepopulate makes objects.
    colors = KVNShuffledDeck(particleColors);

    auto count = static_cast<float>(maxParticlesCount);
    // With 10 XP per spark and at most 20 sparks, 74 XP give 7 and 500 XP give 20. Without a
    // positive rate the maximum is used. The loop below raises 0, as from 3 XP, to one spark.
    if (experiencePointsPerParticle > 0)
        count = std::min(count, std::nearbyint(static_cast<float>(expEarned) / experiencePointsPerParticle));
    // Four sparks over 0.6 s start at 0, 0.2, 0.4 and 0.6. A single one starts at 0.6, so that it
    // too lands at totalDuration(), and the division by count - 1 is avoided.
    for (float index = 0; index < std::max(count, 1.0f); ++index)
        particles.push_back({.startTime = animationSpawnDuration * (count > 1 ? index / (count - 1) : 1),
            .bend = Random::Float(-travelPerpindicularOffset, travelPerpindicularOffset)});
    if (particlePool.Count() == 0)
        particlePool.Prepopulate(NUM_PARTICLES_MADE_AHEAD);
}

void VYKProgressionParticles::ParticleUpdate(
    KVNTimeVals timeVals, std::string_view loopingSound, std::string_view cappingSound)
{
    if (!_isAlive)
        return;
    runningTime += timeVals.deltaGameTime;
    for (Particle& particle : particles)
    {
        const float age = runningTime - particle.startTime;
        if (age < 0 || particle.hasArrived)
            continue;
        if (age >= particleLifetime)
        {
            Land(particle, loopingSound, cappingSound);
            continue;
        }
        // Objects are fetched at takeoff, so the pool has to cover the sparks in the air and not
        // the whole batch.
        if (!particle.object)
            particle.object = particlePool.Fetch();
        Place(particle, age);
    }
    // Whoever is told may end it, or begin anew.
    if (const auto onFirstHit = numArrived > 0 ? std::exchange(firstHitCallback, nullptr) : nullptr)
        onFirstHit();
    // Asked again because the callback may have ended the run. If it began a new one, numArrived
    // is back at 0 while there are sparks, so that run goes on.
    if (_isAlive && numArrived == std::ssize(particles))
        Shutdown(/*cancelledEarly*/ false);
}

Ref<SceneObject> VYKProgressionParticles::CreateParticle()
{
    SceneObject& particle = particleTemplate->Instantiate(object());
    particle.SetActive(false);
    if (auto* picture = particle.GetComponent<Graphic>())
        picture->SetColor(colors.GetNext());
    return particle;
}

void VYKProgressionParticles::Place(const Particle& particle, float age)
{
    const Vector3 start = object().InverseTransformPoint(spawnPosition->position());
    const Vector3 end = object().InverseTransformPoint(destinationTransform->position());
    const Vector3 way = end - start;
    // The way turned by a right angle and brought to length 1: (30, 40) gives (0.8, -0.6). The
    // lower bound of 1 keeps the division valid when both ends coincide.
    const Vector3 side = Vector3(way.y, -way.x, 0) / std::max(glm::length(way), 1.0f);
    const KVNBezierCurve curve(start, start + way / 2.0f + side * particle.bend, end);

    const float shareOfWay = particlePositionCurve.Evaluate(age / particleLifetime);
    const float scale = particleScaleCurve.Evaluate(shareOfWay);
    particle.object->SetLocalPosition(curve.GetPointAlongCurve(shareOfWay));
    particle.object->SetLocalScale({scale, scale, 1});
}

void VYKProgressionParticles::Land(Particle& particle, std::string_view loopingSound, std::string_view cappingSound)
{
    particle.hasArrived = true;
    particlePool.Return(std::exchange(particle.object, nullptr));
    const bool isFirst = numArrived++ == 0;
    if (IsSoundLooping())
    {
        if (isFirst)
            PlayLoopingSound(loopingSound, cappingSound);
    }
    // The sounds are spread evenly over all arrivals.
    else if ((numArrived - 1) * MAX_PARTICLE_SOUNDS_COUNT >= numSoundsPlayed * std::ssize(particles))
    {
        // With 20 sparks, arrivals 1, 4, 7, 10, 13, 16 and 19 are heard. With seven or fewer, each
        // one is.
        ++numSoundsPlayed;
        PlaySound(cappingSound);
    }
}

bool VYKProgressionParticles::IsSoundLooping()
{
    return VYKAudioHooks::instance().shouldProgressionBarXpAddedLoop;
}

void VYKProgressionParticles::PlayLoopingSound(std::string_view loopingSound, std::string_view cappingSound)
{
    const KVNAudioHookPtr hook = VYKAudioHooks::instance().FindHook(loopingSound);
    const float length = hook ? hook->clipLength() : 0;
    if (length <= 0)
        return;
    // A clip of 0.25 s in a spawn time of 0.6 s plays twice, as 2.4 is rounded. A clip longer than
    // that time still plays once.
    const int times = std::max(1, static_cast<int>(std::nearbyint(animationSpawnDuration / length)));
    // The capping sound's name is copied, since the callback runs after the caller's view of it
    // may be gone.
    loopingXPSoundRequest = hook->Play({.timesToPlay = times,
        .onPlayed = WhileAlive(this,
            [this, cappingSound = std::string(cappingSound)]
            {
                loopingXPSoundRequest = nullptr;
                PlaySound(cappingSound);
            })});
}

void VYKProgressionParticles::Shutdown(bool cancelledEarly)
{
    for (const Particle& particle : particles)
        particlePool.Return(particle.object);
    particles.clear();
    firstHitCallback = nullptr;
    // After a regular end the loop may play out and lead to the capping sound. Cut short, it
    // stops, and without its completion that sound stays away too.
    if (const Ref<KVNAudioManager> audio = KVNAudioManager::instance(); audio && cancelledEarly)
        audio->StopRequest(std::exchange(loopingXPSoundRequest, nullptr), /*callCompletion*/ false);
    if (_isAlive = false; const auto onDone = std::exchange(doneCallback, nullptr))
        onDone();
}

float VYKProgressionParticles::ShareArrived() const
{
    // A run cut short after its first arrival counts as complete, one cut before it as not begun.
    if (!_isAlive)
        return numArrived > 0 ? 1 : 0;
    // The first of several sparks lands after one lifetime. With 0.6 s for both times, 0.9 s gives
    // 0.5. A spawn time of 0 goes from 0 straight to 1, before the division is reached.
    const float sinceFirst = runningTime - particleLifetime;
    return sinceFirst <= 0 ? 0 : sinceFirst >= animationSpawnDuration ? 1 : sinceFirst / animationSpawnDuration;
}

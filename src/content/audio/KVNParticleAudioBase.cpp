/*
 * Compares the particle count with that of the frame before and plays one hook, drawn at random,
 * when it has risen or fallen.
 */
#include "content/audio/KVNParticleAudioBase.h"

#include "engine/basics/Random.h"
#include "engine/data/Fields.h"

void KVNParticleAudioBase::DeclareFields(FieldList& fields)
{
    fields.Add("targetParticleSystem", &KVNParticleAudioBase::targetParticleSystem);
}

void KVNParticleAudioBase::DoStart()
{
    if (!targetParticleSystem)
        targetParticleSystem = GetComponent<ParticleSystem>();
    AssignAudioHooks();
}

void KVNParticleAudioBase::DoFrame(float)
{
    if (!targetParticleSystem)
        return;
    const int particles = targetParticleSystem->particleCount();
    // Only the net change is heard: with 10 particles before, 4 born and 4 gone leave 10, and
    // nothing plays.
    const int before = std::exchange(lastUpdateParticleCount, particles);
    if (particles > before && !onBirthSoundsHooks.empty())
        PlayBirthSound();
    else if (particles < before && !onDeathSoundsHooks.empty())
        PlayDeathSound();
}

void KVNParticleAudioBase::PlayAnyOf(const Hooks& hooks)
{
    // Needs at least one hook; `DoFrame` checks that before it asks for a sound.
    hooks[Random::Int(0, static_cast<int>(hooks.size()))]->Play();
}

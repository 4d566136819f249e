/*
 * Plays a particle effect under the UI root and ends when its systems have run out, the timer is
 * up or someone cancels. StartSequence creates the effect and collects its systems, DoUpdate
 * watches them, and Cleanup destroys the effect before the base class calls back.
 */
#include "standard/victory/VYKWinningSequenceParticles.h"

#include <algorithm>

#include "engine/interface/UIRect.h"
#include "presentation/screens/KVNUIManager.h"

VYKWinningSequenceParticles::~VYKWinningSequenceParticles()
{
    // Removes an effect that is still playing, without calling back.
    if (instantiatedParticles)
        instantiatedParticles->Destroy();
}

void VYKWinningSequenceParticles::StartSequence(std::function<void()> onComplete)
{
    // A start while it is running is ignored, and the new callback is dropped.
    if (isRunning())
        return;
    VYKWinningSequenceBase::StartSequence(std::move(onComplete));
    // Whoever plays it a second time doesn't wait for nothing.
    if (!particleTemplate)
        return Cleanup(/*performCallback*/ true);
    _isRunning = true;
    instantiatedParticles = particleTemplate->Instantiate(KVNUIManager::instance()->GetUiRoot().object());
    for (ParticleSystem* system : instantiatedParticles->GetComponentsInChildren<ParticleSystem>())
    {
        particleSystems.emplace_back(system);
        system->Play();
    }
    StartAnimationTimer(FAILSAFE_TIMER_DURATION);
}

void VYKWinningSequenceParticles::DoUpdate(KVNTimeVals)
{
    // A looping system stays alive as long as it exists, so the timer ends it. Others must have
    // passed their duration and have no particles left.
    const auto isAlive = [](const Ref<ParticleSystem>& system)
    { return system && (system->loops || system->time() < system->duration || system->particleCount() > 0); };
    // An effect without particles is left to the timer.
    if (isRunning() && !particleSystems.empty() && std::ranges::none_of(particleSystems, isAlive))
        Cleanup(/*performCallback*/ true);
}

void VYKWinningSequenceParticles::CancelSequence(bool performCallback, bool)
{
    Cleanup(performCallback);
}

void VYKWinningSequenceParticles::Cleanup(bool performCallback)
{
    // The callback may let go of this step.
    const Ref<SceneObject> effect = std::exchange(instantiatedParticles, nullptr);
    particleSystems.clear();
    // An empty template marks the sequence as used: a later start calls back at once.
    particleTemplate = nullptr;
    if (effect)
        effect->Destroy();
    VYKWinningSequenceBase::Cleanup(performCallback);
}

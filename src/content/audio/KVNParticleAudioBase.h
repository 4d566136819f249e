#pragma once

#include <vector>

#include "content/audio/KVNAudioHook.h"
#include "engine/motion/ParticleSystem.h"

/// Lets a particle effect be heard: whenever it has more particles than in the last frame, and whenever it has fewer.
class KVNParticleAudioBase : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void DoStart() override;
    void DoFrame(float deltaTime) override;

protected:
    using Hooks = std::vector<KVNAudioHookPtr>;

    /// Fills the two lists below, once.
    virtual void AssignAudioHooks() = 0;
    virtual void PlayBirthSound() { PlayAnyOf(onBirthSoundsHooks); }
    virtual void PlayDeathSound() { PlayAnyOf(onDeathSoundsHooks); }

    Hooks onBirthSoundsHooks, onDeathSoundsHooks;

private:
    static void PlayAnyOf(const Hooks& hooks);

    /// The one on this object unless another is named.
    Ref<ParticleSystem> targetParticleSystem;
    int lastUpdateParticleCount = 0;
};

/*
 * Declares a winning sequence that owns its particle effect from the start until Cleanup or its
 * destruction.
 */
#pragma once

#include "engine/data/Template.h"
#include "engine/motion/ParticleSystem.h"
#include "standard/victory/VYKWinningSequenceBase.h"

/// Cheers with a particle effect over all screens, until its last particle has gone. It is used once.
class VYKWinningSequenceParticles : public VYKWinningSequenceBase
{
public:
    explicit VYKWinningSequenceParticles(TemplatePtr particleTemplate) : particleTemplate(std::move(particleTemplate))
    {
    }
    ~VYKWinningSequenceParticles() override;

    void StartSequence(std::function<void()> onComplete) override;
    void CancelSequence(bool performCallback, bool immediate) override;
    void DoUpdate(KVNTimeVals timeVals) override;
    // The longest it may take; the particles often decide on an earlier end.
    float GetDuration() const override { return FAILSAFE_TIMER_DURATION; }

protected:
    void Cleanup(bool performCallback) override;

private:
    // Ends effects that DoUpdate can't, such as looping ones.
    static constexpr float FAILSAFE_TIMER_DURATION = 12;

    TemplatePtr particleTemplate;
    Ref<SceneObject> instantiatedParticles;
    // DoUpdate counts a system that has been destroyed meanwhile as finished.
    std::vector<Ref<ParticleSystem>> particleSystems;
};
